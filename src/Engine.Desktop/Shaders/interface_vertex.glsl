// Each instance is one quad of the engine's draw list.
layout(location = 0) in vec4 cornerAndRight;
layout(location = 1) in vec4 downAndShape;
layout(location = 2) in vec4 inner;
layout(location = 3) in vec4 what;
layout(location = 4) in vec4 topColour;
layout(location = 5) in vec4 bottomColour;
layout(location = 6) in vec4 topRightColour;
layout(location = 7) in vec4 bottomRightColour;

uniform mat4 place;

out vec2 at;
out vec2 inside;
out vec4 tint;
flat out vec4 kind;
flat out vec2 shape;

void main()
{
    vec2 c = vec2(gl_VertexID == 2 || gl_VertexID > 3, gl_VertexID == 1 || gl_VertexID == 2 || gl_VertexID == 4);
    at = cornerAndRight.xy + cornerAndRight.zw * c.x + downAndShape.xy * c.y;
    inside = mix(inner.xy, inner.zw, c);
    tint = mix(mix(topColour, topRightColour, c.x), mix(bottomColour, bottomRightColour, c.x), c.y);
    kind = what;
    shape = downAndShape.zw;
    gl_Position = place * vec4(at, 0., 1.);
}
