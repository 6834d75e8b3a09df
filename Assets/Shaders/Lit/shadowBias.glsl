// Where a vertex lands in a shadow map: moved away from the light, so that surfaces do not shade themselves.
uniform vec4 _ShadowBias; // along the light, along the normal
uniform vec4 _LightDirection;
uniform vec4 _LightPosition;

vec4 shadowClipPosition(vec3 world, vec3 worldNormal)
{
#ifdef _CASTING_PUNCTUAL_LIGHT_SHADOW
    vec3 toLight = normalize(_LightPosition.xyz - world);
#else
    vec3 toLight = _LightDirection.xyz;
#endif
    float slope = 1.0 - clamp(dot(toLight, worldNormal), 0.0, 1.0);
    return eng_MatrixVP * vec4(world + toLight * _ShadowBias.x + worldNormal * (slope * _ShadowBias.y), 1.0);
}
