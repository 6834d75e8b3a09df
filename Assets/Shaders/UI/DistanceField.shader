// Letters from a texture that holds the distance to their edge, which lies at 0.5.
@shader UI/DistanceField
@tag MaterialType Unlit
@queue 3000
@property texture _MainTex white main
@property float _Stencil 0
@property float _StencilOp 0
@property float _StencilComp 8
@property float _StencilReadMask 255
@property float _StencilWriteMask 255
@property float _ColorMask 15
@property color _FaceColor 1 1 1 1
@property color _OutlineColor 0 0 0 1
@property float _OutlineWidth 0

@keywords UI_LINEAR_TO_SRGB

@common
#include "UI/canvas.glsl"

@pass Default ForwardOnly
@cull Off
@depth nowrite LessEqual
@blend SrcAlpha OneMinusSrcAlpha One OneMinusSrcAlpha
@colormask [_ColorMask]
@stencil ref=[_Stencil] read=[_StencilReadMask] write=[_StencilWriteMask] compare=[_StencilComp] pass=[_StencilOp]

@vertex
void main() { placeOnCanvas(); }

@fragment
uniform sampler2D _MainTex;
uniform vec4 _FaceColor;
uniform vec4 _OutlineColor;
uniform float _OutlineWidth; // 0 to 0.5: from the edge to the end of the distances
layout(location = 0) out vec4 color;
void main()
{
    float distance = texture(_MainTex, uv).a;
    float blur = max(fwidth(distance) * 0.7, 0.001); // about one pixel, whatever the size
    float middle = 0.5 - 0.3 * min(blur, 0.2); // thin strokes of small letters would fade away
    float face = smoothstep(middle - blur, middle + blur, distance);
    float edge = middle - _OutlineWidth;
    float shape = smoothstep(edge - blur, edge + blur, distance);
    vec4 inside = elementColor(_FaceColor * tint);
    vec4 outside = elementColor(vec4(_OutlineColor.rgb, _OutlineColor.a * tint.a));
    color = mix(outside, inside, face);
    color.a *= shape * insideClip();
    if (color.a < 0.001)
        discard;
}
