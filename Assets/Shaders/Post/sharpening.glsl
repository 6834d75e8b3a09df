// Sharpens a pixel against its four neighbours, but never beyond the darkest or brightest of them: edges get no halo.
#include "color.glsl"

vec4 sharpened(sampler2D picture, ivec2 pixel, ivec2 last, float strength)
{
    vec4 middle = texelFetch(picture, pixel, 0);
    vec3 own = squeeze(middle.rgb);
    vec3 sum = vec3(0.0), least = own, most = own;
    for (int i = 0; i < 4; i++)
    {
        ivec2 offset = ivec2(i == 0, i == 1) - ivec2(i == 2, i == 3);
        vec3 c = squeeze(texelFetch(picture, clamp(pixel + offset, ivec2(0), last), 0).rgb);
        sum += c;
        least = min(least, c);
        most = max(most, c);
    }
    return vec4(unsqueeze(clamp(own + (own - 0.25 * sum) * strength, least, most)), middle.a);
}
