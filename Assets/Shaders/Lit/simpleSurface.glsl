uniform sampler2D _BaseMap;
uniform float _Cutoff;
#ifdef _EMISSION
uniform sampler2D _EmissionMap;
uniform vec4 _EmissionColor;
#endif

Surface readSurface()
{
    Surface s = emptySurface();
    vec4 base = texture(_BaseMap, uv) * _BaseColor;
    s.baseColor = base.rgb;
    s.alpha = base.a;
    s.normal = normalFromMap(vec3(0.0, 0.0, 1.0));
#ifdef _EMISSION
    s.emission = texture(_EmissionMap, uv).rgb * _EmissionColor.rgb;
#endif
    return s;
}
