#include "basics"

// What every shader of the scene shares: the view, the sun and its shadows, coloured lights of effects.
uniform vec3 cameraPosition;
uniform vec3 sunDirection;         // towards the sun
uniform mat4 sunMatrix;
uniform sampler2DShadow sunDepth;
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

// How much sun reaches a place: the part of a square of three by three texels around it. Each look at the map is smoothed
// between four texels by the card; where it falls weighs them.
float sunlight(vec3 place, float facing)
{
    if (place.y < -1.5) return 1.;       // nothing lies in the shadow of a floating island
    vec3 s = (sunMatrix * vec4(place, 1.)).xyz * .5 + .5;
    if (any(lessThan(s, vec3(0.))) || any(greaterThan(s, vec3(1.)))) return 1.;
    float depth = s.z - .0006 - .0016 * (1. - clamp(facing, 0., 1.)), texel = 1. / float(textureSize(sunDepth, 0).x);
    vec2 at = s.xy / texel - .5, f = fract(at), near = 2. - f, far = 1. + f;
    vec2 a = (floor(at) - .5 + 1. / near) * texel, b = (floor(at) + 1.5 + f / far) * texel;
    float sum = near.x * near.y * textureLod(sunDepth, vec3(a, depth), 0.) + far.x * near.y * textureLod(sunDepth, vec3(b.x, a.y, depth), 0.)
        + near.x * far.y * textureLod(sunDepth, vec3(a.x, b.y, depth), 0.) + far.x * far.y * textureLod(sunDepth, vec3(b, depth), 0.);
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
