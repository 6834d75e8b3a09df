// Letters from a texture that holds the distance to their edge, which lies at 0.5.
@shader UI/DistanceField
@tag MaterialType Unlit
@queue 3000
@property texture _MainTex white main
@property vector _ClipRect -1e9 -1e9 1e9 1e9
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

// How much of the pixel lies within an edge, from four places of it: small letters have strokes thinner than a pixel.
float cover(vec4 distances, float edge, float blur) { return dot(smoothstep(edge - blur, edge + blur, distances), vec4(0.25)); }

void main()
{
    vec2 right = dFdx(uv) * 0.25, up = dFdy(uv) * 0.25;
    vec4 distances = vec4(
        texture(_MainTex, uv - right - up).a, texture(_MainTex, uv + right - up).a,
        texture(_MainTex, uv - right + up).a, texture(_MainTex, uv + right + up).a);
    float blur = max(fwidth(dot(distances, vec4(0.25))) * 0.5, 0.001);
    float face = cover(distances, 0.5, blur);
    float shape = cover(distances, 0.5 - _OutlineWidth, blur);
    vec4 inside = elementColor(_FaceColor * tint);
    vec4 outside = elementColor(vec4(_OutlineColor.rgb, _OutlineColor.a * tint.a));
    color = mix(outside, inside, min(face / max(shape, 0.001), 1.0)); // of what is covered: without an outline, all is face
    color.a *= shape * insideClip();
    if (color.a < 0.001)
        discard;
}
