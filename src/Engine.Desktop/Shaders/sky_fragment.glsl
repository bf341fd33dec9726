#include "scene"

in vec2 uv;
out vec4 pixel;

uniform vec4 low;
uniform vec4 high;
uniform vec4 glow;

void main()
{
    vec3 c = mix(low.rgb, high.rgb, ramp(.40, 1.05, uv.y));
    float d = length((uv - vec2(.08, 1.1)) * vec2(1.4, 1.));
    c += glow.rgb * pow(ramp(.75, 0., d), 1.6);
    pixel = vec4(min(c, vec3(1.)), 1.);
}
