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
// With dynamic resolution only the lower left part of a texture is in use: nothing may come from beyond it.
vec2 usedPart(vec2 coordinates, vec2 size, float scale)
{
    vec2 border = 0.5 / size;
    return clamp(coordinates * scale, border, scale - border);
}
#endif
