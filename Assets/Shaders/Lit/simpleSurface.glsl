// Simple surfaces for the G-buffer; their forward pass is simpleForward.glsl.
#ifdef HAS_BaseMap
uniform sampler2D _BaseMap;
#endif
uniform float _Cutoff;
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
    s.baseColor = base.rgb;
    s.alpha = base.a;
    s.normal = normalize(worldNormal);
#ifdef _EMISSION
    s.emission = texture(_EmissionMap, uv).rgb * _EmissionColor.rgb;
#endif
    return s;
}
