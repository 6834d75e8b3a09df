// Writes the surface that readSurface() gives into the G-buffer. What needs no light goes into the picture at once.
#include "dBuffer.glsl"
#include "gBufferTargets.glsl"
#include "reflection.glsl"
#include "environment.glsl"
#include "debugOutput.glsl"

void main()
{
    Surface s = steadied(withDecals(readSurface()));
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
    vec3 surroundings = environmentLight(s, r, vertexAmbient, directionToEye(worldPosition));
    color = vec4(withFog(surroundings + s.emission), 1.0);
#ifdef DEBUG
    if (debugsSurface())
        color.rgb = debugColor(surfaceValue(s, worldPosition, uv, surroundings));
    else if (debugsLight())
        color.rgb = vec3(0.0); // the lighting pass adds it
#endif
#ifdef _RENDER_PASS_ENABLED
    depthCopy = gl_FragCoord.z;
#endif
}
