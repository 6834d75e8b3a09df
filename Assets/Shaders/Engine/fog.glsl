// Fog that grows evenly with the distance along the view. Include it for both stages; the pass declares FOG_LINEAR.
#ifdef FOG_LINEAR
VARYING float fogDistance;
uniform vec4 eng_FogColor;
uniform vec4 eng_FogParams; // share of the object's own colour = y - distance * x
#endif

#ifdef VERTEX_STAGE
void measureFog(vec3 world)
{
#ifdef FOG_LINEAR
    fogDistance = -(eng_MatrixV * vec4(world, 1.0)).z;
#endif
}
#else
vec3 withFog(vec3 light)
{
#ifdef FOG_LINEAR
    return mix(eng_FogColor.rgb, light, clamp(eng_FogParams.y - fogDistance * eng_FogParams.x, 0.0, 1.0));
#else
    return light;
#endif
}
#endif
