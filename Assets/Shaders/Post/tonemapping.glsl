// Brings light of any brightness into 0 to 1, by the curve that a keyword chooses; without one it stays as it is.
#include "color.glsl"

// Like film: a toe, more contrast in the middle, and a long shoulder. Middle grey stays about where it is.
vec3 filmCurve(vec3 c) { return clamp(c * (1.5 * c + 0.03) / (c * (1.46 * c + 0.52) + 0.17), 0.0, 1.0); }

vec3 tonemap(vec3 c)
{
#if defined(_TONEMAP_OPTIMIZED_ACES)
    return filmCurve(c);
#elif defined(_TONEMAP_ACES)
    // In a wider gamut, where every colour has some of each channel: very bright light turns white.
    const float WIDENING = 0.2;
    vec3 wide = filmCurve(mix(c, vec3(luminance(c)), WIDENING));
    return clamp(mix(vec3(luminance(wide)), wide, 1.0 / (1.0 - 0.5 * WIDENING)), 0.0, 1.0);
#elif defined(_TONEMAP_NEUTRAL)
    // Unchanged up to the shoulder; beyond it all channels shrink alike, which keeps the hue, and slowly pale.
    const float SHOULDER = 0.6;
    float peak = max(largest(c), SHOULDER);
    float beyond = (peak - SHOULDER) / (1.0 - SHOULDER);
    float shown = SHOULDER + (1.0 - SHOULDER) * beyond / (1.0 + beyond);
    return mix(vec3(shown), c * (shown / peak), 1.0 / (1.0 + 0.1 * (peak - shown)));
#else
    return c;
#endif
}
