// Gives back the sharpness that temporal anti-aliasing has taken.
@shader Drovan/Sharpen

@pass Sharpen
@cull Off
@depth nowrite Always
@shared
#include "Pipeline/fullScreen.glsl"

@fragment
#include "sharpening.glsl"
uniform sampler2D _RCASInputTexture;
uniform float _RCASInputTexture_dynamicScale;
uniform vec4 _FsrRcasConstants; // x: strength
layout(location = 0) out vec4 color;

void main()
{
    ivec2 last = ivec2(ceil(vec2(textureSize(_RCASInputTexture, 0)) * _RCASInputTexture_dynamicScale)) - 1;
    color = sharpened(_RCASInputTexture, ivec2(gl_FragCoord.xy), last, _FsrRcasConstants.x);
}
