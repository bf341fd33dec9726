layout(location = 0) in vec3 position;
layout(location = 1) in vec2 corner;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec2 kind;      // shape, phase

uniform mat4 viewProjection;

out vec2 uv;
out vec4 tint;
flat out int shape;
out float phase;

void main()
{
    uv = corner;
    tint = colour;
    shape = int(kind.x + .5);
    phase = kind.y;
    gl_Position = viewProjection * vec4(position, 1.);
}
