#include "basics"

// Repeating patterns, drawn once when the game starts: what shaders would else work out anew in every pixel.
in vec2 uv;
out vec4 pixel;

#ifdef NOISE
const float CELLS = 128.;

// Cells beyond the middle stand for those left of 0, so that the pattern is whole around the middle of the world.
float corner(vec2 cell) { return hash(cell - CELLS * floor(cell / CELLS + .5)); }

vec4 pattern(vec2 cell, vec2 f)
{
    f = f * f * (3. - 2. * f);
    float here = mix(mix(corner(cell), corner(cell + vec2(1, 0)), f.x), mix(corner(cell + vec2(0, 1)), corner(cell + vec2(1, 1)), f.x), f.y);
    return vec4(here);
}
#else
const float CELLS = 32.;
#endif

#ifdef BLADES
// In each cell one short stroke, leaning as it likes.
vec4 pattern(vec2 cell, vec2 f)
{
    f += -.5 - (vec2(hash(cell + 3.), hash(cell + 5.)) - .5) * .45;
    f.x += f.y * (hash(cell + 7.) - .5) * 1.1;
    float up = .5 - f.y / .52;                                           // 0 at the foot, 1 at the tip
    return vec4(max(abs(f.x) - .085 * (1. - up), abs(f.y) - .26) + .5, hash(cell), 0., 1.);
}
#endif

#ifdef STONES
vec4 pattern(vec2 cell, vec2 f)
{
    f += -.5 - (vec2(hash(cell + 3.), hash(cell + 5.)) - .5) * .5;
    float turn = hash(cell + 9.) * 3.14, wide = .08 + .13 * hash(cell + 4.);
    vec2 q = vec2(cos(turn) * f.x + sin(turn) * f.y, cos(turn) * f.y - sin(turn) * f.x) / vec2(1., .68);
    return vec4(length(q) - wide + .5, hash(cell + 2.), f / wide * .25 + .5);
}
#endif

void main() { pixel = pattern(floor(uv * CELLS), fract(uv * CELLS)); }
