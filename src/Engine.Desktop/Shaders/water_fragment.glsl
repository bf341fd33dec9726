#include "scene"

in vec3 vPlace;
out vec4 pixel;

uniform sampler2D map;
uniform float reach;
uniform float rim;                 // from here the water falls

void main()
{
    vec2 p = vPlace.xz;
    float shore = texture(map, p / reach * .5 + .5).a, r = length(p);
    if (shore < -.35) discard;
    float n = noise(p * 1.3 + vec2(time * .25, 0.)), n2 = noise(p * 2.7 - vec2(0., time * .3));
    vec3 c = mix(vec3(.62, .94, .84), vec3(.25, .80, .86), ramp(.0, 1.1, shore + n * .25));
    c = mix(c, vec3(.16, .62, .88), ramp(.9, 2.9, shore + n * .4));
    // A net of light on the ground, then a wave that drifts outwards, foam and glints.
    float net = abs(noise(p * 1.9 + vec2(time * .4, time * .2)) - noise(p * 1.9 + 40. - vec2(time * .3, 0.)));
    c = mix(c, c * 1.12 + .04, ramp(.07, .02, net) * .55);
    float wave = ramp(.06, .0, abs(fract(shore * .75 - time * .12 + n * .35) - .5) - .015) * ramp(2.3, .5, shore);
    c = mix(c, vec3(.88, 1., .98), wave * .55);
    c = mix(c, vec3(1.), ramp(.42, .30, shore + n2 * .16));
    c = mix(c, vec3(1.), ramp(.66, .72, noise(p * vec2(3.1, 4.2) + time * .2) * n2 * 1.6) * .38);
    c = mix(c, vec3(1.), ramp(rim - .55, rim - .1, r + n2 * .5));
    c *= mix(vec3(.62, .70, .90), sunColour, sunlight(vPlace, 1.));
    c += effectLight(vPlace, vec3(0., 1., 0.), c) * .5;
    pixel = vec4(hazed(c, vPlace), 1.);
}
