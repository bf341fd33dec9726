layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 colour;     // corner shade in alpha
layout(location = 3) in vec4 surface;    // glow, gloss, weight of bone A, sway
layout(location = 4) in vec4 joint;      // bone A, bone B, tint

uniform mat4 viewProjection;
#ifdef SKIN
uniform vec4 bones[96];                  // three rows each
#else
uniform vec4 places[192];                // three rows for each copy
#endif
uniform vec3 outline;                    // width in pixels, size of the picture
#ifdef SKIN
uniform vec3 tints[60];                  // five for each part of a body
#else
uniform vec3 tints[5];
#endif
uniform float time;

out vec3 vPlace;
out vec3 vNormal;
out vec4 vColour;
out vec4 vSurface;
out float vTinted;

void main()
{
    vec4 p = vec4(position, 1.);
#ifdef SKIN
    int a = int(joint.x) * 3, b = int(joint.y) * 3;
    vec4 r0 = mix(bones[b], bones[a], surface.z), r1 = mix(bones[b + 1], bones[a + 1], surface.z), r2 = mix(bones[b + 2], bones[a + 2], surface.z);
#else
    vec4 r0 = places[gl_InstanceID * 3], r1 = places[gl_InstanceID * 3 + 1], r2 = places[gl_InstanceID * 3 + 2];
#endif
    vPlace = vec3(dot(r0, p), dot(r1, p), dot(r2, p));
    vNormal = normalize(vec3(dot(r0.xyz, normal), dot(r1.xyz, normal), dot(r2.xyz, normal)));
    vPlace.xz += surface.w * vec2(.06, .04) * sin(time * 1.7 + vPlace.x * .9 + vPlace.z * .7) * (1. + .5 * sin(time * 4.3 + vPlace.z * 2.1));
    vColour = vec4(colour.rgb * tints[int(joint.z)], colour.a);
    vSurface = surface;
    vTinted = min(joint.z, 1.);
    gl_Position = viewProjection * vec4(vPlace, 1.);
#ifdef OUTLINE
    vec4 further = viewProjection * vec4(vPlace + vNormal * .01, 1.);
    vec2 d = (further.xy / further.w - gl_Position.xy / gl_Position.w) * outline.yz;
    float l = length(d);
    if (l > 1e-5) gl_Position.xy += d / l * outline.x * 2. / outline.yz * gl_Position.w;
    gl_Position.z += .06 / gl_Position.w;   // as far behind at any distance, or the ground swallows the lines of feet
#endif
}
