// An image with a rectangular hole, as around the button that a tutorial points at. GetUICutOutPos sets the rectangle.
@shader UI/CutOut
@tag MaterialType Unlit
@queue 3000
@property texture _MainTex white main
@property vector _ClipRect -1e9 -1e9 1e9 1e9
@property vector _RectPivot 0 0 0 0
@property vector _RectPivotOffset 0.5 0.5 0 0
@property float _RectWidth 0
@property float _RectHeight 0

@keywords UI_LINEAR_TO_SRGB

@common
#include "UI/canvas.glsl"

@pass Default ForwardOnly
@cull Off
@depth nowrite LessEqual
@blend SrcAlpha OneMinusSrcAlpha One OneMinusSrcAlpha

@vertex
void main() { placeOnCanvas(); }

@fragment
uniform sampler2D _MainTex;
uniform vec4 _RectPivot; // in pixels of the screen
uniform vec4 _RectPivotOffset; // where the pivot lies in the rectangle, 0 to 1
uniform float _RectWidth;
uniform float _RectHeight;
layout(location = 0) out vec4 color;
void main()
{
    vec2 size = vec2(_RectWidth, _RectHeight);
    vec2 fromCorner = gl_FragCoord.xy - _RectPivot.xy + _RectPivotOffset.xy * size;
    if (all(greaterThanEqual(fromCorner, vec2(0.0))) && all(lessThan(fromCorner, size)))
        discard;
    color = textureColor(texture(_MainTex, uv)) * elementColor(tint);
    color.a *= insideClip();
}
