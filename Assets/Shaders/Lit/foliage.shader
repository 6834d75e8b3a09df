// Leaves and grass: light from behind shines through, and both sides are drawn.
@shader Drovan/Foliage
@tag MaterialType Foliage
@queue 2450
@property texture _BaseMap white main optional
@property color _BaseColor 1 1 1 1 main instanced
@property float _Cutoff 0.5
@property float _Cull 0
@property float _SrcBlend 1
@property float _DstBlend 0
@property float _ZWrite 1
@property float _Translucency 0.5
@property float _Smoothness 0.2
@keywords _ALPHATEST_ON _SURFACE_TYPE_TRANSPARENT

@pass Forward Forward
@keywords _MAIN_LIGHT_SHADOWS _MAIN_LIGHT_SHADOWS_CASCADE _SHADOWS_SOFT _ADDITIONAL_LIGHTS _LIGHT_LAYERS _RECEIVE_SHADOWS_OFF FOG_LINEAR AMBIENT_FLAT
@blend [_SrcBlend] [_DstBlend]
@depth [_ZWrite] LessEqual
@cull [_Cull]
@shared
#define USES_TRANSLUCENCY 1
#include "forward.glsl"

@fragment
#ifdef HAS_BaseMap
uniform sampler2D _BaseMap;
#endif
uniform float _Cutoff;
uniform float _Translucency;
uniform float _Smoothness;

Surface readSurface()
{
    Surface s = emptySurface();
    vec4 base = _BaseColor;
#ifdef HAS_BaseMap
    base *= texture(_BaseMap, uv);
#endif
    s.baseColor = base.rgb;
    s.alpha = base.a;
    s.normal = normalFromMap(vec3(0.0, 0.0, 1.0));
    s.smoothness = _Smoothness;
    s.translucency = _Translucency;
    return s;
}
#include "forwardLighting.glsl"

@pass DepthOnly DepthOnly
@cull [_Cull]
@shared
#include "depthOnly.glsl"

@pass ShadowCaster ShadowCaster
@keywords _CASTING_PUNCTUAL_LIGHT_SHADOW
@cull [_Cull]
@shared
#include "shadowCaster.glsl"
