#include "scene"

in vec3 vPlace;
in vec3 vNormal;
out vec4 pixel;

uniform sampler2D map;             // distance to the trails, tone, openness, distance to the shore
uniform float reach;               // half the width of the map in units
uniform float sandy;               // 1: the trails are green and the rest is sand
uniform vec3 grass[3];
uniform vec3 sands[2];
uniform sampler2D blades;          // distance to the blade in each of 32 x 32 cells, and how rare it is
uniform sampler2D stones;          // the same of stones, and the way from their middle
uniform float waterLevel;
uniform vec3 heart;                // the warmest place, and how far its warmth goes

vec4 look(vec2 p)
{
    vec4 m = textureLod(map, p / reach * .5 + .5, 0.);
    return vec4(sandy > .5 ? -m.x : m.x, m.yzw);
}

// Above 0 on sand.
float sandAt(vec4 m, vec2 p) { return max(-m.x, m.w + .62 + .16 * sin(p.x * 2.3) + .12 * sin(p.y * 3.1 + 1.)); }

// Painted blades, a share of those there are.
float strokes(vec2 p, float size, float share, float aa)
{
    vec2 blade = textureLod(blades, p / (size * 32.), 0.).rg;
    return step(blade.g, share) * ramp(aa / size, -aa / size, blade.r - .5);
}

// Small stones: x is how much of one is here, y how far its lit side.
vec2 pebbles(vec2 p, float size, float share, float aa)
{
    vec4 stone = textureLod(stones, p / (size * 32.), 0.);
    return vec2(step(stone.g, share) * ramp(aa / size, -aa / size, stone.r - .5), ramp(-.2, 1., dot(stone.ba * 4. - 2., normalize(sunDirection.xz))));
}

// Three close greens in soft-edged patches, then strokes in drifts.
vec3 lawn(vec2 p, vec4 m, float lip, float aa)
{
    vec3 g = mix(grass[0], grass[1], ramp(.42, .47, m.y));
    g = mix(g, grass[2], ramp(.585, .625, m.y));
    float drift = noise(p * .55 + 31.), breeze = noise(p * .16 - vec2(time * .35, time * .1));
    g *= .985 + .03 * noise(p * 9.);
    g = mix(g, g * vec3(1.13, 1.11, .92), strokes(p, .34, ramp(.25, .75, drift) * .75, aa) * .8);
    g = mix(g, g * vec3(.86, .91, .90), strokes(p + 17.3, .41, ramp(.75, .3, drift) * .55, aa) * .7);
    g *= 1. + .05 * ramp(.62, .78, breeze);                              // wind runs over the lawn
    g = mix(g, g * vec3(.90, .95, .92), ramp(.64, .70, noise(p * .9 + 50.)) * ramp(.3, .9, m.x) * .7);   // clover
    return mix(g, g * vec3(1.10, 1.08, .95), ramp(-.13, -.05, lip));     // bright edge of the turf
}

vec3 worn(vec2 p, vec4 m, float lip, float aa)
{
    vec3 s = mix(sands[0], sands[1], ramp(.45, .50, m.y));
    vec2 stone = pebbles(p, .62, .34, aa), grit = pebbles(p + 5., .21, .22, aa);
    s *= mix(vec3(1.), vec3(.84, .78, .78), max(stone.x * .9, grit.x * .6));
    s += vec3(.12, .11, .12) * stone.x * stone.y;
    s = mix(s, s * vec3(1.04, 1.03, 1.), ramp(.74, .78, noise(p * vec2(2.2, 5.) + 9.)) * .8);

    // Wind has drawn ripples where the sand lies wide.
    float wide = ramp(.9, 2.2, lip);
    if (wide > 0.)
    {
        float bend = noise(p * .35 + 60.) * 5. + noise(p * 1.1) * .8, wave = fract((p.x * .45 + p.y) * 1.25 + bend);
        wide *= ramp(.50, .66, noise(p * .28 + 20.));
        s *= mix(vec3(1.), vec3(.90, .86, .85), ramp(.10 + aa, .02, abs(wave - .5)) * wide);
        s += vec3(.035) * ramp(.10 + aa, .02, abs(wave - .62)) * wide;
    }
    vec2 towardsSun = p + normalize(sunDirection.xz) * .10;
    return s * mix(vec3(1.), vec3(.74, .66, .72), ramp(aa * 1.5, -aa, sandAt(look(towardsSun), towardsSun)));   // the turf's thin shadow
}

void main()
{
    vec2 p = vPlace.xz;
    vec4 m = look(p);
    float aa = .6 * (fwidth(p.x) + fwidth(p.y)) + .004, lip = sandAt(m, p), sand = ramp(-aa, aa, lip);
    vec3 base = vec3(0.);
    if (sand < 1.) base = lawn(p, m, lip, aa) * (1. - sand);
    if (sand > 0.) base += worn(p, m, lip, aa) * sand;
    base = mix(base, base * vec3(.80, .78, .80), ramp(-.12, .02, m.w));

    vec3 N = normalize(vNormal);
    float facing = dot(N, sunDirection), sun = sunlight(vPlace, facing) * ramp(0., .5, facing);
    vec3 shade = mix(vec3(.47, .64, .78), vec3(.70, .62, .82), sand);
    shade = mix(shade, shade * sunColour, ramp(.90, .72, dot(sunColour, vec3(.30, .59, .11))));   // the moon's shadows are darker than its light
    vec3 c = base * mix(shade, sunColour, sun);
    float cloud = ramp(.52, .66, noise(p * .10 + vec2(time * .03, 0.)) * .7 + .3 * noise(p * .27));
    c *= mix(vec3(1.), vec3(.90, .95, 1.), cloud * .8);
    c *= mix(mix(vec3(.40, .55, .62), vec3(.62, .50, .62), sand), vec3(1.), m.z);
    c *= mix(vec3(.97, .98, 1.), vec3(1.05, 1.03, .98), ramp(heart.z, 0., length(p - heart.xy)));
    c += effectLight(vPlace, N, base);
    float dry = (vPlace.y - waterLevel) / fwidth(vPlace.y);             // pixels to the foam, whose edge is smoothed here
    c = mix(c, mix(vec3(.62, .70, .90), sunColour, sun), clamp(1.5 - dry, 0., 1.));
    pixel = vec4(hazed(c, vPlace), 1.);
}
