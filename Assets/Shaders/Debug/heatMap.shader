// Shows sums from 0 to 1 as steps of hue. Where they are too small the picture stays as it is.
@shader Drovan/HeatMap
@property float _MinHue 0.35
@property float _MaxHue 1
@property float _Cutoff 0.15
@property integer _Steps 10

@pass HeatMap
@cull Off
@depth nowrite Always
@shared
#include "Pipeline/fullScreen.glsl"

@fragment
uniform sampler2D _SourceTex;
uniform float _MinHue;
uniform float _MaxHue;
uniform float _Cutoff;
uniform int _Steps;
layout(location = 0) out vec4 color;

void main()
{
    float sum = texelFetch(_SourceTex, ivec2(gl_FragCoord.xy), 0).r;
    if (sum < _Cutoff)
        discard;
    float steps = float(max(_Steps, 2));
    float heat = min(floor((sum - _Cutoff) / max(1.0 - _Cutoff, 1e-4) * steps) / (steps - 1.0), 1.0);
    float hue = mix(_MinHue, _MaxHue, heat);
    color = vec4(clamp(abs(fract(hue + vec3(0.0, 2.0, 1.0) / 3.0) * 6.0 - 3.0) - 1.0, 0.0, 1.0), 1.0);
}
