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
@include Lit/lighting.keywords
@blend [_SrcBlend] [_DstBlend]
@depth [_ZWrite] LessEqual
@cull [_Cull]
@shared
#define USES_TRANSLUCENCY 1
#include "forward.glsl"

@fragment
#include "foliageSurface.glsl"
#include "forwardLighting.glsl"

@pass GBuffer GBuffer
@include Lit/gBuffer.keywords
@cull [_Cull]
@shared
#define USES_TRANSLUCENCY 1
#include "forward.glsl"

@fragment
#include "foliageSurface.glsl"
#include "gBufferOutput.glsl"

@pass DepthOnly DepthOnly
@cull [_Cull]
@shared
#include "depthOnly.glsl"

@pass ShadowCaster ShadowCaster
@keywords _CASTING_PUNCTUAL_LIGHT_SHADOW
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
