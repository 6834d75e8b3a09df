// The lights of the scene, as the render pipeline sets them.
layout(std140) uniform MainLight
{
    vec4 _MainLightPosition; // towards the light, w 0
    vec4 _MainLightColor;
    int _MainLightLayerMask;
    vec4 eng_AmbientProbe[9]; // light from all directions: weights of 1, y, z, x, xy, yz, 3zz - 1, xz, xx - yy
};

struct LightSample
{
    vec3 direction; // towards the light
    vec3 color;     // what arrives, before the surface's angle counts
};

// AMBIENT_FLAT: it is the same from all sides.
vec3 ambientLight(vec3 n)
{
#ifdef AMBIENT_FLAT
    return eng_AmbientProbe[0].rgb;
#else
    vec3 sum = eng_AmbientProbe[0].rgb + eng_AmbientProbe[1].rgb * n.y + eng_AmbientProbe[2].rgb * n.z + eng_AmbientProbe[3].rgb * n.x;
    sum += eng_AmbientProbe[4].rgb * (n.x * n.y) + eng_AmbientProbe[5].rgb * (n.y * n.z) + eng_AmbientProbe[6].rgb * (3.0 * n.z * n.z - 1.0);
    sum += eng_AmbientProbe[7].rgb * (n.x * n.z) + eng_AmbientProbe[8].rgb * (n.x * n.x - n.y * n.y);
    return max(sum, vec3(0.0));
#endif
}

#ifdef _ADDITIONAL_LIGHTS
layout(std140) uniform AdditionalLights
{
    vec4 _AdditionalLightsCount; // x: how many lights an object may have
    vec4 _AdditionalLightsPosition[256]; // w 0 for a direction, 1 for a place
    vec4 _AdditionalLightsColor[256];
    vec4 _AdditionalLightsAttenuation[256]; // 1 / range^2, the fade at its end, and scale and offset of a spot light's cone
    vec4 _AdditionalLightsSpotDir[256];
    float _AdditionalLightsLayerMasks[256]; // whole numbers, bit for bit
};

// The number of the i-th light that reaches an object.
uint objectLight(uvec4 data, uint i)
{
    return (i < 4u ? data.x >> (i * 8u) : data.y >> ((i - 4u) * 8u)) & 255u;
}

LightSample additionalLight(uint index, vec3 world)
{
    vec4 position = _AdditionalLightsPosition[index];
    vec4 attenuation = _AdditionalLightsAttenuation[index];
    vec3 toLight = position.xyz - world * position.w;
    float squared = max(dot(toLight, toLight), 0.0001);
    vec3 direction = toLight * inversesqrt(squared);

    // By the square of the distance, down to nothing at the end of the range.
    float fade = clamp(1.0 - squared * attenuation.x, 0.0, 1.0) * attenuation.y;
    float distanceFactor = position.w > 0.0 ? min(fade, 1.0) / squared : 1.0;
    float cone = clamp(dot(_AdditionalLightsSpotDir[index].xyz, direction) * attenuation.z + attenuation.w, 0.0, 1.0);
    return LightSample(direction, _AdditionalLightsColor[index].rgb * (distanceFactor * cone * cone));
}
#endif
