#include "basics"

// What is shown while the game gets ready: the paw of its name on the blue that all waits have, at the place where the name comes.
in vec2 uv;
out vec4 pixel;

uniform float aspect;

const vec3 top = vec3(.173, .498, .706), bottom = vec3(.078, .251, .424), coral = vec3(1., .435, .380), ink = vec3(.055, .125, .220);

// How far outside of a pad of the paw a point lies. A paw is 100 wide and high.
float pad(vec2 p, vec2 centre, vec2 radius, float degrees)
{
    float a = radians(degrees);
    vec2 q = p - centre;
    q = vec2(cos(a) * q.x + sin(a) * q.y, cos(a) * q.y - sin(a) * q.x);
    float k = length(q / radius);
    return k * (k - 1.) / max(length(q / (radius * radius)), .001);
}

void main()
{
    vec2 p = (uv - .5) * vec2(aspect, 1.);
    vec3 c = mix(bottom, top, uv.y) + vec3(.10, .15, .15) * pow(ramp(.9, 0., length((p - vec2(0., .04)) / vec2(1.1, .75))), 2.);

    vec2 q = (p - vec2(-.236, .131)) / .1556 * 100.;
    float a = radians(14.);
    q = vec2(cos(a) * q.x + sin(a) * q.y, sin(a) * q.x - cos(a) * q.y) + 50.;
    vec2 side = vec2(q.x < 50. ? q.x : 100. - q.x, q.y);
    float far = min(pad(q, vec2(50., 67.), vec2(26., 21.), 0.), min(pad(side, vec2(17., 47.), vec2(9., 12.5), -22.), pad(side, vec2(37., 24.), vec2(10., 13.5), -7.)));
    float w = fwidth(q.x);
    c = mix(c, ink, ramp(5. + w, 5. - w, far));
    c = mix(c, coral, ramp(w, -w, far));
    pixel = vec4(c, 1.);
}
