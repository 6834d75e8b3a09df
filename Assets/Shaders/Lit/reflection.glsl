// How a surface answers light: a rough part that spreads it and a shiny part that throws it back.
// ONLY_SPREADS_LIGHT: it has no shiny part.
#include "surface.glsl"

struct Reflectance
{
    vec3 diffuse;
    vec3 specular;
    float roughness; // squared smoothness turned round
    bool hasHighlights;
};

Reflectance reflectanceOf(Surface s)
{
#ifdef ONLY_SPREADS_LIGHT
    return Reflectance(s.baseColor, vec3(0.0), 1.0, false);
#else
#ifdef _SPECULARHIGHLIGHTS_OFF
    const bool hasHighlights = false;
#else
    const bool hasHighlights = true;
#endif
    const float dielectric = 0.04;
    float oneMinus = (1.0 - dielectric) * (1.0 - s.metallic);
    float perceptual = 1.0 - s.smoothness;
    return Reflectance(
        s.baseColor * oneMinus,
        mix(vec3(dielectric), s.baseColor, s.metallic),
        max(perceptual * perceptual, 0.0078125),
        hasHighlights);
#endif
}

// The shiny part, with the angles between surface, light and eye folded into one cheap term.
float highlight(vec3 normal, vec3 toLight, vec3 toEye, float roughness)
{
    vec3 middle = normalize(toLight + toEye);
    float nh = clamp(dot(normal, middle), 0.0, 1.0);
    float lh = clamp(dot(toLight, middle), 0.0, 1.0);
    float r2 = roughness * roughness;
    float d = nh * nh * (r2 - 1.0) + 1.00001;
    return min(r2 / (d * d * max(0.1, lh * lh) * (roughness * 4.0 + 2.0)), 100.0);
}

vec3 litBy(LightSample light, Surface s, Reflectance r, vec3 toEye)
{
    float angle = dot(s.normal, light.direction);
    vec3 arriving = light.color * clamp(angle, 0.0, 1.0);
    vec3 result = arriving * r.diffuse;
#ifndef ONLY_SPREADS_LIGHT
    if (r.hasHighlights)
        result += arriving * r.specular * highlight(s.normal, light.direction, toEye, r.roughness);
#endif
#ifdef USES_CLEAR_COAT
    float coat = s.clearCoat * 0.04 * highlight(s.normal, light.direction, toEye, max((1.0 - s.clearCoatSmoothness) * (1.0 - s.clearCoatSmoothness), 0.0078125));
    result = result * (1.0 - s.clearCoat * 0.04) + arriving * coat;
#endif
#ifdef USES_TRANSLUCENCY
    result += light.color * clamp(-angle, 0.0, 1.0) * s.translucency * r.diffuse;
#endif
    return result;
}
