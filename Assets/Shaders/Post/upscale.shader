// Stretches the part of a picture that dynamic resolution has used over all of it.
@shader Drovan/Upscale

@pass Upscale
@cull Off
@depth nowrite Always
@shared
#include "Pipeline/fullScreen.glsl"

@fragment
#include "edgeUpscaling.glsl"
uniform sampler2D _SourceTex;
uniform float _SourceTex_dynamicScale;
layout(location = 0) out vec4 color;
void main() { color = upscaled(_SourceTex, _SourceTex_dynamicScale, uv, false); }
