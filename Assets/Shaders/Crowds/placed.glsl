// The passes of surfaces whose instances the shader places itself. They only spread light, which is worked out at the vertices.
// A pass defines PASS_FORWARD, PASS_SHADOW, PASS_DEPTH or PASS_MASK; the shader defines placeVertex().
#include "Engine/colors.glsl"
#include "Engine/object.glsl"
#include "Lit/lights.glsl"

struct PlacedVertex
{
    vec3 world;
    vec3 normal;  // of unit length
    vec4 cloth;   // a colour, and how far it takes the place of the material's
    vec3 ambient;
};

#ifdef PASS_FORWARD
#include "Engine/fog.glsl"
VARYING vec3 worldPosition;
VARYING vec3 mainLight;
VARYING vec3 surroundings;
VARYING vec4 cloth;
VARYING vec2 uv;
#ifdef DEBUG
VARYING vec3 worldNormal;
#endif
#endif

#ifdef VERTEX_STAGE
#include "probes.glsl"
#include "Lit/shadowBias.glsl"
invariant gl_Position; // one pass is tested against the depths of another
uniform vec4 _BaseMap_ST;
PlacedVertex placeVertex();

void main()
{
    PlacedVertex vertex = placeVertex();
#ifdef PASS_SHADOW
    gl_Position = shadowClipPosition(vertex.world, vertex.normal);
#else
    gl_Position = eng_MatrixVP * vec4(vertex.world, 1.0);
#endif
#ifdef PASS_FORWARD
    worldPosition = vertex.world;
    mainLight = _MainLightColor.rgb * max(dot(vertex.normal, _MainLightPosition.xyz), 0.0);
    surroundings = vertex.ambient;
    cloth = vertex.cloth;
    uv = texCoord0.xy * _BaseMap_ST.xy + _BaseMap_ST.zw;
    measureFog(vertex.world);
#ifdef DEBUG
    worldNormal = vertex.normal;
#endif
#endif
}
#elif defined(PASS_FORWARD)
#include "Lit/dBuffer.glsl"
#include "Lit/lighting.glsl"
#include "Lit/debugOutput.glsl"
uniform sampler2D _BaseMap;
uniform vec4 _BaseColor;
layout(location = 0) out vec4 color;

void main()
{
    vec3 albedo = mix(texture(_BaseMap, uv).rgb, cloth.rgb, cloth.a) * _BaseColor.rgb;
    LitPoint p = LitPoint(worldPosition, vec3(0.0), uvec4(0u), true);
    color = vec4(withFog(withDecals(albedo) * (surroundings + mainLight * mainLightReach(p))), 1.0);
#ifdef DEBUG
    Surface s = emptySurface();
    s.baseColor = albedo;
    s.normal = normalize(worldNormal);
    color.rgb = debugged(color.rgb, p, s, Reflectance(albedo, vec3(0.0), 1.0, false), uv, surroundings * albedo);
#endif
}
#elif defined(PASS_DEPTH)
layout(location = 0) out float depth;
void main() { depth = gl_FragCoord.z; }
#elif defined(PASS_MASK)
layout(location = 0) out vec4 color;
void main() { color = vec4(1.0); }
#else
void main() {}
#endif
