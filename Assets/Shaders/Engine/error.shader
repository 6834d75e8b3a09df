// Takes the place of a shader that has faults.
@shader Hidden/Error
@tag MaterialType Unlit

@pass Error ForwardOnly
@cull Off

@vertex
#include "Engine/object.glsl"
void main() { gl_Position = eng_MatrixVP * vec4(objectToWorld(position), 1.0); }

@fragment
layout(location = 0) out vec4 color;
void main() { color = vec4(1.0, 0.0, 1.0, 1.0); }
