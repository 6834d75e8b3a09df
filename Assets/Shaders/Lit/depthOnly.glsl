// Depth, and a copy of it as a colour for those passes that ask for one.
#include "Engine/object.glsl"
VARYING vec2 uv;

#ifdef VERTEX_STAGE
uniform vec4 _BaseMap_ST;
void main()
{
    uv = texCoord0.xy * _BaseMap_ST.xy + _BaseMap_ST.zw;
    gl_Position = eng_MatrixVP * vec4(objectToWorld(position), 1.0);
}
#endif

#ifdef FRAGMENT_STAGE
#include "cutout.glsl"
layout(location = 0) out float depth;
void main()
{
    cutOut(uv);
    depth = gl_FragCoord.z;
}
#endif
