// One triangle over the whole viewport, made from the vertex numbers. The pass must draw both faces.
VARYING vec2 uv;

#ifdef VERTEX_STAGE
uniform vec4 _ScaleBias; // scale and offset of the source coordinates

void main()
{
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    uv = corner * _ScaleBias.xy + _ScaleBias.zw;
    gl_Position = vec4(corner * 2.0 - 1.0, 0.0, 1.0);
}
#else
#include "reading.glsl"
#endif
