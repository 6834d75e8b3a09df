// The copy of the depth, from 0 to 1, at a place of the picture. It may be smaller than the picture, and partly unused.
uniform sampler2D _CameraDepthTexture;
uniform float _currentDrsScale;

float sceneDepth(vec2 place)
{
    return texelFetch(_CameraDepthTexture, ivec2(place * ceil(_currentDrsScale * vec2(textureSize(_CameraDepthTexture, 0)))), 0).r;
}
