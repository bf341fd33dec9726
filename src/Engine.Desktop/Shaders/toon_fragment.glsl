#include "scene"

in vec3 vPlace;
in vec3 vNormal;
in vec4 vColour;
in vec4 vSurface;
out vec4 pixel;

uniform vec4 flash;
uniform vec3 emission;
uniform vec3 rimColour;
uniform vec4 hidden;               // someone's place; w above 0 opens the surface before him
uniform float alpha;
uniform float cutOff;
uniform float shine;

uniform float moss;                // 1 everywhere, 2 where the mesh is tinted
in float vTinted;

#if !defined(ACTOR) && !defined(LEAF)
// Old stone: speckles, fine cracks, moss where rain stays.
vec2 flattened(vec3 q, vec3 N) { vec3 a = abs(N); return a.y > a.x && a.y > a.z ? q.xz : a.x > a.z ? q.zy : q.xy; }

vec3 weathered(vec3 base, vec3 N, vec3 pixelSize)
{
    vec3 q = vPlace;
    vec2 p = flattened(q, N), size = flattened(pixelSize, N);
    base *= .965 + .07 * noise(p * 7.);
    base = mix(base, base * vec3(.86, .84, .90), ramp(.80, .86, noise(p * 15. + 5.)) * .7);
    float crack = abs(noise(p * 1.7 + 11.) - .5) / 1.7 + .05 * noise(p * 9.);
    base = mix(base, base * vec3(.70, .64, .78), ramp(.035 + (size.x + size.y) * .5, .020, crack) * ramp(.45, .60, noise(p * .8 + 3.)));
    float wet = noise(q.xz * 1.4 + q.y * .6) * .65 + noise(q.xz * 5.) * .35 + N.y * .30 - .05;
    vec3 green = mix(vec3(.42, .66, .33), vec3(.62, .82, .40), noise(p * 11.));
    return mix(base, green, ramp(.68, .74, wet));
}
#endif

const vec3 RIM = vec3(1., .97, .88);

void main()
{
    vec3 pixelSize = fwidth(vPlace);                                    // before any pixel is left out, or it is undefined
    if (vPlace.y > cutOff) discard;
    float seen = min(alpha, inTheWay(vPlace, hidden));
#ifndef ACTOR
    seen = min(seen, inTheWay(vPlace, seeThrough));
#endif
    sieve(seen);
    vec3 base = vColour.rgb, N = normalize(vNormal), V = normalize(cameraPosition - vPlace);
#if !defined(ACTOR) && !defined(LEAF)
    float old = moss > 1.5 ? vTinted : moss;
    if (old > 0. && vSurface.x + vSurface.y < .05) base = mix(base, weathered(base, N, pixelSize), old);   // not on crystals and brass
#endif
    float facing = dot(N, sunDirection), open = vColour.a;
    float sun = sunlight(vPlace + N * .02, facing);
#ifdef LEAF
    float lit = ramp(-.25, .55, facing) * sun, middle = ramp(-.9, .3, facing);
#else
    float lit = ramp(-.06, .26, facing) * sun, middle = ramp(-.75, .15, facing);
#endif
    vec3 light = mix(mix(shadeColour, halfColour, middle), sunColour, lit);
    light *= mix(vec3(.62, .50, .74), vec3(1.), ramp(0., .9, open));    // corners go violet, not grey
    vec3 c = base * light * (.93 + .07 * clamp(facing, 0., 1.));
    c += base * .07 * ramp(.55, .95, facing) * sun;
#ifndef LEAF
    c += base * vec3(.16, .20, .05) * clamp(-N.y, 0., 1.) * open;       // light from the grass
    float rim = pow(1. - clamp(dot(N, V), 0., 1.), 3.);
#ifdef ACTOR
    c += RIM * ramp(.22, .62, rim) * (.30 + .5 * clamp(N.y, 0., 1.)) * .42 * (.35 + .65 * lit) * open;
#endif
    float spot = pow(clamp(dot(N, normalize(sunDirection + V)), 0., 1.), 60.);
    c += vec3(1., .98, .92) * ramp(.25, .6, spot) * vSurface.y * shine * .7 * (.3 + .7 * sun);
    c = mix(c, base * (1.05 + .25 * rim), vSurface.x);
    c += rimColour * rim;
#endif
    c += effectLight(vPlace, N, base) + emission;
    c = hazed(c, vPlace);
    float edge = ramp(.16, .0, cutOff - vPlace.y);                      // the rim of a model that is being drawn up
    c = mix(c, vec3(.62, .95, 1.), edge);
    pixel = vec4(mix(c, flash.rgb, flash.a), 1.);
}
