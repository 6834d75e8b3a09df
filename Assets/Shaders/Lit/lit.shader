// Physically based surfaces: metals, plastics, cloth.
@shader Drovan/Lit
@tag MaterialType Lit
@queue 2000
@property texture _BaseMap white main optional
@property color _BaseColor 1 1 1 1 main instanced
@property float _Cutoff 0.5
@property float _Cull 2
@property float _SrcBlend 1
@property float _DstBlend 0
@property float _ZWrite 1
@property float _Metallic 0
@property float _Smoothness 0.5
@property texture _MetallicGlossMap white
@property float _LeastSmoothness 0
@property texture _BumpMap normal
@property float _BumpScale 1
@property texture _OcclusionMap white
@property float _OcclusionStrength 1
@property color _EmissionColor 0 0 0 1
@property texture _EmissionMap white
@keywords _ALPHATEST_ON _SURFACE_TYPE_TRANSPARENT

@pass Forward Forward
@keywords _NORMALMAP _METALLICSPECGLOSSMAP _OCCLUSIONMAP _EMISSION _SPECULARHIGHLIGHTS_OFF _ENVIRONMENTREFLECTIONS_OFF _VERTEX_COLORS
@include Lit/lighting.keywords
@blend [_SrcBlend] [_DstBlend]
@depth [_ZWrite] LessEqual
@cull [_Cull]
@shared
#include "forward.glsl"

@fragment
#include "litSurface.glsl"
#include "forwardLighting.glsl"

@pass GBuffer GBuffer
@keywords _NORMALMAP _METALLICSPECGLOSSMAP _OCCLUSIONMAP _EMISSION _SPECULARHIGHLIGHTS_OFF _ENVIRONMENTREFLECTIONS_OFF _VERTEX_COLORS
@include Lit/gBuffer.keywords
@cull [_Cull]
@shared
#include "forward.glsl"

@fragment
#include "litSurface.glsl"
#include "gBufferOutput.glsl"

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
