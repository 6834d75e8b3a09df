// A simple surface on an ordinary mesh renderer that plays baked animations (GPUSkinAnimator).
@shader Drovan/BakedSkin
@tag MaterialType SimpleLit
@property texture _BaseMap white main optional
@property color _BaseColor 1 1 1 1 main instanced
// The animation's first texel, the game's time at which it began, its seconds.
@property vector _GPUSkinUV 0 0 0 0 instanced
@property texture _AnimationTex black
@property float _FPS 30
@property integer _BoneCount 0

@common
#include "Engine/object.glsl"
#define ONLY_SPREADS_LIGHT 1

#ifdef VERTEX_STAGE
#include "bakedSkin.glsl"
uniform int _BoneCount;
uniform vec4 _Time;

mat3x4 playedSkin()
{
    return bakedSkin(_GPUSkinUV.xy, _GPUSkinUV.w, (_Time.y - _GPUSkinUV.z) / _GPUSkinUV.w, _BoneCount, textureSize(_AnimationTex, 0).x);
}

// The passes of all simple surfaces follow: they get the vertices as the bones have moved them.
#define objectToWorld(p) objectToWorld(vec4(p, 1.0) * playedSkin())
#define objectToWorldNormal(n) objectToWorldNormal(vec4(n, 0.0) * playedSkin())
#endif

@pass Forward ForwardOnly
@include Lit/lighting.keywords
@shared
#include "Lit/simpleForward.glsl"

@pass DepthOnly DepthOnly
@shared
#include "Lit/depthOnly.glsl"

@pass ShadowCaster ShadowCaster
@keywords _CASTING_PUNCTUAL_LIGHT_SHADOW
@shared
#include "Lit/shadowCaster.glsl"

@pass MotionVectors MotionVectors
@keywords _USE_SGSR2
@depth nowrite LessEqual
@bias 0 -2
@shared
#include "Lit/motionVectors.glsl"
