// Copies the picture that carries the user interface, into sRGB or out of it.
@shader Drovan/UIBlit

@pass Blit
@keywords UI_LINEAR_TO_SRGB UI_SRGB_TO_LINEAR
@cull Off
@depth nowrite Always
@shared
#include "Pipeline/fullScreen.glsl"

@fragment
#include "Pipeline/encoding.glsl"
uniform sampler2D _SourceTex;
layout(location = 0) out vec4 color;

void main()
{
    color = forTarget(textureLod(_SourceTex, uv, 0.0));
#ifdef UI_SRGB_TO_LINEAR
    color.rgb = fromSrgb(color.rgb);
#endif
}
