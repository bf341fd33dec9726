// What shines: bright and colourful places of the picture, at a quarter of its size.
in vec2 uv;
out vec4 pixel;

uniform sampler2D picture;
uniform vec2 step;

void main()
{
    vec3 sum = vec3(0.);
    for (int y = -1; y <= 1; y += 2)
        for (int x = -1; x <= 1; x += 2)
        {
            vec3 c = texture(picture, uv + vec2(x, y) * step).rgb;
            float high = max(c.r, max(c.g, c.b)), low = min(c.r, min(c.g, c.b));
            sum += c * smoothstep(.90, 1., high) * (.2 + .8 * smoothstep(.25, .6, high - low));
        }
    pixel = vec4(sum / 4., 1.);
}
