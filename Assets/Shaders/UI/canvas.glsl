// What all shaders of the user interface share. Vertices stand in the space of the root canvas, as does the clip rectangle.
#include "Engine/object.glsl"

VARYING vec4 tint;
VARYING vec2 uv;
VARYING vec2 canvasPosition;

#ifdef VERTEX_STAGE
void placeOnCanvas()
{
    tint = vertexColor;
    uv = texCoord0.xy;
    canvasPosition = position.xy;
    gl_Position = eng_MatrixVP * vec4(objectToWorld(position), 1.0);
}
#else
uniform vec4 _ClipRect; // left, bottom, right, top
uniform vec4 _ClipSoftness;
uniform float _UIProjectIsLinear;

// Colours of elements are given in sRGB, and so is what a canvas over the finished frame writes. In between, a project
// that computes in linear colours gets them linear from its textures and wants them so in the scene.
vec3 toSrgb(vec3 c) { return mix(c * 12.92, 1.055 * pow(c, vec3(1.0 / 2.4)) - 0.055, step(0.0031308, c)); }
vec3 toLinear(vec3 c) { return mix(c / 12.92, pow((c + 0.055) / 1.055, vec3(2.4)), step(0.04045, c)); }

vec4 textureColor(vec4 c)
{
#ifdef UI_LINEAR_TO_SRGB
    c.rgb = toSrgb(c.rgb);
#endif
    return c;
}

vec4 elementColor(vec4 c)
{
#ifndef UI_LINEAR_TO_SRGB
    if (_UIProjectIsLinear > 0.5)
        c.rgb = toLinear(c.rgb);
#endif
    return c;
}

// 1 inside the clip rectangle, 0 outside, with a ramp as wide as the softness.
float insideClip()
{
    vec2 inside = min(canvasPosition - _ClipRect.xy, _ClipRect.zw - canvasPosition);
    vec2 part = clamp(inside / max(_ClipSoftness.xy, vec2(0.001)), 0.0, 1.0);
    return part.x * part.y;
}
#endif
