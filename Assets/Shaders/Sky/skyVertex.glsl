// One triangle over the whole picture, at the far plane.
#include "Engine/camera.glsl"
VARYING vec3 direction;

#ifdef VERTEX_STAGE
uniform mat4 eng_SkyRays;
void main()
{
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4.0 - 1.0;
    vec4 far = eng_SkyRays * vec4(corner, 1.0, 1.0);
    direction = far.xyz / far.w;
    gl_Position = vec4(corner, 1.0, 1.0);
}
#endif
