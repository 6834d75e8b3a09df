// Copies a texture over the viewport, or over a part of it in an atlas: there its edge is repeated around it.
@shader Hidden/AtlasCopy

@common
VARYING vec2 place; // 0 to 1 over the picture's own part

#ifdef VERTEX_STAGE
uniform vec4 _Payload; // that part of the viewport: scale and offset
void main()
{
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    place = (corner - _Payload.zw) / _Payload.xy;
    gl_Position = vec4(corner * 2.0 - 1.0, 0.0, 1.0);
}
#else
uniform int _Channel; // the only one that the source has, or -1
layout(location = 0) out vec4 color;

void write(vec4 texel) { color = _Channel < 0 ? texel : vec4(texel[_Channel]); }

// The source's level whose texels are as large as the pixels that are drawn.
float levelFor(vec2 size)
{
    vec2 texels = fwidth(place) * size;
    return log2(max(max(texels.x, texels.y), 1.0));
}
#endif

@pass Flat
@cull Off
@depth nowrite Always
@fragment
uniform sampler2D _Source;
void main()
{
    vec2 size = vec2(textureSize(_Source, 0));
    float level = levelFor(size);
    vec2 border = min(0.5 * exp2(level) / size, 0.5); // a source that repeats must not show its other side
    write(textureLod(_Source, clamp(place, border, 1.0 - border), level));
}

@pass Octahedral
@cull Off
@depth nowrite Always
@fragment
#include "octahedron.glsl"
uniform samplerCube _SourceCube;
void main()
{
    float level = levelFor(2.0 * vec2(textureSize(_SourceCube, 0)));
    write(textureLod(_SourceCube, fromOctahedron(clamp(place, 0.0, 1.0) * 2.0 - 1.0), level));
}
