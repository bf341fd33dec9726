#include "scene"

in vec2 uv;
out vec4 pixel;

uniform vec4 low;
uniform vec4 middle;
uniform vec4 high;
uniform vec4 glow;
uniform vec3 sun;                  // its place in the picture, strength of its rays
uniform float aspect;

void main()
{
    vec3 c = mix(mix(low.rgb, middle.rgb, ramp(.40, .76, uv.y)), high.rgb, ramp(.58, 1.06, uv.y));
    vec2 from = (uv - sun.xy) * vec2(aspect / 1.27, 1.);
    float d = length(from);
    c += glow.rgb * pow(ramp(.75, 0., d), 1.6);
    if (sun.z > 0.)
    {
        vec2 way = from / max(d, .0001);
        float rays = noise(way * 7. + time * .07) * .6 + noise(way * 17. + 9. - time * .11) * .4;
        c += glow.rgb * ramp(.40, .95, rays) * ramp(.95, .05, d) * sun.z;
    }
    pixel = vec4(min(c, vec3(1.)), 1.);
}
