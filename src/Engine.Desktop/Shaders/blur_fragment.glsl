in vec2 uv;
out vec4 pixel;

uniform sampler2D picture;
uniform vec2 step;

void main()
{
    vec3 sum = texture(picture, uv).rgb * .1964;
    float weights[3] = float[3](.2969, .0945, .0104), places[3] = float[3](1.411, 3.294, 5.176);
    for (int i = 0; i < 3; i++) sum += (texture(picture, uv + step * places[i]).rgb + texture(picture, uv - step * places[i]).rgb) * weights[i];
    pixel = vec4(sum, 1.);
}
