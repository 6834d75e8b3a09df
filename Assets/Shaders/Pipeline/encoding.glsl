// For targets that hold sRGB without knowing it, such as the picture under a user interface that is blended in gamma space.
vec3 fromSrgb(vec3 encoded)
{
    encoded = max(encoded, 0.0);
    return mix(encoded / 12.92, pow((encoded + 0.055) / 1.055, vec3(2.4)), step(0.04045, encoded));
}

vec3 toSrgb(vec3 linear)
{
    linear = clamp(linear, 0.0, 1.0);
    return mix(linear * 12.92, 1.055 * pow(linear, vec3(1.0 / 2.4)) - 0.055, step(0.0031308, linear));
}

vec4 forTarget(vec4 color)
{
#if defined(_LINEAR_TO_SRGB_CONVERSION) || defined(UI_LINEAR_TO_SRGB)
    color.rgb = toSrgb(color.rgb);
#endif
    return color;
}
