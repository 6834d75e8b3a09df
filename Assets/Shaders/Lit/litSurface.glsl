// Metallic surfaces with their maps. Metal lies in the red and smoothness in the alpha of their map, where 0 stands for
// _LeastSmoothness and 1 for _Smoothness.
#ifdef HAS_BaseMap
uniform sampler2D _BaseMap;
#endif
uniform float _Cutoff;
uniform float _Metallic;
uniform float _Smoothness;
#ifdef _METALLICSPECGLOSSMAP
uniform sampler2D _MetallicGlossMap;
uniform float _LeastSmoothness;
#endif
#ifdef _NORMALMAP
uniform sampler2D _BumpMap;
uniform float _BumpScale;
#endif
#ifdef _OCCLUSIONMAP
uniform sampler2D _OcclusionMap;
uniform float _OcclusionStrength;
#endif
#ifdef _EMISSION
uniform sampler2D _EmissionMap;
uniform vec4 _EmissionColor;
#endif

Surface readSurface()
{
    Surface s = emptySurface();
    vec4 base = _BaseColor;
#ifdef HAS_BaseMap
    base *= texture(_BaseMap, uv);
#endif
#ifdef _VERTEX_COLORS
    base *= tint;
#endif
    s.baseColor = base.rgb;
    s.alpha = base.a;
    s.metallic = _Metallic;
    s.smoothness = _Smoothness;
#ifdef _METALLICSPECGLOSSMAP
    vec4 gloss = texture(_MetallicGlossMap, uv);
    s.metallic *= gloss.r;
    s.smoothness = mix(_LeastSmoothness, _Smoothness, gloss.a);
#endif
#ifdef _NORMALMAP
    vec3 mapped = texture(_BumpMap, uv).xyz * 2.0 - 1.0;
    s.normal = normalFromMap(vec3(mapped.xy * _BumpScale, mapped.z));
#else
    s.normal = normalFromMap(vec3(0.0, 0.0, 1.0));
#endif
#ifdef _OCCLUSIONMAP
    s.occlusion = mix(1.0, texture(_OcclusionMap, uv).g, _OcclusionStrength);
#endif
#ifdef _EMISSION
    s.emission = texture(_EmissionMap, uv).rgb * _EmissionColor.rgb;
#endif
    return s;
}
