// The camera that is drawn for. Matrices are used as M * v; clip depths are the device's.
#include "Engine/clipDepth.glsl"

layout(std140) uniform EngineCamera
{
    mat4 eng_MatrixVP;
    mat4 eng_MatrixV;
    mat4 glstate_matrix_projection;
    mat4 eng_MatrixInvV;
    mat4 eng_MatrixInvVP;
    vec4 _WorldSpaceCameraPos;
    vec4 _ProjectionParams; // x unused, near, far, 1 / far
    vec4 _ScreenParams;     // width, height, 1 + 1 / width, 1 + 1 / height
    vec4 _ZBufferParams;    // for linearEyeDepth
    vec4 eng_OrthoParams;   // half width, half height, unused, 1 when orthographic
};

// Of unit length. An orthographic camera sees every point from the same side.
vec3 directionToEye(vec3 world)
{
    return eng_OrthoParams.w > 0.5 ? eng_MatrixInvV[2].xyz : normalize(_WorldSpaceCameraPos.xyz - world);
}

// From the depth in a texture, 0 to 1, to the distance along the view.
float linearEyeDepth(float depth)
{
    float perspective = 1.0 / (_ZBufferParams.z * depth + _ZBufferParams.w);
    float orthographic = mix(_ProjectionParams.y, _ProjectionParams.z, depth);
    return eng_OrthoParams.w > 0.5 ? orthographic : perspective;
}
