// Both stages of unlit surfaces. The pass into the G-buffer defines PASS_GBUFFER.
#include "Engine/object.glsl"
#include "Engine/fog.glsl"
VARYING vec2 uv;
VARYING vec4 tint;

#ifdef VERTEX_STAGE
uniform vec4 _BaseMap_ST;
#include "Engine/colors.glsl"
void main()
{
    uv = texCoord0.xy * _BaseMap_ST.xy + _BaseMap_ST.zw;
    tint = vec4(toProjectColor(vertexColor.rgb), vertexColor.a);
    vec3 world = objectToWorld(position);
    measureFog(world);
    gl_Position = eng_MatrixVP * vec4(world, 1.0);
}
#endif

#ifdef FRAGMENT_STAGE
#ifdef HAS_BaseMap
uniform sampler2D _BaseMap;
#endif
uniform float _Cutoff;
#ifdef PASS_GBUFFER
#include "gBufferTargets.glsl"
#else
layout(location = 0) out vec4 color;
#endif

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
#ifdef PASS_GBUFFER
    albedoTarget = specularTarget = layerTarget = vec4(0.0);
    normalTarget = NoNormal;
#endif
#ifdef _RENDER_PASS_ENABLED
    depthCopy = gl_FragCoord.z;
#endif
}
#endif
