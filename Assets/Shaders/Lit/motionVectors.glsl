// How far an object's pixels have moved since the last frame. The pass tests against the depth that is there and writes none.
#include "Engine/motion.glsl"
VARYING vec2 uv;
VARYING vec4 placeNow;
VARYING vec4 placeLast;

#ifdef VERTEX_STAGE
uniform vec4 _BaseMap_ST;
uniform mat4 eng_MatrixNonJitteredVP;
uniform mat4 eng_MatrixPreviousVP;
void main()
{
    uv = texCoord0.xy * _BaseMap_ST.xy + _BaseMap_ST.zw;
    vec4 world = vec4(objectToWorld(position), 1.0);
    placeNow = eng_MatrixNonJitteredVP * world;
    placeLast = hidesMotion() ? placeNow : eng_MatrixPreviousVP * vec4(lastObjectToWorld(position), 1.0);
    gl_Position = eng_MatrixVP * world;
}
#endif

#ifdef FRAGMENT_STAGE
#include "cutout.glsl"
#include "Post/motionOutput.glsl"
void main()
{
    cutOut(uv);
    writeMotion(placeNow, placeLast);
}
#endif
