// Lights the surface that readSurface() gives.
#include "reflection.glsl"
#include "environment.glsl"

layout(location = 0) out vec4 color;

bool isLitBy(uint lightLayers)
{
#ifdef _LIGHT_LAYERS
    return (lightLayers & objectData.w) != 0u;
#else
    return true;
#endif
}

void main()
{
    Surface s = readSurface();
#ifdef _ALPHATEST_ON
    if (s.alpha < _Cutoff)
        discard;
#endif
    vec3 toEye = directionToEye(worldPosition);
    Reflectance r = reflectanceOf(s);
    vec3 result = environmentLight(s, r, vertexAmbient, toEye) + s.emission;
    if (isLitBy(uint(_MainLightLayerMask)))
        result += litBy(LightSample(_MainLightPosition.xyz, _MainLightColor.rgb * mainLightShadow(worldPosition)), s, r, toEye);
#ifdef _ADDITIONAL_LIGHTS
    uint count = min(objectData.z, uint(_AdditionalLightsCount.x));
    for (uint i = 0u; i < count; i++)
    {
        uint index = objectLight(objectData, i);
        if (isLitBy(floatBitsToUint(_AdditionalLightsLayerMasks[index])))
            result += litBy(additionalLight(index, worldPosition), s, r, toEye);
    }
#endif
    result = withFog(result);
#ifdef _SURFACE_TYPE_TRANSPARENT
    color = vec4(result, s.alpha);
#else
    color = vec4(result, 1.0);
#endif
}
