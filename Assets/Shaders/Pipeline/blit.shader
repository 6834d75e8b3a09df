// Copies a texture over the whole viewport.
@shader Drovan/Blit

@pass Blit
@keywords _LINEAR_TO_SRGB_CONVERSION UI_LINEAR_TO_SRGB _POINT_SAMPLING
@cull Off
@depth nowrite Always
@shared
#include "fullScreen.glsl"

@fragment
#include "encoding.glsl"
uniform sampler2D _SourceTex;
uniform float _SourceTex_dynamicScale;
layout(location = 0) out vec4 color;

void main()
{
    vec2 size = vec2(textureSize(_SourceTex, 0));
#ifdef _POINT_SAMPLING
    color = forTarget(texelFetch(_SourceTex, ivec2(uv * size), 0)); // as many pixels as there are: nothing lies between them
#else
    color = forTarget(textureLod(_SourceTex, usedPart(uv, size, _SourceTex_dynamicScale), 0.0));
#endif
}
