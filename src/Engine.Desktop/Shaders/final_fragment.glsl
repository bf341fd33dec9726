#include "scene"

in vec2 uv;
out vec4 pixel;

uniform sampler2D picture;

void main()
{
    vec3 c = texture(picture, uv).rgb;
    c = mix(vec3(dot(c, vec3(.3, .59, .11))), c, 1.03);
    c = mix(c, c * c * (3. - 2. * c), .22);
    vec2 p = uv * 2. - 1.;
    c *= mix(vec3(1.), vec3(.70, .78, .95), ramp(.75, 1.55, length(p * vec2(.95, .9))) * .65);
    pixel = vec4(c, 1.);
}
