// The ground, drawn before at the size at which it is shown.
out vec4 pixel;

uniform sampler2D ground;
uniform vec2 fineness;             // pixels here for one of the ground's

void main()
{
    vec2 size = vec2(textureSize(ground, 0)), at = gl_FragCoord.xy / fineness;
    vec4 c = texture(ground, (floor(at - .01) + .5) / size);
    if (c.a < 1.) c = texture(ground, at / size);                        // the ground's edge runs through that pixel
    pixel = vec4(c.rgb / max(c.a, .01), 1.);
}
