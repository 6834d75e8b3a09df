// For colours that reach a shader as plain numbers: in vertices, arrays or buffers. Like all colours they are given in sRGB.
uniform float eng_ProjectIsLinear;

vec3 toProjectColor(vec3 srgb)
{
    return eng_ProjectIsLinear > 0.5 ? mix(srgb / 12.92, pow((srgb + 0.055) / 1.055, vec3(2.4)), step(0.04045, srgb)) : srgb;
}
