#include "scene"

// Output is premultiplied: opacity 0 adds light, 1 covers. On bright ground pure light burns to white, so most shapes
// cover a little.
in vec2 uv;
in vec4 tint;
flat in int shape;
in float phase;
out vec4 pixel;

uniform sampler2D picture;

const float TAU = 6.28318;

vec3 lighter(vec3 c, float share) { return mix(c, vec3(1.), share); }

vec4 solid(vec3 c, float share) { return vec4(c * share, share); }

float polygon(vec2 p, float sides) { float a = angle(p.x, p.y), b = TAU / sides; return cos(floor(.5 + a / b) * b - a) * length(p); }

float starShape(vec2 p, float points, float inner)
{
    float a = abs(fract(angle(p.x, p.y) / TAU * points + .5) - .5) * 2.;
    return length(p) / mix(1., inner, a);
}

float honeycomb(vec2 p)
{
    vec2 s = vec2(1., 1.732), a = mod(p, s) - s * .5, b = mod(p - s * .5, s) - s * .5, g = dot(a, a) < dot(b, b) ? a : b;
    g = abs(g);
    return .5 - max(dot(g, s * .5), g.x);      // distance to the cell's edge
}

void main()
{
    vec2 p = uv * 2. - 1.;
    vec3 c = tint.rgb;
    float t = tint.a, r = length(p), a = angle(p.y, p.x), w = fwidth(r) + .001, life = 1. - phase;
    vec4 o = vec4(0.);
    if (shape == 0) { float q = pow(max(0., 1. - r), 2.); o = vec4(c * q, q * .12); }                                  // Glow
    else if (shape == 1)                                                                                                // Spark
    {
        float q = max(0., 1. - r) * clamp(.10 / (abs(p.x * p.y) * 9. + .05) - .22, 0., 1.6);
        o = vec4(lighter(c, clamp(q - .5, 0., 1.)) * q, q * .25);
    }
    else if (shape == 2)                                                                                                // Chip
    {
        float d = abs(p.x) + abs(p.y), e = fwidth(d);
        float q = ramp(1., 1. - e, d);
        o = vec4(lighter(c, ramp(.75, .2, d) * .75) * q, q * .9);
    }
    else if (shape == 3)                                                                                                // Smoke
    {
        float edge = .72 + .20 * noise(p * 2.2 + phase * 1.5 + tint.rg * 9.), q = ramp(edge + .12, edge - .16, r);
        float up = clamp(-p.y * .5 + .5 + p.x * -.15, 0., 1.);
        o = solid(mix(c * vec3(.93, .90, .98), lighter(c, .5), ramp(.1, .7, up)), q);
    }
    else if (shape == 4)                                                                                                // Wave
    {
        float inner = mix(.70, .965, sqrt(phase)), q = ramp(inner - w, inner + w, r) * ramp(.97 + w, .97 - w, r);
        float glow = ramp(inner - .35, inner, r) * step(r, .97) * .35;
        o = vec4(lighter(c, .35) * q + c * glow * .8, q * .85 + glow * .4);
    }
    else if (shape == 5)                                                                                                // Star
    {
        float d = starShape(vec2(p.x, -p.y), 5., .52), e = fwidth(d), q = ramp(.98, .98 - e * 1.5, d);
        o = solid(mix(lighter(c, .65), mix(c, c * c * .7, ramp(.72, .84, d)), ramp(.30, .62, d)), q);
    }
    else if (shape == 6)                                                                                                // Heart
    {
        // A square on its corner and two half circles on its upper sides.
        vec2 h = vec2(abs(p.x), .08 - p.y);
        float d = min((h.x + abs(h.y) - .70) * .707, length(h - .35) - .495), e = fwidth(d) + .004, q = ramp(e, -e, d);
        o = solid(mix(lighter(c, .55), mix(c * c * .75, c, ramp(-.06, -.16, d)), ramp(.08, .20, length((p - vec2(-.38, -.42)) * vec2(1., 1.4)))), q);
    }
    else if (shape == 7)                                                                                                // Bubble
    {
        float skin = ramp(.70, .95, r) * ramp(.97, .97 - w * 1.5, r), q = ramp(.97, .97 - w * 1.5, r);
        float shine = ramp(.20, .10, length((p - vec2(-.38, -.42)) * vec2(1., 1.5))) + .5 * ramp(.12, .05, length(p - vec2(.42, .40)));
        o = vec4(c * q * .18 + lighter(c, .35) * skin * .85 + vec3(1.) * shine, q * .16 + skin * .55 + shine * .9);
    }
    else if (shape == 8)                                                                                                // Paper
    {
        float turn = sin(phase * 26. + tint.r * 20.), q = step(abs(p.x), .42 * abs(turn) + .06) * step(abs(p.y), .72);
        o = solid(turn > 0. ? c : c * vec3(.72, .66, .84), q);
    }
    else if (shape == 9)                                                                                                // Leaf
    {
        float d = abs(p.x) - .42 * (1. - p.y * p.y), e = fwidth(d), q = ramp(e, -e, d);
        o = solid(mix(c, lighter(c, .35), step(p.x, 0.)) * (1. - .25 * ramp(.05, .0, abs(p.x))), q);
    }
    else if (shape == 10)                                                                                               // Flame
    {
        float up = 1. - (p.y * .5 + .5), t = 1. - up;                     // 0 at the tip, 1 at the foot
        float x = abs(p.x + .15 * sin(p.y * 4. + phase * 14. + tint.r * 9.) * up), wide = .66 * pow(max(t, 0.), .85) * sqrt(max(0., 1. - t * t * t * t));
        float d = x - wide, e = fwidth(d) + .02, q = ramp(e, -e, d), core = ramp(-.08, -.30, d) * ramp(.25, .7, t);
        o = vec4(mix(c, mix(vec3(1., .80, .25), vec3(1., .97, .80), ramp(.5, 1., core)), core) * q, q * .85);
    }
    else if (shape == 11)                                                                                               // Slash
    {
        float along = a / 3.14159 * .5 + .5, head = ramp(phase * 1.6 - .7, phase * 1.6, along) * step(along, phase * 1.6 + .02) * step(along, .96);
        float inner = mix(.90, .52, sin(along * 3.14159)), q = ramp(inner - w, inner + w, r) * ramp(.96 + w, .96 - w, r) * head;
        o = vec4(lighter(c, ramp(.80, .93, r) * .8 + .15) * q, q * .6);
    }
    else if (shape == 12)                                                                                               // Burst
    {
        float spikes = abs(fract(a / TAU * 11.) - .5) * 2., wild = .82 + .18 * hash(vec2(floor(a / TAU * 11.), 3.));
        float d = r / mix(.55, wild, spikes), e = fwidth(d) + .01;
        float q = ramp(1., 1. - e, d), heart = ramp(.80, .80 - e, d), core = ramp(.52, .52 - e, d);
        o = solid(mix(c * c * .6, mix(c, vec3(1., .99, .90), core), heart), q);
    }
    else if (shape == 13)                                                                                               // Cross
    {
        vec2 h = abs(p);
        float d = max(min(h.x, h.y) - .24, max(h.x, h.y) - .78), e = fwidth(d) + .005, q = ramp(e, -e, d);
        o = solid(mix(c, lighter(c, .6), ramp(-.08, -.20, d)), q);
    }
    else if (shape == 14) { float q = ramp(1., .25, r); o = vec4(c * q, q); }                                           // Spot
    else if (shape == 15)                                                                                               // TeamRing
    {
        float line = ramp(.80 - w, .80, r) * ramp(.94 + w, .94, r), fill = .13 * ramp(.82, .80, r);
        float gap = ramp(.10, .14, abs(abs(fract(a / 1.5708 + .5) - .5))), q = max(line * mix(.35, 1., gap), fill);
        o = vec4(c * q * mix(1., 1.15, line), q * .92);
    }
    else if (shape == 16)                                                                                               // Rune
    {
        float turn = phase * TAU, ring = ramp(.865 - w, .865, r) * ramp(.945 + w, .945, r), halo = exp(-abs(r - .90) * 16.) * .62;
        float inner = ramp(.70 - w, .70, r) * ramp(.725 + w, .725, r);
        float teeth = ramp(.76 - w, .76, r) * ramp(.83 + w, .83, r) * step(.5, fract((a + turn) * 24. / TAU));
        float swirl = ramp(.35, .95, sin(a * 3. - r * 7. + turn * 3.) * .5 + .5) * ramp(.15, .6, r) * ramp(.72, .68, r);
        // Two five-petal lines woven into each other; dividing by the slope keeps the stroke even.
        float b = a - turn, f0 = .47 + .17 * cos(b * 5.), f1 = .47 - .17 * cos(b * 5.), s0 = .85 * sin(b * 5.) / max(r, .1), k0 = sqrt(1. + s0 * s0);
        float woven = max(ramp(.017 + w, .017 - w, abs(r - f0) / k0), ramp(.017 + w, .017 - w, abs(r - f1) / k0));
        float lines = ring + inner * .75 + teeth * .6 + woven * .75, within = step(r, .9);
        vec3 deep = c * c * c * .55 + vec3(.02, .0, .06);
        float cover = clamp(.55 * within + lines * .8, 0., 1.), outer = halo * ramp(1., .93, r);
        o = vec4(deep * cover + c * (outer + swirl * .45 * within + .25 * ramp(.5, .9, r) * within) + lighter(c, .72) * lines * .95, clamp(cover + outer * .85, 0., 1.));
    }
    else if (shape == 17)                                                                                               // Zone
    {
        float line = ramp(.93 - w, .93, r) * ramp(.98 + w, .98, r), within = ramp(.95 + w, .95 - w, r);
        float beat = ramp(.10, .0, abs(r - (1. - phase))) * within * .5, dash = ramp(.84 - w, .84, r) * ramp(.87 + w, .87, r) * step(.45, fract(a / TAU * 36. + phase));
        vec3 deep = c * c * .5 + vec3(.02, .0, .06);
        o = vec4(deep * within * .34 + lighter(c, .5) * (line + dash * .6) + c * beat, clamp(within * .34 + line + dash * .5 + beat * .4, 0., 1.));
    }
    else if (shape == 18)                                                                                               // Cracks
    {
        float q = 0.;
        for (int i = 0; i < 7; i++)
        {
            float angle = (float(i) + .35 * hash(vec2(float(i), tint.r))) / 7. * TAU, far = .62 + .36 * hash(vec2(float(i), 7.));
            vec2 d = vec2(cos(angle), sin(angle));
            float along = dot(p, d), side = dot(p, vec2(-d.y, d.x)) + .07 * sin(along * 13. + float(i) * 3.) * along;
            q = max(q, ramp(.0, -.02, abs(side) - .055 * (1. - along / far)) * step(0., along) * step(along, far));
        }
        q = max(q, ramp(.20, .14, r + .06 * noise(p * 6.)));
        o = solid(vec3(.24, .15, .26), q * .85);
        o.rgb += c * ramp(.5, .0, r) * q * .8 * life;
    }
    else if (shape == 19) { float q = ramp(1., .35, r); o = vec4(c * (q * .62), q * .22); }                             // Pool
    else if (shape == 20)                                                                                               // Hexagon
    {
        float d = polygon(p, 6.) / .866, e = fwidth(d) + .002, at = .95 - .10 * phase;
        float line = ramp(at - .05 - e, at - .05, d) * ramp(at + e, at, d), glow = ramp(at - .5, at, d) * step(d, at) * .35;
        o = vec4(lighter(c, .45) * line + c * glow, line * .9 + glow * .5);
    }
    else if (shape == 21)                                                                                               // Arrow
    {
        vec2 h = vec2(abs(p.x), p.y);
        float d = max(h.x * .9 + h.y * .75 - .62, -(h.x * .55 + h.y) - .52), e = fwidth(d) + .004;
        float q = ramp(e, -e, d), heart = ramp(-.06, -.06 - e, d);
        o = solid(mix(c * c * .6, mix(c, lighter(c, .4), p.y * .5 + .5), heart), q);
    }
    else if (shape == 22)                                                                                               // Curtain
    {
        float up = uv.y, s = .55 + .45 * sin(uv.x * TAU * 7. + phase * 9.) * sin(uv.x * TAU * 3. + 1. - phase * 5.), q = pow(max(0., 1. - up), 2.2) * s;
        o = vec4(lighter(c, pow(max(0., 1. - up), 8.) * .6) * q, q * .20);
    }
    else if (shape == 23)                                                                                               // Honeycomb
    {
        float cell = honeycomb(vec2(uv.x * 22., uv.y * 9.)), e = fwidth(uv.x * 22.) + .01, line = ramp(.07 + e, .07 - e, cell);
        float reach = phase * 3.2, built = ramp(reach + .02, reach - .02, uv.y), front = ramp(.10, .0, abs(uv.y - reach));
        float q = line * .75 + .13 + front * .8 + .25 * ramp(.25, .0, uv.y);
        o = vec4(lighter(c, line * .5 + front * .4) * q, q * .55) * built;
    }
    else if (shape == 24)                                                                                               // Beam
    {
        float y = abs(p.y), core = ramp(.22, .12, y), body = ramp(.34, .20, y), glow = pow(max(0., 1. - y), 2.) * .7;
        o = vec4(mix(mix(c * glow, c, body), vec3(1.), core), body);
    }
    else if (shape == 25) { float q = ramp(1., .72, abs(p.y)); o = vec4(lighter(c, ramp(.5, .0, abs(p.y)) * .35) * q, q * .8); }   // Ribbon
    else if (shape == 26)                                                                                               // Dashes
    {
        float q = ramp(1., .80, abs(p.y)) * ramp(.0, .08, abs(fract(uv.x * 8. - phase * 2.) - .5) - .14);
        o = solid(lighter(c, .2), q);
    }
    else { o = texture(picture, uv); o.rgb *= c * o.a; }                                                                // Picture
    pixel = o * t;
}
