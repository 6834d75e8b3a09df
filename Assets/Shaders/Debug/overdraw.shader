// Each surface adds a little: a pixel goes from dark red over yellow to white as it is drawn again and again.
@shader Drovan/Overdraw
@property float _ZWrite 1
@property float _ZTest 4
@property float _Cull 2

@pass Overdraw
@blend One One
@depth [_ZWrite] [_ZTest]
@cull [_Cull]

@vertex
#include "Engine/object.glsl"
void main() { gl_Position = eng_MatrixVP * vec4(objectToWorld(position), 1.0); }

@fragment
layout(location = 0) out vec4 color;
void main() { color = vec4(0.125, 0.04, 0.02, 0.0); }
