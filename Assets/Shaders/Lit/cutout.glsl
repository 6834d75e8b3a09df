// For passes without colours: they leave out what the forward pass leaves out.
// With _CUT_OUT_SHADOW a blended surface casts its shadow as if it were cut out.
#if defined(_ALPHATEST_ON) || defined(_CUT_OUT_SHADOW)
uniform float _Cutoff;
#ifdef HAS_BaseMap
uniform sampler2D _BaseMap;
#endif
#endif

void cutOut(vec2 uv)
{
#if defined(_ALPHATEST_ON) || defined(_CUT_OUT_SHADOW)
    float alpha = _BaseColor.a;
#ifdef HAS_BaseMap
    alpha *= texture(_BaseMap, uv).a;
#endif
    if (alpha < _Cutoff)
        discard;
#endif
}
