#include "basics"

// What every shader of the scene shares: the view, the sun and its shadows, coloured lights of effects.
uniform vec3 cameraPosition;
uniform vec3 sunDirection;         // towards the sun
uniform mat4 sunMatrix;
uniform sampler2D sunDepth;
uniform float time;
uniform vec3 sunColour;
uniform vec3 shadeColour;          // turned away from the sun: multiplies with this, never with grey
uniform vec3 halfColour;
uniform vec4 effectLights[8];      // pairs: centre and radius, colour

uniform sampler2D noises;          // 128 cells across

// Soft random values; look them up, they are dear to work out.
float noise(vec2 p) { return textureLod(noises, p / 128., 0.).r; }

uniform vec4 haze;
uniform vec2 hazeRange;

vec3 hazed(vec3 c, vec3 place) { return mix(c, haze.rgb, haze.a * ramp(hazeRange.x, hazeRange.y, length(place - cameraPosition))); }

// Which of the four texels around a corner lie in the sun: upper left, upper right, lower right, lower left.
vec4 lit(vec2 corner, float depth)
{
    vec2 size = vec2(textureSize(sunDepth, 0));
#ifdef GL_ARB_texture_gather
    return step(vec4(depth), textureGather(sunDepth, corner / size));
#else
    ivec2 at = ivec2(corner) - 1, last = ivec2(size) - 1;
    return step(vec4(depth), vec4(texelFetch(sunDepth, clamp(at + ivec2(0, 1), ivec2(0), last), 0).r, texelFetch(sunDepth, clamp(at + 1, ivec2(0), last), 0).r,
                                  texelFetch(sunDepth, clamp(at + ivec2(1, 0), ivec2(0), last), 0).r, texelFetch(sunDepth, clamp(at, ivec2(0), last), 0).r));
#endif
}

// How much sun reaches a place: the part of a square of three by three texels around it.
float sunlight(vec3 place, float facing)
{
    if (place.y < -1.5) return 1.;       // nothing lies in the shadow of a floating island
    vec3 s = (sunMatrix * vec4(place, 1.)).xyz * .5 + .5;
    if (any(lessThan(s, vec3(0.))) || any(greaterThan(s, vec3(1.)))) return 1.;
    float depth = s.z - .0006 - .0016 * (1. - clamp(facing, 0., 1.));
    vec2 at = s.xy * vec2(textureSize(sunDepth, 0)) - .5, f = fract(at), corner = floor(at) + 1.;
    vec4 a = lit(corner + vec2(-1., -1.), depth), b = lit(corner + vec2(1., -1.), depth);
    vec4 c = lit(corner + vec2(-1., 1.), depth), d = lit(corner + vec2(1., 1.), depth), across = vec4(1. - f.x, 1., 1., f.x);
    float sum = dot(across, vec4(a.wz, b.wz) * (1. - f.y) + vec4(a.xy, b.xy) + vec4(c.wz, d.wz) + vec4(c.xy, d.xy) * f.y);
    vec2 edge = abs(s.xy * 2. - 1.);
    return mix(sum / 9., 1., ramp(.9, 1., max(edge.x, edge.y)));
}

// Abilities tint what stands around them.
vec3 effectLight(vec3 place, vec3 normal, vec3 base)
{
    vec3 sum = vec3(0.);
    for (int i = 0; i < 8; i += 2)
    {
        if (effectLights[i].w <= 0.) break;
        vec3 d = effectLights[i].xyz - place;
        float reach = 1. - ramp(.75, 1.55, length(d.xz) / effectLights[i].w);
        sum += effectLights[i + 1].rgb * reach * (.35 + .65 * clamp(dot(normal, normalize(d + vec3(0, .4, 0))) + .25, 0., 1.));
    }
    return sum * (base * .75 + .10);
}

// Leaves out a share of the pixels: a see-through surface that needs no sorting. The finely drawn picture has four for
// each one on the screen, so quarters come out even.
void sieve(float alpha)
{
    int order[4] = int[4](0, 2, 3, 1);
    int place = order[(int(gl_FragCoord.y) & 1) * 2 + (int(gl_FragCoord.x) & 1)];
    if (alpha < 1. && floor(alpha * 4. + .5) < float(place) + .5) discard;
}

uniform vec4 seeThrough;           // the player's place; w above 0 switches it on

// What stands between the viewer and someone thins out.
float inTheWay(vec3 place, vec4 someone)
{
    if (someone.w <= 0.) return 1.;
    vec3 middle = someone.xyz + vec3(0., .8, 0.), way = middle - cameraPosition, at = place - cameraPosition;
    float along = dot(at, way) / dot(way, way);
    if (along <= 0. || along > .97) return 1.;
    return mix(.25, 1., ramp(.7, 1.5, length(at - way * along)));
}
