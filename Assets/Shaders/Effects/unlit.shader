// For particles, lines and trails: texture times the colours of material and vertices, seen from both sides.
// _Additive: 0 covers what lies behind, 1 only adds its light, and all in between.
// _Round: 1 fades the texture's square to a soft disc.
@shader Effects/Unlit
@tag MaterialType Unlit
@queue 3000
@property texture _BaseMap white main optional
@property color _BaseColor 1 1 1 1 main instanced
@property float _Additive 0
@property float _Round 0

@pass Unlit ForwardOnly
@keywords FOG_LINEAR
@blend One OneMinusSrcAlpha
@depth nowrite LessEqual
@cull Off
@shared
#include "Engine/object.glsl"
#include "Engine/fog.glsl"
VARYING vec2 uv;
VARYING vec4 tint;

@vertex
#include "Engine/colors.glsl"
void main()
{
    uv = texCoord0.xy;
    tint = vec4(toProjectColor(vertexColor.rgb), vertexColor.a);
    vec3 world = objectToWorld(position);
    measureFog(world);
    gl_Position = eng_MatrixVP * vec4(world, 1.0);
}

@fragment
#ifdef HAS_BaseMap
uniform sampler2D _BaseMap;
uniform vec4 _BaseMap_ST;
#endif
uniform float _Additive;
uniform float _Round;
layout(location = 0) out vec4 color;
void main()
{
    color = _BaseColor * tint;
#ifdef HAS_BaseMap
    color *= texture(_BaseMap, uv * _BaseMap_ST.xy + _BaseMap_ST.zw);
#endif
    color.a *= 1.0 - _Round * smoothstep(0.2, 0.5, length(uv - 0.5));

    // Fog tints what covers, but only dims what adds.
    vec3 light = withFog(color.rgb) - _Additive * withFog(vec3(0.0));
    color = vec4(light, 1.0 - _Additive) * color.a;
}
