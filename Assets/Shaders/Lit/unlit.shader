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

@pass Unlit ForwardOnly
@keywords FOG_LINEAR
@blend [_SrcBlend] [_DstBlend]
@depth [_ZWrite] LessEqual
@cull [_Cull]
@shared
#include "Engine/object.glsl"
#include "Engine/fog.glsl"
VARYING vec2 uv;
VARYING vec4 tint;

@vertex
uniform vec4 _BaseMap_ST;
uniform float eng_ProjectIsLinear;
void main()
{
    uv = texCoord0.xy * _BaseMap_ST.xy + _BaseMap_ST.zw;
    tint = vertexColor;
    if (eng_ProjectIsLinear > 0.5)
        tint.rgb = mix(tint.rgb / 12.92, pow((tint.rgb + 0.055) / 1.055, vec3(2.4)), step(0.04045, tint.rgb));
    vec3 world = objectToWorld(position);
    measureFog(world);
    gl_Position = eng_MatrixVP * vec4(world, 1.0);
}

@fragment
#ifdef HAS_BaseMap
uniform sampler2D _BaseMap;
#endif
uniform float _Cutoff;
layout(location = 0) out vec4 color;
void main()
{
    color = _BaseColor * tint;
#ifdef HAS_BaseMap
    color *= texture(_BaseMap, uv);
#endif
#ifdef _ALPHATEST_ON
    if (color.a < _Cutoff)
        discard;
#endif
    color.rgb = withFog(color.rgb);
#ifndef _SURFACE_TYPE_TRANSPARENT
    color.a = 1.0;
#endif
}

@pass DepthOnly DepthOnly
@cull [_Cull]
@shared
#include "depthOnly.glsl"

@pass ShadowCaster ShadowCaster
@keywords _CASTING_PUNCTUAL_LIGHT_SHADOW
@cull [_Cull]
@shared
#include "shadowCaster.glsl"
