// Shadows of the main light: up to four cascades in one map.
#if (defined(_MAIN_LIGHT_SHADOWS) || defined(_MAIN_LIGHT_SHADOWS_CASCADE)) && !defined(_RECEIVE_SHADOWS_OFF)
#define RECEIVES_MAIN_SHADOWS 1

layout(std140) uniform MainLightShadows
{
    mat4 _MainLightWorldToShadow[5]; // the last one stands for no cascade
    vec4 _CascadeShadowSplitSpheres0;
    vec4 _CascadeShadowSplitSpheres1;
    vec4 _CascadeShadowSplitSpheres2;
    vec4 _CascadeShadowSplitSpheres3;
    vec4 _CascadeShadowSplitSphereRadii; // squared
    vec4 _MainLightShadowParams;         // strength, softness, and scale and offset of the fade with distance
    vec4 _MainLightShadowOffset0;        // half texels, two places each
    vec4 _MainLightShadowOffset1;
    vec4 _MainLightShadowmapSize;        // 1 / width, 1 / height, width, height
};
uniform sampler2DShadow _MainLightShadowmapTexture;

int shadowCascade(vec3 world)
{
#ifdef _MAIN_LIGHT_SHADOWS_CASCADE
    vec3 d0 = world - _CascadeShadowSplitSpheres0.xyz;
    vec3 d1 = world - _CascadeShadowSplitSpheres1.xyz;
    vec3 d2 = world - _CascadeShadowSplitSpheres2.xyz;
    vec3 d3 = world - _CascadeShadowSplitSpheres3.xyz;
    vec4 inside = vec4(lessThan(vec4(dot(d0, d0), dot(d1, d1), dot(d2, d2), dot(d3, d3)), _CascadeShadowSplitSphereRadii));
    inside.yzw = clamp(inside.yzw - inside.xyz, 0.0, 1.0); // the first one counts
    return 4 - int(dot(inside, vec4(4.0, 3.0, 2.0, 1.0)));
#else
    return 0;
#endif
}

// 1 in the light, 0 in full shadow.
float mainLightShadow(vec3 world)
{
    vec4 place = _MainLightWorldToShadow[shadowCascade(world)] * vec4(world, 1.0);
    if (place.z <= 0.0 || place.z >= 1.0)
        return 1.0;
#ifdef _SHADOWS_SOFT
    float lit = 0.25 * (texture(_MainLightShadowmapTexture, place.xyz + vec3(_MainLightShadowOffset0.xy, 0.0))
        + texture(_MainLightShadowmapTexture, place.xyz + vec3(_MainLightShadowOffset0.zw, 0.0))
        + texture(_MainLightShadowmapTexture, place.xyz + vec3(_MainLightShadowOffset1.xy, 0.0))
        + texture(_MainLightShadowmapTexture, place.xyz + vec3(_MainLightShadowOffset1.zw, 0.0)));
#else
    float lit = texture(_MainLightShadowmapTexture, place.xyz);
#endif
    vec3 toCamera = world - _WorldSpaceCameraPos.xyz;
    float fade = clamp(dot(toCamera, toCamera) * _MainLightShadowParams.z + _MainLightShadowParams.w, 0.0, 1.0);
    return mix(mix(1.0, lit, _MainLightShadowParams.x), 1.0, fade);
}
#else
float mainLightShadow(vec3 world) { return 1.0; }
#endif
