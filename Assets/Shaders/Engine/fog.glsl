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
// How much of a surface's light gets to the eye.
float shareThroughFog(float viewDepth)
{
#ifdef FOG_LINEAR
    return clamp(eng_FogParams.y - viewDepth * eng_FogParams.x, 0.0, 1.0);
#else
    return 1.0;
#endif
}

vec3 withFog(vec3 light)
{
#ifdef FOG_LINEAR
    return mix(eng_FogColor.rgb, light, shareThroughFog(fogDistance));
#else
    return light;
#endif
}
#endif
