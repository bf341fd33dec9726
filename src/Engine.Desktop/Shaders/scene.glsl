// What every shader of the scene shares: the view, the sun and its shadows, coloured lights of effects.
uniform vec3 cameraPosition;
uniform vec3 sunDirection;         // towards the sun
uniform mat4 sunMatrix;
uniform sampler2D sunDepth;
uniform float time;
uniform vec3 sunColour;
uniform vec3 shadeColour;          // turned away from the sun: multiplies with this, never with grey
uniform vec3 halfColour;
uniform vec4 effectLights[8];      // pairs: centre and radius, colour

// GLSL's own is undefined when a > b.
float ramp(float a, float b, float x) { float t = clamp((x - a) / (b - a), 0., 1.); return t * t * (3. - 2. * t); }

float hash(vec2 p) { p = fract(p * vec2(123.34, 456.21)); p += dot(p, p + 45.32); return fract(p.x * p.y); }

float noise(vec2 p)
{
    vec2 i = floor(p), f = fract(p);
    f = f * f * (3. - 2. * f);
    return mix(mix(hash(i), hash(i + vec2(1, 0)), f.x), mix(hash(i + vec2(0, 1)), hash(i + vec2(1, 1)), f.x), f.y);
}

uniform vec4 haze;
uniform vec2 hazeRange;

vec3 hazed(vec3 c, vec3 place) { return mix(c, haze.rgb, haze.a * ramp(hazeRange.x, hazeRange.y, length(place - cameraPosition))); }

// How much sun reaches a place: nine soft taps, each blended between four texels.
float sunlight(vec3 place, float facing)
{
    if (place.y < -1.5) return 1.;       // nothing lies in the shadow of a floating island
    vec3 s = (sunMatrix * vec4(place, 1.)).xyz * .5 + .5;
    if (any(lessThan(s, vec3(0.))) || any(greaterThan(s, vec3(1.)))) return 1.;
    vec2 size = vec2(textureSize(sunDepth, 0));
    float depth = s.z - .0006 - .0016 * (1. - clamp(facing, 0., 1.)), sum = 0.;
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++)
        {
            vec2 at = s.xy * size + vec2(x, y) * 1.25 - .5, f = fract(at), corner = (floor(at) + 1.) / size;
#ifdef GL_ARB_texture_gather
            vec4 near = textureGather(sunDepth, corner).wzxy;
#else
            vec2 px = .5 / size;
            vec4 near = vec4(texture(sunDepth, corner - px).r, texture(sunDepth, corner + vec2(px.x, -px.y)).r,
                             texture(sunDepth, corner + vec2(-px.x, px.y)).r, texture(sunDepth, corner + px).r);
#endif
            vec4 lit = step(vec4(depth), near);
            sum += mix(mix(lit.x, lit.y, f.x), mix(lit.z, lit.w, f.x), f.y);
        }
    vec2 edge = abs(s.xy * 2. - 1.);
    return mix(sum / 9., 1., ramp(.9, 1., max(edge.x, edge.y)));
}

// Abilities tint what stands around them.
vec3 effectLight(vec3 place, vec3 normal, vec3 base)
{
    vec3 sum = vec3(0.);
    for (int i = 0; i < 8; i += 2)
    {
        vec3 d = effectLights[i].xyz - place;
        float reach = 1. - ramp(.75, 1.55, length(d.xz) / max(effectLights[i].w, .001));
        sum += effectLights[i + 1].rgb * reach * (.35 + .65 * clamp(dot(normal, normalize(d + vec3(0, .4, 0))) + .25, 0., 1.));
    }
    return sum * (base * .75 + .10);
}

// Leaves out a share of the pixels: a see-through surface that needs no sorting. The finely drawn picture has four for
// each one on the screen, so quarters come out even.
void sieve(float alpha)
{
    int order[4] = int[4](0, 2, 3, 1);
    int place = order[(int(gl_FragCoord.y) & 1) * 2 + (int(gl_FragCoord.x) & 1)];
    if (alpha < 1. && floor(alpha * 4. + .5) < float(place) + .5) discard;
}

uniform vec4 seeThrough;           // the player's place; w above 0 switches it on

// What stands between the viewer and someone thins out.
float inTheWay(vec3 place, vec4 someone)
{
    if (someone.w <= 0.) return 1.;
    vec3 middle = someone.xyz + vec3(0., .8, 0.), way = middle - cameraPosition, at = place - cameraPosition;
    float along = dot(at, way) / dot(way, way);
    if (along <= 0. || along > .97) return 1.;
    return mix(.25, 1., ramp(.7, 1.5, length(at - way * along)));
}
