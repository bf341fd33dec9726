#include "scene"

in vec3 vPlace;
in vec3 vNormal;
in vec4 vColour;
in vec4 vSurface;
out vec4 pixel;

uniform vec4 flash;
uniform vec3 emission;
uniform float alpha;
uniform float cutOff;
uniform float shine;

const vec3 RIM = vec3(1., .97, .88);

void main()
{
    if (vPlace.y > cutOff) discard;
    sieve(alpha);
    vec3 base = vColour.rgb, N = normalize(vNormal), V = normalize(cameraPosition - vPlace);
    float facing = dot(N, sunDirection), open = vColour.a;
    float sun = sunlight(vPlace + N * .02, facing);
#ifdef LEAF
    float lit = ramp(-.25, .55, facing) * sun, middle = ramp(-.9, .3, facing);
#else
    float lit = ramp(-.06, .26, facing) * sun, middle = ramp(-.75, .15, facing);
#endif
    vec3 light = mix(mix(shadeColour, halfColour, middle), vec3(1.), lit);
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
#endif
    c += effectLight(vPlace, N, base) + emission;
    float edge = ramp(.16, .0, cutOff - vPlace.y);                      // the rim of a model that is being drawn up
    c = mix(c, vec3(.62, .95, 1.), edge);
    pixel = vec4(mix(c, flash.rgb, flash.a), 1.);
}
