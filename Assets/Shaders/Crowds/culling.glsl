// What the kernels that cull crowds and props have in common.
#include "Engine/clipDepth.glsl"

uniform mat4 CurrentViewProjMat;
uniform vec4 _ZBufferParams;
uniform float cullingFar; // -1 for no limit but the camera's own
uniform int instanceCount;
uniform int batchCount;

// Five words for each indirect draw; the second counts its instances.
layout(std430) buffer _bufferWithArgs { uint drawArguments[]; };

// The number that one more instance of a draw gets.
uint addInstance(int draw) { return atomicAdd(drawArguments[draw * 5 + 1], 1u); }

bool isInView(vec3 center, float radius)
{
    mat4 rows = transpose(CurrentViewProjMat);
    vec4 point = vec4(center, 1.0);
    vec4 nearPlane = rows[2] - NEAR_CLIP_DEPTH * rows[3];
    vec4 planes[6] = vec4[](rows[3] + rows[0], rows[3] - rows[0], rows[3] + rows[1], rows[3] - rows[1], nearPlane, rows[3] - rows[2]);
    for (int i = 0; i < 6; i++)
    {
        if (dot(planes[i], point) < -radius * length(planes[i].xyz))
            return false;
    }
    float near = _ZBufferParams.w != 0.0 ? 1.0 / _ZBufferParams.w : 0.0;
    float distanceAlongView = near + dot(nearPlane, point) / length(nearPlane.xyz);
    return cullingFar < 0.0 || distanceAlongView - radius <= cullingFar;
}
