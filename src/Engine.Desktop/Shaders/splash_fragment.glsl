#include "basics"

// What is shown while the game gets ready: a crystal against the morning sky.
in vec2 uv;
out vec4 pixel;

uniform float aspect;

void main()
{
    vec2 p = (uv - vec2(.5, .52)) * vec2(aspect, 1.);
    vec3 c = mix(vec3(.66, .90, .99), vec3(.25, .58, .93), ramp(.1, 1.05, uv.y));
    float ray = angle(p.y, p.x) * 5., d = length(p), strength = mix(hash(vec2(floor(ray), 3.)), hash(vec2(floor(ray) + 1., 3.)), ramp(0., 1., fract(ray)));
    c += vec3(.30, .26, .12) * ramp(.75, .0, d) * (.75 + .25 * ramp(.45, .75, strength));

    // Six facets left and right of three edges, each with its own brightness and a light border.
    vec2 q = vec2(p.x, p.y + .01);
    float wide = .115, high = .21, waist = .055;
    float side = abs(q.x) / wide, up = q.y > waist ? (q.y - waist) / (high - waist) : (waist - q.y) / (high + waist), edge = side + max(up, 0.), w = fwidth(edge);
    float facet = q.x < -wide * .38 * (1. - up) ? 0. : q.x < wide * .30 * (1. - up) ? 1. : 2.;
    vec3 tone = q.y > waist ? mix(vec3(1., .75, .92), vec3(1., .42, .78), facet * .5) : mix(vec3(1., .45, .80), vec3(.70, .12, .55), facet * .5);
    float line = min(min(abs(q.x + wide * .38 * (1. - up)), abs(q.x - wide * .30 * (1. - up))), abs(q.y - waist));
    tone = mix(tone, vec3(1., .88, .97), ramp(.004 + w * .1, .001, line) * .8);
    c = mix(c, vec3(.45, .08, .38), ramp(1.07 + w, 1.07 - w, edge));
    c = mix(c, tone, ramp(1. + w, 1. - w, edge));
    pixel = vec4(min(c, vec3(1.)), 1.);
}
