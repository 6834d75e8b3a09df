// The upscaler of two draws: larger first, then sharper.
@shader Drovan/UpsampleTwofold

@common
#include "Pipeline/fullScreen.glsl"

@pass Upscale
@cull Off
@depth nowrite Always
@fragment
#include "edgeUpscaling.glsl"
uniform sampler2D r_input_color;
uniform float r_input_color_dynamicScale;
layout(location = 0) out vec4 color;
void main() { color = upscaled(r_input_color, r_input_color_dynamicScale, uv, true); }

@pass Sharpen
@keywords _LINEAR_TO_SRGB_CONVERSION
@cull Off
@depth nowrite Always
@fragment
#include "Pipeline/encoding.glsl"
#include "sharpening.glsl"
layout(std140) uniform cbFSR1
{
    uvec4 const0, const1, const2;
    uvec4 const3; // zw: the size of the large picture
    uvec4 const4; // y: the sharpness, twice at half precision
};
uniform sampler2D r_internal_upscaled_color;
layout(location = 0) out vec4 color;

void main()
{
    ivec2 last = ivec2(const3.zw) - 1;
    ivec2 pixel = min(ivec2(uv * vec2(const3.zw)), last);
    color = forTarget(sharpened(r_internal_upscaled_color, pixel, last, unpackHalf2x16(const4.y).x));
}
