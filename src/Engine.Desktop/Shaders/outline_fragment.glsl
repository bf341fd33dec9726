#include "scene"

in vec3 vPlace;
in vec4 vColour;
out vec4 pixel;

uniform float alpha;
uniform float cutOff;
uniform vec4 hidden;
uniform vec4 line;

void main()
{
    if (vPlace.y > cutOff) discard;
    sieve(min(alpha * line.a, inTheWay(vPlace, hidden)));
    vec3 own = vColour.rgb * vColour.rgb * vec3(.42, .30, .46) + vec3(.03, .0, .05);    // a dark version of its own colour
    pixel = vec4(all(greaterThan(line.rgb, vec3(.999))) ? own : line.rgb, 1.);          // unless it was given one
}
