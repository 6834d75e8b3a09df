// Thin surfaces that let light through.
#ifdef HAS_BaseMap
uniform sampler2D _BaseMap;
#endif
uniform float _Cutoff;
uniform float _Translucency;
uniform float _Smoothness;

Surface readSurface()
{
    Surface s = emptySurface();
    vec4 base = _BaseColor;
#ifdef HAS_BaseMap
    base *= texture(_BaseMap, uv);
#endif
    s.baseColor = base.rgb;
    s.alpha = base.a;
    s.normal = normalFromMap(vec3(0.0, 0.0, 1.0));
    s.smoothness = _Smoothness;
    s.translucency = _Translucency;
    return s;
}
