// A picture that a DecalProjector throws on the surfaces in its box. Materials of a higher draw order lie on top.
@shader Drovan/Decal
@property texture _BaseMap white main optional
@property color _BaseColor 1 1 1 1 main
@property texture _BumpMap normal optional
@property float _BumpScale 1
@property float _Metallic 0
@property float _Smoothness 0.2
@property integer _DrawOrder 0
@keywords _RENDER_PASS_ENABLED

@pass DBufferProjector DBufferProjector
@cull Off
@depth nowrite GreaterEqual
@blend SrcAlpha OneMinusSrcAlpha Zero OneMinusSrcAlpha
@shared
#ifdef _RENDER_PASS_ENABLED
#define _CameraDepthTexture _InputAttachment0
#endif
#define _DECAL_NORMAL_BLEND_MEDIUM 1
#include "projector.glsl"

@fragment
layout(location = 0) out vec4 colorTarget;
layout(location = 1) out vec4 tiltTarget;
layout(location = 2) out vec4 finishTarget;

void main()
{
    Ground ground = findGround();
    Decal decal = readDecal(ground);
    colorTarget = vec4(decal.color, decal.cover);
    tiltTarget = vec4(decal.tilt * 0.5 + 0.5, decal.cover);
    finishTarget = vec4(_Metallic, _Smoothness, 0.0, decal.cover);
}

@pass DecalScreenSpaceProjector DecalScreenSpaceProjector
@keywords _DECAL_NORMAL_BLEND_MEDIUM _DECAL_NORMAL_BLEND_HIGH _DEFERRED_RENDERING _GBUFFER_NORMALS_OCT
@include Lit/lighting.keywords
@cull Off
@depth nowrite GreaterEqual
@blend SrcAlpha OneMinusSrcAlpha One OneMinusSrcAlpha
@shared
#if defined(_RENDER_PASS_ENABLED) && defined(_DEFERRED_RENDERING)
#define _GBuffer2 _InputAttachment0
#define _CameraDepthTexture _InputAttachment1
#endif
#include "projector.glsl"
#include "Engine/fog.glsl"

@fragment
#include "screenSpace.glsl"
