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
#include "Lit/debugOutput.glsl"

#ifdef _RENDER_PASS_ENABLED
#define _GBuffer0 _InputAttachment0
#define _GBuffer1 _InputAttachment1
#define _GBuffer2 _InputAttachment2
#define _GBuffer3 _InputAttachment3
#define _CameraDepthTexture _InputAttachment4
#endif

// Each sample is lit by itself: the mean of packed normals, flags or depths describes no surface.
#ifdef _GBUFFER_MULTISAMPLED
#define TARGET sampler2DMS
#define READ(target) texelFetch(target, ivec2(gl_FragCoord.xy), gl_SampleID)
#define TARGET_SIZE textureSize(_GBuffer0)
#else
#define TARGET sampler2D
#define READ(target) texelFetch(target, ivec2(gl_FragCoord.xy), 0)
#define TARGET_SIZE textureSize(_GBuffer0, 0)
#endif

uniform TARGET _GBuffer0;
uniform TARGET _GBuffer1;
uniform TARGET _GBuffer2;
uniform TARGET _GBuffer3;
uniform mat4 _ScreenToWorld;
layout(location = 0) out vec4 color;

// The place in the viewport and the depth there.
#if !defined(_GBUFFER_MULTISAMPLED)
uniform sampler2D _CameraDepthTexture;
vec3 surfacePlace() { return vec3(viewPlace, READ(_CameraDepthTexture).r); }
#elif defined(_RENDER_PASS_ENABLED) || defined(_DEPTH_PREPASS)
uniform sampler2DMS _CameraDepthTexture; // objects have written their depths at the pixel's middle into it
vec3 surfacePlace() { return vec3(interpolateAtOffset(viewPlace, vec2(0.0)), READ(_CameraDepthTexture).r); }
#else
uniform sampler2DMS _CameraDepthAttachment; // its copy has only the nearest sample
vec3 surfacePlace() { return vec3(interpolateAtSample(viewPlace, gl_SampleID), READ(_CameraDepthAttachment).r); }
#endif

void main()
{
    uint flags;
    Surface s = unpackSurface(READ(_GBuffer0), READ(_GBuffer1), READ(_GBuffer2), flags);
    uint layers = packUnorm4x8(READ(_GBuffer3));

    // The matrix is that of the whole target, also while dynamic resolution draws to a part of it.
    vec4 place = _ScreenToWorld * vec4(surfacePlace() * vec3(TARGET_SIZE, 1.0), 1.0);
    vec3 world = place.xyz / place.w;

    Reflectance r = reflectanceOf(s);
    r.hasHighlights = (flags & HasHighlights) != 0u;
    LitPoint p = LitPoint(world, directionToEye(world), uvec4(0u, 0u, 0u, layers), (flags & ReceivesShadows) != 0u);
    color = vec4(directLight(p, s, r) * shareThroughFog(-(eng_MatrixV * vec4(world, 1.0)).z), 0.0);
#ifdef DEBUG
    if (debugsLight())
        color.rgb = debugColor(lightValue(p, s, r));
    else if (debugsSurface())
        color.rgb = vec3(0.0); // the G-buffer pass has drawn it
#endif
}
#endif
