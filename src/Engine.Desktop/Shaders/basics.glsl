// GLSL's own is undefined when a > b.
float ramp(float a, float b, float x) { float t = clamp((x - a) / (b - a), 0., 1.); return t * t * (3. - 2. * t); }

float hash(vec2 p) { p = fract(p * vec2(123.34, 456.21)); p += dot(p, p + 45.32); return fract(p.x * p.y); }

// GLSL's own is undefined at 0, 0.
float angle(float y, float x) { return x == 0. && y == 0. ? 0. : atan(y, x); }
