#include "basics"

// Boxes, letters, icons and pictures of the interface. Distances are below 0 inside; y of boxes points down.
in vec2 at;
in vec2 inside;
in vec4 tint;
flat in vec4 kind;
flat in vec2 shape;
out vec4 pixel;

uniform sampler2D atlas;
uniform sampler2D rows;
uniform sampler2D picture;

const float ATLAS = 4096.;
const float TURN = 6.28318531;

vec4 Row(float row, int column) { return texelFetch(rows, ivec2(column, int(row)), 0); }

// How far it is from one pixel of the screen to the next.
float Step(vec2 p) { return max(.5 * (length(dFdx(p)) + length(dFdy(p))), 1e-5); }

// One pixel of softness at every scale.
float Cover(float d, float px) { return clamp(.5 - d / px, 0., 1.); }

float RoundBox(vec2 p, vec2 halfSize, vec4 radius)
{
    float r = p.x < 0. ? (p.y < 0. ? radius.x : radius.w) : (p.y < 0. ? radius.y : radius.z);
    r = min(r, min(halfSize.x, halfSize.y));
    vec2 d = abs(p) - halfSize + r;
    return min(max(d.x, d.y), 0.) + length(max(d, 0.)) - r;
}

// A ring, or the part of it that begins at the top and runs clockwise, with round ends.
float Ring(vec2 p, float radius, float width, float part)
{
    if (part >= 1.) return abs(length(p) - radius) - width * .5;
    float h = TURN * .5 * part, s = sin(h), c = cos(h);
    vec2 q = vec2(abs(p.x * c + p.y * s), p.x * s - p.y * c);
    return (c * q.x > s * q.y ? length(q - vec2(s, c) * radius) : abs(length(q) - radius)) - width * .5;
}

float Shape(vec2 p, vec2 halfSize, vec4 radius, float ring)
{
    return ring > 0. ? Ring(p, min(halfSize.x, halfSize.y) - ring * .5, ring, kind.w) : RoundBox(p, halfSize, radius);
}

vec4 Over(vec4 below, vec3 colour, float cover)
{
    float a = cover + below.a * (1. - cover);
    return vec4((colour * cover + below.rgb * below.a * (1. - cover)) / max(a, 1e-5), a);
}

vec4 Box(float px)
{
    vec4 sizes = Row(kind.y, 0);
    if (sizes.z < 0.)
    {
        float t = .5 * max(0., 1. - length(inside));
        return vec4(1., 1., 1., 2. * t * t * (3. - 2. * t));
    }
    vec4 radius = Row(kind.y, 1), top = Row(kind.y, 2), bottom = Row(kind.y, 3), light = Row(kind.y, 7), shadow = Row(kind.y, 8);
    float lip = sizes.x, edgeWidth = sizes.y, ring = sizes.z;
    vec2 p = inside, face = vec2(shape.x, shape.y - lip * .5), q = p + vec2(0., lip * .5), room = face - abs(q);

    vec4 f = mix(top, bottom, clamp((q.y + face.y) / (2. * face.y), 0., 1.));
    if (light.w > 0.)
    {
        vec2 g = (inside + vec2(4600.)) / 46.;
        g.x += g.y * .5;
        vec2 cell = floor(g), r = fract(g);
        f.rgb *= 1. + light.w * (hash(cell + (r.x + r.y > 1. ? vec2(.37, .71) : vec2(0.))) - .5) * 2.;
    }
    if (light.z > 0.) f.rgb = mix(f.rgb, vec3(1.), light.z * Cover(q.y + q.x * .22 * min(1., face.y * 3. / face.x) - face.y * .02, px));

    // Most pixels are far from every border: there is nothing more to see.
    bool covers = f.a >= 1. || (lip <= 0. && edgeWidth <= 0. && shadow.w <= 0.);
    float border = max(max(max(radius.x, radius.y), max(radius.z, radius.w)), light.x + light.y + 1.5) + px;
    if (covers && ring <= 0. && min(room.x, room.y) > border) return f;

    vec4 edge = Row(kind.y, 4), lipColour = Row(kind.y, 5), highlight = Row(kind.y, 6), line = Row(kind.y, 10);
    float whole = Shape(p, shape, radius, ring), onFace = lip > 0. ? Shape(q, face, radius, ring) : whole;
    vec4 c = vec4(0.);
    if (shadow.w > 0.)
    {
        float k = clamp(.5 - (Shape(p - shadow.xy, shape, radius, ring) - edgeWidth) / (2. * max(shadow.z, .6)), 0., 1.);
        c = vec4(Row(kind.y, 9).rgb, k * k * (3. - 2. * k) * shadow.w);
    }
    // Around a box without a fill the edge is a frame.
    if (edgeWidth > 0.) c = Over(c, edge.rgb, Cover(whole - edgeWidth, px) * (f.a > 0. ? 1. : 1. - Cover(whole, px)) * edge.a);
    if (lip > 0.) c = Over(c, lipColour.rgb, Cover(whole, px) * lipColour.a);
    if (line.a > 0.) f.rgb = mix(f.rgb, line.rgb, line.a * (1. - Cover(onFace + 1.5, px)));
    if (highlight.a > 0. && light.x > 0.)
    {
        float h = Shape(q - vec2(0., light.x), face, radius, ring);
        f.rgb = mix(f.rgb, highlight.rgb, highlight.a * (light.y > 0. ? smoothstep(-light.y, light.y * .3, h) : 1. - Cover(h, px)));
    }
    return Over(c, f.rgb, Cover(onFace, px) * f.a);
}

float Shown()
{
    vec4 part = Row(kind.z, 0), more = Row(kind.z, 1);
    vec2 halfSize = (part.zw - part.xy) * .5, p = at - part.xy - halfSize;
    float px = Step(at), shown = Cover(RoundBox(p, halfSize, vec4(more.x)), px);
    vec2 room = halfSize - abs(p);
    if (more.y > 0.) shown *= smoothstep(0., more.y, room.x);
    if (more.z > 0.) shown *= smoothstep(0., more.z, room.y);
    if (more.w != 0.)
    {
        vec2 d = at - Row(kind.z, 2).xy;
        float turn = fract(angle(d.x, d.y) / TURN + 1.), part = more.w;
        if (part < 0.) { turn = 1. - turn; part = -part; }
        shown *= clamp(.5 + min(turn, part - turn) * TURN * length(d) / px, 0., 1.);
    }
    return shown;
}

void main()
{
    vec4 c;
    if (kind.x < 1.) c = Box(Step(inside)) * tint;
    else if (kind.x < 2.)
    {
        float d = (.5 - texture(atlas, inside / ATLAS).r) * shape.x - shape.y;
        c = vec4(tint.rgb, tint.a * Cover(d, max(length(vec2(dFdx(d), dFdy(d))), 1e-5)));
    }
    else c = texture(picture, inside) * tint;
    c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(.3, .59, .11))), fract(kind.x));
    if (kind.z >= 0.) c.a *= Shown();
    pixel = c;
}
