// The temporal upscaler, drawn.
@shader Drovan/TemporalUpscale

@common
#include "Pipeline/fullScreen.glsl"

#ifdef FRAGMENT_STAGE
#include "temporalUpscaling.glsl"
layout(location = 0) out vec4 color;
vec3 smallColor(ivec2 pixel) { return squeeze(texelFetch(InputColor, pixel, 0).rgb); }
#endif

@pass Convert
@cull Off
@depth nowrite Always
@fragment
void main() { color = convert(ivec2(gl_FragCoord.xy)); }

@pass Upscale
@cull Off
@depth nowrite Always
@fragment
void main() { color = vec4(gather(uv), 1.0); }
