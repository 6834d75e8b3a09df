// Bloom from a chain that is blurred on the way down and on the way up.
@shader Drovan/DualBloom

@common
#include "bloom.glsl"

#ifdef FRAGMENT_STAGE
vec3 meanOfCorners(float apart)
{
    return 0.25 * (beside(-apart, -apart) + beside(apart, -apart) + beside(-apart, apart) + beside(apart, apart));
}
#endif

@pass Prefilter
@cull Off
@depth nowrite Always
@fragment
uniform vec4 _Filter; // threshold, knee less threshold, twice the knee, a quarter by the knee
uniform float _ClampMax;
void main() { color = store(brightPart(_ClampMax, _Filter.x, 0.5 * _Filter.z)); }

@pass DownSample
@cull Off
@depth nowrite Always
@fragment
uniform float _DownsampleDistance; // in half pixels of the level that is read
void main() { color = store(mix(beside(0, 0), meanOfCorners(0.5 * _DownsampleDistance), 0.6)); }

@pass UpSample
@keywords _PERFORMANCE
@cull Off
@depth nowrite Always
@fragment
uniform float _UpsampleDistance;
void main()
{
    // A cross on the way up after a square on the way down: together they are nearly round.
    float d = 0.8 * _UpsampleDistance;
    vec3 light = 0.25 * (beside(-d, 0) + beside(d, 0) + beside(0, -d) + beside(0, d));
#ifndef _PERFORMANCE
    light = mix(light, meanOfCorners(0.5 * _UpsampleDistance), 0.5);
#endif
    color = store(light);
}

@pass Blend
@cull Off
@depth nowrite Always
@fragment
uniform sampler2D _BlendTarget;
uniform float _DualBloom_Intensity;
void main()
{
    color = readUsed(_BlendTarget, _SourceTex_dynamicScale, uv);
    color.rgb = toProject(fromProject(color.rgb) + beside(0, 0) * _DualBloom_Intensity);
}
