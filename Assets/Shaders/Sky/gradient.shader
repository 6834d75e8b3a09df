// A clear sky with a sun: from the horizon to the top, and a plain ground below.
@shader Sky/Gradient
@queue 1000
@property color _HorizonColor 0.72 0.82 0.92 1
@property color _ZenithColor 0.25 0.46 0.78 1 main
@property color _GroundColor 0.35 0.34 0.32 1
@property float _Exposure 1
@property float _SunSize 0.04

@pass Sky
@cull Off
@depth nowrite LessEqual
@shared
#include "skyVertex.glsl"

@fragment
uniform vec4 _HorizonColor;
uniform vec4 _ZenithColor;
uniform vec4 _GroundColor;
uniform vec4 _MainLightPosition;
uniform vec4 _MainLightColor;
uniform float _Exposure;
uniform float _SunSize;
layout(location = 0) out vec4 color;

void main()
{
    vec3 d = normalize(direction);
    vec3 sky = mix(_HorizonColor.rgb, _ZenithColor.rgb, sqrt(clamp(d.y, 0.0, 1.0)));
    vec3 result = mix(_GroundColor.rgb, sky, smoothstep(-0.02, 0.0, d.y));
    if (_SunSize > 0.0)
        result += _MainLightColor.rgb * (1.0 - smoothstep(_SunSize * 0.6, _SunSize, distance(d, _MainLightPosition.xyz)));
    color = vec4(result * _Exposure, 1.0);
}
