// Lays fog over the picture: the colour is the light that it adds, alpha the share of the picture that stays.
@shader Drovan/HeightFog

@pass Fog
@keywords _LIGHT_SHAFT_OCCLUSION _VOLUMETRIC_FOG _DEPTH_OF_TARGET _DEPTH_HAS_SAMPLES _KEEPS_BACKGROUND
@cull Off
@depth nowrite Always
@blend One SrcAlpha Zero One
@shared
#include "heightFog.glsl"
uniform vec4 _ExponentialFogColorParameter; // w: the least that stays of the picture
uniform vec4 _DirectionalInscatteringColor; // w: exponent
VARYING vec2 uv;
VARYING vec3 origin;
VARYING vec3 direction;
flat VARYING vec3 fogLight;
flat VARYING vec3 sunGlow;

@vertex
uniform vec4 _AmbientLight;

void main()
{
    uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    Ray ray = rayThrough(uv, eng_MatrixInvVP);
    origin = ray.origin;
    direction = ray.direction;
    fogLight = givenColor(_ExponentialFogColorParameter.rgb) + _AmbientLight.rgb;
    sunGlow = givenColor(_DirectionalInscatteringColor.rgb);
    gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
}

@fragment
#include "grid.glsl"
#include "Pipeline/sceneDepth.glsl"
uniform vec4 _InscatteringLightDirection; // w: where the glow begins
uniform sampler2D _LightShaftOcclusionTexture;
uniform sampler3D _LightScatteringTexture;
layout(location = 0) out vec4 color;

#if defined(_DEPTH_HAS_SAMPLES)
uniform sampler2DMS _CameraDepthAttachment;
float storedDepth() { return texelFetch(_CameraDepthAttachment, ivec2(gl_FragCoord.xy), gl_SampleID).r; }
#elif defined(_DEPTH_OF_TARGET)
uniform sampler2D _CameraDepthAttachment;
float storedDepth() { return texelFetch(_CameraDepthAttachment, ivec2(gl_FragCoord.xy), 0).r; }
#else
float storedDepth() { return sceneDepth(uv); }
#endif

// From some way along the ray to its end.
float transmittanceFrom(float start, float way, float endHeight)
{
    start = min(start, way);
    float eyeHeight = min(origin.y, _ExponentialFogParameters.z / STEPS_PER_UNIT);
    return transmittance(mix(eyeHeight, endHeight, start / way), endHeight, way - start);
}

void main()
{
    float stored = storedDepth();
#ifdef _KEEPS_BACKGROUND
    if (stored >= 1.0)
        discard;
#endif
    float depth = stored < 1.0 ? max(linearEyeDepth(stored), 0.0001) : _ProjectionParams.z;
    float wayPerDepth = length(direction);
    float way = depth * wayPerDepth;
    float endHeight = origin.y + direction.y * depth;
    float start = _ExponentialFogParameters.w / STEPS_PER_UNIT;
#ifdef _VOLUMETRIC_FOG
    start = max(start, _GridZParams.w * wayPerDepth);
#endif

    float through = transmittanceFrom(start, way, endHeight);
    float towardsSun = pow(max(dot(direction, _InscatteringLightDirection.xyz) / wayPerDepth, 0.0), _DirectionalInscatteringColor.w);
    float glowing = 1.0 - transmittanceFrom(max(start, _InscatteringLightDirection.w / STEPS_PER_UNIT), way, endHeight);
    color = vec4(fogLight * (1.0 - through) + sunGlow * (towardsSun * glowing), through);

#ifdef _VOLUMETRIC_FOG
    vec4 near = textureLod(_LightScatteringTexture, vec3(uv, (sliceAt(depth) + 0.5) / _GridSize.z), 0.0);
    color = vec4(near.rgb + near.a * color.rgb, near.a * color.a);
#endif
#ifdef _LIGHT_SHAFT_OCCLUSION
    color.rgb *= textureLod(_LightShaftOcclusionTexture, uv, 0.0).r;
#endif

    bool isCutOff = _ExponentialFogParameters3.w > 0.0 && way * STEPS_PER_UNIT > _ExponentialFogParameters3.w;
    float allowed = min((1.0 - _ExponentialFogColorParameter.w + 1e-6) / (1.0 - color.a + 1e-6), 1.0);
    color = mix(vec4(0.0, 0.0, 0.0, 1.0), color, isCutOff ? 0.0 : allowed);
}
