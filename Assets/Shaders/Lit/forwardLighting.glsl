// Lights the surface that readSurface() gives.
#include "dBuffer.glsl"
#include "lighting.glsl"
#include "environment.glsl"
#include "debugOutput.glsl"

layout(location = 0) out vec4 color;

void main()
{
    Surface s = steadied(withDecals(readSurface()));
#ifdef _ALPHATEST_ON
    if (s.alpha < _Cutoff)
        discard;
#endif
    LitPoint p = LitPoint(worldPosition, directionToEye(worldPosition), OBJECT_DATA, true);
    Reflectance r = reflectanceOf(s);
    vec3 surroundings = environmentLight(s, r, vertexAmbient, p.toEye);
    vec3 result = withFog(surroundings + s.emission + directLight(p, s, r));
#ifdef DEBUG
    result = debugged(result, p, s, r, uv, surroundings);
#endif
#ifdef _SURFACE_TYPE_TRANSPARENT
    color = vec4(result, s.alpha);
#else
    color = vec4(result, 1.0);
#endif
}
