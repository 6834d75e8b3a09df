// A picture of the surroundings.
@shader Sky/Cube
@queue 1000
@property texture _Tex gray main
@property color _Tint 1 1 1 1 main
@property float _Exposure 1
@property float _Rotation 0

@pass Sky
@cull Off
@depth nowrite LessEqual
@shared
#include "skyVertex.glsl"

@fragment
uniform samplerCube _Tex;
uniform vec4 _Tint;
uniform float _Exposure;
uniform float _Rotation; // in degrees about the vertical
layout(location = 0) out vec4 color;

void main()
{
    float angle = radians(_Rotation);
    vec2 turned = vec2(direction.x * cos(angle) - direction.z * sin(angle), direction.x * sin(angle) + direction.z * cos(angle));
    color = vec4(texture(_Tex, vec3(turned.x, direction.y, turned.y)).rgb * _Tint.rgb * _Exposure, 1.0);
}
