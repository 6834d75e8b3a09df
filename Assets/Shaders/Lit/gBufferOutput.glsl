// Writes the surface that readSurface() gives into the G-buffer. What needs no light goes into the picture at once.
#include "dBuffer.glsl"
#include "gBuffer.glsl"
#include "reflection.glsl"
#include "environment.glsl"

layout(location = 0) out vec4 albedoTarget;
layout(location = 1) out vec4 specularTarget;
layout(location = 2) out vec4 normalTarget;
layout(location = 3) out vec4 layerTarget;
layout(location = 4) out vec4 color;
#ifdef _RENDER_PASS_ENABLED
layout(location = 5) out float depthCopy;
#endif

void main()
{
    Surface s = withDecals(readSurface());
#ifdef _ALPHATEST_ON
    if (s.alpha < _Cutoff)
        discard;
#endif
    Reflectance r = reflectanceOf(s);
    uint flags = r.hasHighlights ? HasHighlights : 0u;
#ifndef _RECEIVE_SHADOWS_OFF
    flags |= ReceivesShadows;
#endif
    packSurface(s, flags, albedoTarget, specularTarget, normalTarget);
    layerTarget = unpackUnorm4x8(OBJECT_DATA.w);
    color = vec4(withFog(environmentLight(s, r, vertexAmbient, directionToEye(worldPosition)) + s.emission), 1.0);
#ifdef _RENDER_PASS_ENABLED
    depthCopy = gl_FragCoord.z;
#endif
}
