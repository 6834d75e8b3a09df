// Depth as a light sees it.
#include "Engine/object.glsl"
VARYING vec2 uv;

#ifdef VERTEX_STAGE
uniform vec4 _BaseMap_ST;
#include "shadowBias.glsl"

void main()
{
    uv = texCoord0.xy * _BaseMap_ST.xy + _BaseMap_ST.zw;
    gl_Position = shadowClipPosition(objectToWorld(position), normalize(objectToWorldNormal(normal)));
}
#endif

#ifdef FRAGMENT_STAGE
#include "cutout.glsl"
void main()
{
    cutOut(uv);
}
#endif
