// A round spot at each corner of a triangle, hidden or not. Spots add up.
@shader Drovan/VertexDensity
@property float _Contribution 0.05
@property float _PointSize 0.1

@pass VertexDensity
@corners
@blend One One
@depth nowrite Always
@cull Off

@vertex
#include "Engine/object.glsl"
uniform float _PointSize;

void main()
{
    gl_Position = eng_MatrixVP * vec4(objectToWorld(position), 1.0);
    gl_PointSize = max(_PointSize * glstate_matrix_projection[1][1] * _ScreenParams.y * 0.5 / gl_Position.w, 1.0);
}

@fragment
uniform float _Contribution;
layout(location = 0) out vec4 color;
void main() { color = vec4(distance(gl_PointCoord, vec2(0.5)) <= 0.5 ? _Contribution : 0.0); }
