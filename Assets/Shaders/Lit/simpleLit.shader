// Cheap surfaces that only spread light, for things that are many or small. The main light is worked out at the vertices.
@shader Drovan/SimpleLit
@tag MaterialType SimpleLit
@queue 2000
@property texture _BaseMap white main optional
@property color _BaseColor 1 1 1 1 main instanced
@property float _Cutoff 0.5
@property float _Cull 2
@property float _SrcBlend 1
@property float _DstBlend 0
@property float _ZWrite 1
@property color _EmissionColor 0 0 0 1
@property texture _EmissionMap white
@keywords _ALPHATEST_ON _SURFACE_TYPE_TRANSPARENT

@pass Forward Forward
@keywords _EMISSION
@include Lit/lighting.keywords
@blend [_SrcBlend] [_DstBlend]
@depth [_ZWrite] LessEqual
@cull [_Cull]
@shared
#define ONLY_SPREADS_LIGHT 1
#include "simpleForward.glsl"

@pass GBuffer GBuffer
@keywords _EMISSION
@include Lit/gBuffer.keywords
@cull [_Cull]
@shared
#define ONLY_SPREADS_LIGHT 1
#include "forward.glsl"

@fragment
#include "simpleSurface.glsl"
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
