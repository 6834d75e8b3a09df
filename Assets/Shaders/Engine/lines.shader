// Lines for those who build the game. Their colours come with the vertices, as the project computes with them.
@shader Hidden/Lines
@tag MaterialType Unlit
@queue 4000
@property float _ZTest 4

@pass Lines ForwardOnly
@blend SrcAlpha OneMinusSrcAlpha
@depth nowrite [_ZTest]
@cull Off
@shared
#include "Engine/object.glsl"
VARYING vec4 tint;

@vertex
void main()
{
    tint = texCoord0;
    gl_Position = eng_MatrixVP * vec4(objectToWorld(position), 1.0);
}

@fragment
layout(location = 0) out vec4 color;
void main() { color = tint; }
