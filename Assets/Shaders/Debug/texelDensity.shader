// The colour of the band in which a surface's texels for a unit of the world lie, with a checker of eight texels a square.
// The density is measured at each pixel, so the share of the texture that the mesh uses (_UVRect) is not needed.
@shader Drovan/TexelDensity
@property texture _MainDensityTex white optional
@property vector _TexTillingOffset 1 1 0 0

@pass TexelDensity
@shared
#include "Engine/object.glsl"
VARYING vec3 world;
VARYING vec2 uv;

@vertex
uniform vec4 _TexTillingOffset;

void main()
{
    world = objectToWorld(position);
    uv = texCoord0.xy * _TexTillingOffset.xy + _TexTillingOffset.zw;
    gl_Position = eng_MatrixVP * vec4(world, 1.0);
}

@fragment
#include "Engine/colors.glsl"
uniform vec4 _TexelDefaultColor;
uniform vec4 _TexelDensityColor[10];
uniform vec4 _TexelDensityRange[10];
uniform int _TexelDensityArrayLength;
uniform sampler2D _MainDensityTex;
uniform sampler2D _DensityTex;
layout(location = 0) out vec4 color;

void main()
{
    color = _TexelDefaultColor;
#ifdef HAS_MainDensityTex
    vec2 texel = uv * vec2(textureSize(_MainDensityTex, 0));
    float texelArea = abs(determinant(mat2(dFdx(texel), dFdy(texel))));
    float density = sqrt(texelArea / length(cross(dFdx(world), dFdy(world))));
    for (int i = _TexelDensityArrayLength - 1; i >= 0; i--)
    {
        if (density >= _TexelDensityRange[i].x && density <= _TexelDensityRange[i].y)
            color = vec4(toProjectColor(_TexelDensityColor[i].rgb), 1.0);
    }
    color.rgb *= texture(_DensityTex, texel / 16.0).rgb;
#endif
}
