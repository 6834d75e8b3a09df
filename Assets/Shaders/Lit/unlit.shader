// Colours as they are, whatever light there is. Those of the vertices count too; like all colours they are given in sRGB.
@shader Drovan/Unlit
@tag MaterialType Unlit
@queue 2000
@property texture _BaseMap white main optional
@property color _BaseColor 1 1 1 1 main instanced
@property float _Cutoff 0.5
@property float _Cull 2
@property float _SrcBlend 1
@property float _DstBlend 0
@property float _ZWrite 1
@keywords _ALPHATEST_ON _SURFACE_TYPE_TRANSPARENT

@pass Unlit Forward
@keywords FOG_LINEAR
@blend [_SrcBlend] [_DstBlend]
@depth [_ZWrite] LessEqual
@cull [_Cull]
@shared
#include "unlit.glsl"

@pass GBuffer GBuffer
@keywords _RENDER_PASS_ENABLED FOG_LINEAR
@cull [_Cull]
@shared
#define PASS_GBUFFER 1
#include "unlit.glsl"

@pass DepthOnly DepthOnly
@cull [_Cull]
@shared
#include "depthOnly.glsl"

@pass ShadowCaster ShadowCaster
@keywords _CASTING_PUNCTUAL_LIGHT_SHADOW _CUT_OUT_SHADOW
@cull [_Cull]
@shared
#include "shadowCaster.glsl"

@pass MotionVectors MotionVectors
@keywords _USE_SGSR2
@cull [_Cull]
@depth nowrite LessEqual
@bias 0 -2
@shared
#include "motionVectors.glsl"
