// Images and texts on a canvas.
@shader UI/Default
@tag MaterialType Unlit
@queue 3000
@property texture _MainTex white main
@property texture _AlphaTex white
@property vector _ClipRect -1e9 -1e9 1e9 1e9
@property float _Stencil 0
@property float _StencilOp 0
@property float _StencilComp 8
@property float _StencilReadMask 255
@property float _StencilWriteMask 255
@property float _ColorMask 15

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
uniform sampler2D _AlphaTex; // the alpha of textures that have none, in red
layout(location = 0) out vec4 color;
void main()
{
    color = textureColor(texture(_MainTex, uv)) * elementColor(tint);
    color.a *= texture(_AlphaTex, uv).r * insideClip();
    if (color.a < 0.001)
        discard; // what is not seen must not become part of a mask
}
