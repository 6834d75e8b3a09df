// For passes without colours: they leave out what the forward pass leaves out.
#ifdef _ALPHATEST_ON
uniform float _Cutoff;
#ifdef HAS_BaseMap
uniform sampler2D _BaseMap;
#endif
#endif

void cutOut(vec2 uv)
{
#ifdef _ALPHATEST_ON
    float alpha = _BaseColor.a;
#ifdef HAS_BaseMap
    alpha *= texture(_BaseMap, uv).a;
#endif
    if (alpha < _Cutoff)
        discard;
#endif
}
