// What all shadow maps have in common.

// 1 in the light, 0 in shadow. Softness 0 compares once; each step more widens the filter by a texel, from 3 by 3 at 1.
float filteredShadow(sampler2DShadow map, vec3 place, vec2 texel, float softness)
{
    int side = int(softness) + 1;
    vec2 corner = place.xy - texel * (0.5 * softness);
    float lit = 0.0;
    for (int y = 0; y < side; y++)
        for (int x = 0; x < side; x++)
            lit += textureLod(map, vec3(corner + texel * vec2(x, y), place.z), 0.0);
    return lit / float(side * side);
}

// Shadows end softly at the shadow distance.
float fadedShadow(float lit, float strength, vec3 world, vec2 fadeScaleAndOffset)
{
    vec3 toCamera = world - _WorldSpaceCameraPos.xyz;
    float fade = clamp(dot(toCamera, toCamera) * fadeScaleAndOffset.x + fadeScaleAndOffset.y, 0.0, 1.0);
    return mix(1.0, lit, strength * (1.0 - fade));
}
