// Makes a picture four times smaller: each pixel is the mean of 4 by 4.
@shader Drovan/BoxSampling
@property float _SampleOffset 2

@pass Box
@cull Off
@depth nowrite Always
@shared
#include "fullScreen.glsl"

@fragment
uniform sampler2D _SourceTex;
uniform float _SourceTex_dynamicScale;
uniform float _SampleOffset; // width of the pattern in source pixels
layout(location = 0) out vec4 color;

void main()
{
    // Each reading lies between four pixels and gives their mean.
    vec2 size = vec2(textureSize(_SourceTex, 0));
    vec2 apart = 0.5 * _SampleOffset / size;
    vec4 sum = vec4(0.0);
    for (int i = 0; i < 4; i++)
    {
        vec2 place = uv * _SourceTex_dynamicScale + apart * vec2((i & 1) * 2 - 1, (i >> 1) * 2 - 1);
        sum += textureLod(_SourceTex, usedPart(place / _SourceTex_dynamicScale, size, _SourceTex_dynamicScale), 0.0);
    }
    color = sum * 0.25;
}
