// The lights of the scene, as the render pipeline sets them.
#if defined(_ADDITIONAL_LIGHTS) || defined(_CLUSTERED_RENDERING)
#define HAS_LAMPS 1
#endif
#if (defined(_MAIN_LIGHT_SHADOWS) || defined(_MAIN_LIGHT_SHADOWS_CASCADE)) && !defined(_RECEIVE_SHADOWS_OFF)
#define RECEIVES_MAIN_SHADOWS 1
#endif
#if defined(_INSET_SHADOW_MAP) && !defined(_RECEIVE_SHADOWS_OFF)
#define RECEIVES_INSET_SHADOWS 1
#endif

// Passes of objects hand eng_ObjectData on to their fragments, as objectData, when lighting needs it.
#if (defined(_ADDITIONAL_LIGHTS) && !defined(_CLUSTERED_RENDERING)) || defined(_LIGHT_LAYERS)
#define NEEDS_OBJECT_DATA 1
#define OBJECT_DATA objectData
#else
#define OBJECT_DATA uvec4(0u)
#endif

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

// The highest layer stands in for the first on objects that have a shadow map of their own.
bool sharesLayer(uint lightLayers, uint objectLayers)
{
#ifdef _LIGHT_LAYERS
    return (lightLayers & (objectLayers | objectLayers >> 31)) != 0u;
#else
    return true;
#endif
}

#ifdef HAS_LAMPS
layout(std140) uniform AdditionalLights
{
    vec4 _AdditionalLightsCount;   // x: without clusters no pixel asks more lights than this
    int _AdditionalLightsInUse;    // so many slots are filled
    int _AdditionalLightsByObject; // 1: objects bring lists of slots
    vec4 _AdditionalLightsPosition[256]; // w 0 for a direction, 1 for a place
    vec4 _AdditionalLightsColor[256];
    vec4 _AdditionalLightsAttenuation[256]; // 1 / range^2, the fade at its end, and scale and offset of a spot light's cone
    vec4 _AdditionalLightsSpotDir[256];
    float _AdditionalLightsLayerMasks[256]; // whole numbers, bit for bit
};

bool usesObjectLights()
{
#ifdef IGNORES_OBJECT_LIGHTS
    return false;
#else
    return _AdditionalLightsByObject != 0;
#endif
}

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
