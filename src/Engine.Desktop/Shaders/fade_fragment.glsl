// Puts a finished picture, whose colours are weighted by their opacity, over what is there.
in vec2 uv;
out vec4 pixel;

uniform sampler2D picture;
uniform float opacity;

void main() { pixel = texture(picture, uv) * opacity; }
