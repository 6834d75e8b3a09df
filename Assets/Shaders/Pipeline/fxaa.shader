// Copies a picture and smooths its edges.
@shader Drovan/Fxaa

@pass Fxaa
@keywords _LINEAR_TO_SRGB_CONVERSION UI_LINEAR_TO_SRGB _POINT_SAMPLING
@cull Off
@depth nowrite Always
@shared
#include "fullScreen.glsl"

@fragment
#include "encoding.glsl"
#include "fxaa.glsl"
uniform sampler2D _FXAAInputTexture;
uniform float _FXAAInputTexture_dynamicScale;
layout(location = 0) out vec4 color;

void main() { color = forTarget(smoothEdges(_FXAAInputTexture, _FXAAInputTexture_dynamicScale, uv, true)); }
