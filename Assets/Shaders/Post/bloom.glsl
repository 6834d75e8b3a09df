// What both kinds of bloom share.
#include "Pipeline/fullScreen.glsl"

#ifdef FRAGMENT_STAGE
#include "color.glsl"
uniform sampler2D _SourceTex;
uniform float _SourceTex_dynamicScale;
layout(location = 0) out vec4 color;

#ifdef _USE_RGBM
vec4 store(vec3 light) { return toRgbm(light); }
vec3 load(vec4 stored) { return fromRgbm(stored); }
#else
vec4 store(vec3 light) { return vec4(light, 1.0); }
vec3 load(vec4 stored) { return stored.rgb; }
#endif

// The level that is read, some of its pixels away.
vec3 beside(float x, float y)
{
    vec2 size = usedSize(vec2(textureSize(_SourceTex, 0)), _SourceTex_dynamicScale);
    return load(readUsed(_SourceTex, _SourceTex_dynamicScale, uv + vec2(x, y) / size));
}

// What the picture has above a threshold, which is rounded off over the width of the knee.
vec3 brightPart(float most, float threshold, float knee)
{
    vec3 light = fromProject(readUsed(_SourceTex, _SourceTex_dynamicScale, uv).rgb);
    light = mix(vec3(0.0), min(light, most), greaterThan(light, vec3(0.0))); // one pixel that is no number would spread
    float brightness = largest(light);
    float soft = clamp(brightness - threshold + knee, 0.0, 2.0 * knee);
    return light * (max(brightness - threshold, soft * soft / (4.0 * knee + 0.00004)) / max(brightness, 0.0001));
}
#endif
