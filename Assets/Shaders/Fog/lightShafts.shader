// Streaks that run from the light across the picture.
@shader Drovan/LightShafts

@common
#include "Pipeline/fullScreen.glsl"

#ifdef FRAGMENT_STAGE
#include "Engine/camera.glsl"
#include "Post/color.glsl"
#include "Pipeline/sceneDepth.glsl"
uniform sampler2D _SourceTexture;
uniform vec4 _LightShaftParameters;   // 1 / depth range, which may be infinite; scale of the bloom; 1; darkness
uniform vec4 _RadialBlurParameters;   // samples, the first pass's share of the way, the pass's number, the brightest light
uniform vec4 _TextureSpaceBlurOrigin;
layout(location = 0) out vec4 color;

// 0 for what hides the light, 1 for the sky and for what is too far away to count.
float openness()
{
    float depth = sceneDepth(uv);
    return depth >= 1.0 ? 1.0 : clamp(linearEyeDepth(depth) * min(_LightShaftParameters.x, 1e6), 0.0, 1.0);
}

// 1 at the light, 0 from some heights of the picture away. So the streaks have faded before the light passes behind the camera.
float nearness(float reach)
{
    vec2 away = (uv - _TextureSpaceBlurOrigin.xy) * vec2(_ScreenParams.x / _ScreenParams.y, 1.0);
    return 1.0 - smoothstep(0.0, reach, length(away));
}
#endif

@pass LightShaftOcclusion
@cull Off
@depth nowrite Always
@fragment
void main() { color = vec4(openness()); }

@pass "Radial Blur"
@cull Off
@depth nowrite Always
@fragment
void main()
{
    // Each pass reaches so much farther that the one before has filled the gaps between its samples.
    int samples = int(_RadialBlurParameters.x);
    float share = min(_RadialBlurParameters.y * pow(max(0.4 * float(samples), 1.0), _RadialBlurParameters.z), 1.0);
    vec2 stride = (_TextureSpaceBlurOrigin.xy - uv) * (share / float(samples));
    color = vec4(0.0);
    for (int i = 0; i < samples; i++)
        color += textureLod(_SourceTexture, clamp(uv + stride * float(i), 0.0, 1.0), 0.0) * float(samples - i);
    color /= 0.5 * float(samples * (samples + 1));
}

@pass "Final Occlusion"
@cull Off
@depth nowrite Always
@fragment
void main()
{
    float open = texelFetch(_SourceTexture, ivec2(gl_FragCoord.xy), 0).r;
    color = vec4(1.0 - (1.0 - open * open) * _LightShaftParameters.w * nearness(2.5));
}

@pass LightShaftBloom
@cull Off
@depth nowrite Always
@fragment
uniform vec4 _BloomTintAndThreshold;

void main()
{
    vec3 light = fromProject(readUsed(_SourceTexture, _currentDrsScale, uv).rgb);
    light = mix(vec3(0.0), min(light, 65000.0), greaterThan(light, vec3(0.0)));
    float brightness = luminance(light);
    light *= max(min(brightness, _RadialBlurParameters.w) - _BloomTintAndThreshold.w, 0.0) / max(brightness, 0.0001);
    vec3 tint = _BloomTintAndThreshold.rgb * _BloomTintAndThreshold.rgb;
    color = vec4(light * tint * (_LightShaftParameters.y * openness() * nearness(0.8)), 1.0);
}

@pass "Final Blend"
@cull Off
@depth nowrite Always
@blend One One Zero One
@fragment
void main() { color = textureLod(_SourceTexture, uv, 0.0); }
