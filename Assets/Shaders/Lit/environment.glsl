// What shiny surfaces mirror of their surroundings.
uniform samplerCube _GlossyEnvironmentCubeMap;
uniform vec4 _GlossyEnvironmentColor;

vec3 mirroredLight(vec3 direction, float perceptualRoughness)
{
#ifdef _ENVIRONMENTREFLECTIONS_OFF
    return _GlossyEnvironmentColor.rgb;
#else
    float level = perceptualRoughness * (1.7 - 0.7 * perceptualRoughness) * 6.0;
    return textureLod(_GlossyEnvironmentCubeMap, direction, level).rgb;
#endif
}

vec3 environmentLight(Surface s, Reflectance r, vec3 ambient, vec3 toEye)
{
    vec3 result = ambient * r.diffuse;
    float edge = 1.0 - clamp(dot(s.normal, toEye), 0.0, 1.0);
    vec3 mirrored = mirroredLight(reflect(-toEye, s.normal), 1.0 - s.smoothness);
    result += mirrored * mix(r.specular, vec3(r.grazing), edge * edge * edge * edge) / (r.roughness * r.roughness + 1.0);
    return result * s.occlusion;
}
