#include "basics"

in vec2 uv;
out vec4 pixel;

uniform sampler2D picture;
uniform sampler2D bloom;
uniform float bloomShare;
uniform float flip;                // 1 for pictures that are read with their top row first
uniform vec3 filterTone;
uniform float saturation;
uniform float corners;             // how much the corners cool down
uniform vec4 vignettes[8];         // pairs: colour and intensity; how far it reaches in

void main()
{
    vec4 seen = texture(picture, flip > .5 ? vec2(uv.x, 1. - uv.y) : uv);
    vec3 c = seen.a > 0. && flip > .5 ? seen.rgb / seen.a : seen.rgb;
    vec3 light = texture(bloom, uv).rgb * bloomShare;
    c = 1. - (1. - min(c, vec3(1.))) * (1. - light);
    c = mix(vec3(dot(c, vec3(.3, .59, .11))), c, 1.03 * saturation);
    c = mix(c, c * c * (3. - 2. * c), .22) * filterTone;
    vec2 p = uv * 2. - 1.;
    c *= mix(vec3(1.), vec3(.70, .78, .95), ramp(.75, 1.55, length(p * vec2(.95, .9))) * .65 * corners);
    for (int i = 0; i < 8; i += 2)
    {
        if (vignettes[i].a <= 0.) continue;
        float size = vignettes[i + 1].x, edge = ramp(1. - size, 1.05, max(length(p) * .76, max(abs(p.x), abs(p.y)) * .98));
        c = mix(c, vignettes[i].rgb, edge * vignettes[i].a);
    }
    pixel = vec4(c, flip > .5 ? seen.a : 1.);
}
