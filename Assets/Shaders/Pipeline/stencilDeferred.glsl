// Lights the pixels of one type of material from the G-buffer, and adds the light to the picture.
#include "Engine/object.glsl"
#include "Engine/fog.glsl"
VARYING vec2 viewPlace; // from 0 to 1 over the viewport

#ifdef VERTEX_STAGE
void main()
{
    viewPlace = position.xy * 0.5 + 0.5;
    gl_Position = vec4(position.xy, 0.0, 1.0);
}
#endif

#ifdef FRAGMENT_STAGE
#define IGNORES_OBJECT_LIGHTS 1
#include "Lit/gBuffer.glsl"
#include "Lit/lighting.glsl"

#ifdef _RENDER_PASS_ENABLED
#define _GBuffer0 _InputAttachment0
#define _GBuffer1 _InputAttachment1
#define _GBuffer2 _InputAttachment2
#define _GBuffer3 _InputAttachment3
#define _CameraDepthTexture _InputAttachment4
#endif
uniform sampler2D _GBuffer0;
uniform sampler2D _GBuffer1;
uniform sampler2D _GBuffer2;
uniform sampler2D _GBuffer3;
uniform sampler2D _CameraDepthTexture;
uniform mat4 _ScreenToWorld;
layout(location = 0) out vec4 color;

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    uint flags;
    Surface s = unpackSurface(texelFetch(_GBuffer0, pixel, 0), texelFetch(_GBuffer1, pixel, 0), texelFetch(_GBuffer2, pixel, 0), flags);
    uint layers = packUnorm4x8(texelFetch(_GBuffer3, pixel, 0));

    // The matrix is that of the whole target, also while dynamic resolution draws to a part of it.
    vec4 place = _ScreenToWorld * vec4(viewPlace * vec2(textureSize(_GBuffer0, 0)), texelFetch(_CameraDepthTexture, pixel, 0).r, 1.0);
    vec3 world = place.xyz / place.w;

    Reflectance r = reflectanceOf(s);
    r.hasHighlights = (flags & HasHighlights) != 0u;
    LitPoint p = LitPoint(world, directionToEye(world), uvec4(0u, 0u, 0u, layers), (flags & ReceivesShadows) != 0u);
    color = vec4(directLight(p, s, r) * shareThroughFog(-(eng_MatrixV * vec4(world, 1.0)).z), 0.0);
}
#endif
