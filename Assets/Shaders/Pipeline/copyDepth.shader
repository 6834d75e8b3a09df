// Copies the camera's depth into a texture of numbers, or into another depth texture.
@shader Drovan/CopyDepth
@property float _ColorMask 15

@pass CopyDepth
@keywords _DEPTH_MSAA_2 _DEPTH_MSAA_4 _DEPTH_MSAA_8 _BILINEAR_2 _BILINEAR_4 _BOX_4 _OUTPUT_DEPTH
@cull Off
@colormask [_ColorMask]
@depth write Always
@shared
#include "fullScreen.glsl"

@fragment
uniform int _DepthDownSampleFactor;

#if defined(_DEPTH_MSAA_8)
#define SAMPLES 8
#elif defined(_DEPTH_MSAA_4)
#define SAMPLES 4
#elif defined(_DEPTH_MSAA_2)
#define SAMPLES 2
#endif

#ifdef SAMPLES
uniform sampler2DMS _CameraDepthAttachment;
ivec2 lastPixel() { return textureSize(_CameraDepthAttachment) - 1; }

// The nearest sample: what stands in front keeps its edge.
float depthAt(ivec2 pixel)
{
    float nearest = 1.0;
    for (int i = 0; i < SAMPLES; i++)
        nearest = min(nearest, texelFetch(_CameraDepthAttachment, min(pixel, lastPixel()), i).r);
    return nearest;
}
#else
uniform sampler2D _CameraDepthAttachment;
ivec2 lastPixel() { return textureSize(_CameraDepthAttachment, 0) - 1; }
float depthAt(ivec2 pixel) { return texelFetch(_CameraDepthAttachment, min(pixel, lastPixel()), 0).r; }
#endif

#ifndef _OUTPUT_DEPTH
layout(location = 0) out float color;
#endif

// The mean of a square of pixels.
float meanDepth(ivec2 corner, int width)
{
    float sum = 0.0;
    for (int y = 0; y < width; y++)
        for (int x = 0; x < width; x++)
            sum += depthAt(corner + ivec2(x, y));
    return sum / float(width * width);
}

void main()
{
    ivec2 corner = ivec2(gl_FragCoord.xy) * _DepthDownSampleFactor;
#if defined(_BOX_4)
    float depth = meanDepth(corner, 4);
#elif defined(_BILINEAR_4)
    float depth = meanDepth(corner + 1, 2); // the middle of the square
#elif defined(_BILINEAR_2)
    float depth = meanDepth(corner, 2);
#else
    float depth = depthAt(corner);
#endif
#ifdef _OUTPUT_DEPTH
    gl_FragDepth = depth;
#else
    color = depth;
#endif
}
