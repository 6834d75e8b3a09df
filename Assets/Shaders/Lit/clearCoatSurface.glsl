// A metallic surface under a clear layer.
#define readSurface readBody
#include "litSurface.glsl"
#undef readSurface
uniform float _ClearCoatMask;
uniform float _ClearCoatSmoothness;

Surface readSurface()
{
    Surface s = readBody();
    s.clearCoat = _ClearCoatMask;
    s.clearCoatSmoothness = _ClearCoatSmoothness;
    return s;
}
