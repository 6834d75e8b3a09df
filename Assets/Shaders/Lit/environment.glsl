// What shiny surfaces mirror of their surroundings.
uniform samplerCube _GlossyEnvironmentCubeMap;
uniform vec4 _GlossyEnvironmentColor;

vec3 mirroredLight(vec3 direction, float perceptualRoughness)
{
#if defined(_ENVIRONMENTREFLECTIONS_OFF) || defined(SHADERQUALITY_LOW) || defined(SHADERQUALITY_MEDIUM)
    return _GlossyEnvironmentColor.rgb;
#else
    float level = perceptualRoughness * (1.7 - 0.7 * perceptualRoughness) * 6.0;
    return textureLod(_GlossyEnvironmentCubeMap, direction, level).rgb;
#endif
}

// How much of the light from all around a shiny surface throws back at one angle: a curve fitted to the integral of the
// reflection over all directions.
vec3 mirroredShare(vec3 specular, float perceptualRoughness, float towardsEye)
{
    vec4 r = perceptualRoughness * vec4(-1.0, -0.0275, -0.572, 0.022) + vec4(1.0, 0.0425, 1.04, -0.04);
    float edge = min(r.x * r.x, exp2(-9.28 * towardsEye)) * r.x + r.y;
    vec2 scaleBias = vec2(-1.04, 1.04) * edge + r.zw;
    return specular * scaleBias.x + scaleBias.y;
}

vec3 environmentLight(Surface s, Reflectance r, vec3 ambient, vec3 toEye)
{
#ifdef ONLY_SPREADS_LIGHT
    return ambient * r.diffuse;
#else
    float perceptual = 1.0 - s.smoothness;
    vec3 share = mirroredShare(r.specular, perceptual, clamp(dot(s.normal, toEye), 0.0, 1.0));
    return (ambient * r.diffuse + mirroredLight(reflect(-toEye, s.normal), perceptual) * share) * s.occlusion;
#endif
}
