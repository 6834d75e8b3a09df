// Bloom from a pyramid of blurred levels.
@shader Drovan/Bloom
@keywords _USE_RGBM

@common
#include "bloom.glsl"
uniform vec4 _Params; // scatter, the brightest light that counts, threshold, knee

@pass Prefilter
@cull Off
@depth nowrite Always
@fragment
void main() { color = store(brightPart(_Params.y, _Params.z, _Params.w)); }

@pass BlurAcross
@cull Off
@depth nowrite Always
@fragment
// Onto half the size: each reading is the mean of four pixels.
void main() { color = store(0.375 * beside(0, 0) + 0.25 * (beside(-2, 0) + beside(2, 0)) + 0.0625 * (beside(-4, 0) + beside(4, 0))); }

@pass BlurUp
@cull Off
@depth nowrite Always
@fragment
// The same weights; a reading between two pixels gives both.
void main() { color = store(0.375 * beside(0, 0) + 0.3125 * (beside(0, -1.2) + beside(0, 1.2))); }

@pass Upsample
@cull Off
@depth nowrite Always
@fragment
uniform sampler2D _SourceTexLowMip;
uniform float _SourceTexLowMip_dynamicScale;
void main()
{
    vec3 narrow = load(texelFetch(_SourceTex, ivec2(gl_FragCoord.xy), 0));
    vec3 wide = load(readUsed(_SourceTexLowMip, _SourceTexLowMip_dynamicScale, uv));
    color = store(mix(narrow, wide, _Params.x));
}
