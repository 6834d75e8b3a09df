// The motion of every pixel, were the world at rest.
@shader Drovan/CameraMotion

@pass CameraMotion
@keywords _USE_SGSR2
@cull Off
@depth nowrite Always
@shared
#include "Pipeline/fullScreen.glsl"

@fragment
#include "motionOutput.glsl"
uniform sampler2D _CameraDepthAttachment;
uniform mat4 _ScreenToWorld;
uniform mat4 eng_MatrixNonJitteredVP;
uniform mat4 eng_MatrixPreviousVP;

void main()
{
    float depth = texelFetch(_CameraDepthAttachment, ivec2(gl_FragCoord.xy), 0).r;
    vec4 world = _ScreenToWorld * vec4(uv * vec2(textureSize(_CameraDepthAttachment, 0)), depth, 1.0);

    // Both places come from the same point, so a camera at rest gives exactly no motion, whatever was rounded on the way.
    writeMotion(eng_MatrixNonJitteredVP * world, eng_MatrixPreviousVP * world);
}
