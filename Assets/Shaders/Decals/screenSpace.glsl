// Lights a decal as a surface of its own, to be blended over the picture.
#define IGNORES_OBJECT_LIGHTS 1
#include "Lit/dBuffer.glsl"
#include "Lit/lighting.glsl"
#include "Lit/environment.glsl"
#include "Lit/debugOutput.glsl"
#ifdef _DEFERRED_RENDERING
#include "Lit/gBuffer.glsl"
uniform sampler2D _GBuffer2;
#endif
layout(location = 0) out vec4 color;

void main()
{
    Ground ground = findGround();
#ifdef _DEFERRED_RENDERING
    // Smooth, and with the surface's own bumps. At an edge with samples it is a mixture, which may point anywhere.
    vec4 texel = texelFetch(_GBuffer2, ivec2(gl_FragCoord.xy), 0);
    vec3 stored = unpackNormal(texel);
    if (texel.a == 0.0 && dot(stored, ground.normal) > 0.5)
        ground.normal = stored;
#endif
    Decal decal = readDecal(ground);
    Surface s = emptySurface();
    s.baseColor = decal.color;
    s.normal = tilted(ground.normal, decal.tilt);
    s.metallic = _Metallic;
    s.smoothness = _Smoothness;

    LitPoint p = LitPoint(ground.world, directionToEye(ground.world), uvec4(0u, 0u, 0u, ~0u), true);
    Reflectance r = reflectanceOf(s);
    vec3 surroundings = environmentLight(s, r, ambientLight(s.normal), p.toEye);
    vec3 light = surroundings + directLight(p, s, r);
#ifdef FOG_LINEAR
    light = mix(eng_FogColor.rgb, light, shareThroughFog(-(eng_MatrixV * vec4(ground.world, 1.0)).z));
#endif
#ifdef DEBUG
    light = debugged(light, p, s, r, pictureAt(vec4(ground.world, 1.0)), surroundings);
#endif
    color = vec4(light, decal.cover);
}
