using System.Numerics;
using Engine;
using Engine.Rendering;
using Engine.UI;
using Tests.Rendering;
using Tests.SceneComponents;
using Xunit;

namespace Tests.UI;

public sealed class AnimatedGraphicTests(GraphicsThread graphics)
{
    private const string GlowShader = """
        @shader Tests/Glow
        @queue 3000
        @property color _Tint 0 0 1 1
        @property vector _Middle 0.5 0.5 0 0
        @property float _Glow 0
        @property vector _ClipRect -1e9 -1e9 1e9 1e9
        @property float _Stencil 0
        @property float _StencilComp 8
        @common
        #include "UI/canvas.glsl"
        @pass Default ForwardOnly
        @cull Off
        @depth nowrite Always
        @stencil ref=[_Stencil] compare=[_StencilComp]
        @vertex
        void main() { placeOnCanvas(); }
        @fragment
        uniform vec4 _Tint;
        uniform vec4 _Middle;
        uniform float _Glow;
        layout(location = 0) out vec4 color;
        void main() { color = vec4(_Tint.rgb + vec3(0, _Glow * smoothstep(0.4, 0.05, distance(uv, _Middle.xy)), 0), _Tint.a); }
        """;

    [Theory]
    [InlineData("RectMask2D")]
    [InlineData("Mask")]
    public void A_clip_makes_a_graphic_glow(string mask) => graphics.Run(() =>
    {
        using var scene = new SceneFile($$"""
            { "components": [ { "class": "Canvas", "RenderMode": "ScreenSpaceOverlay" } ], "children": [
              { "components": [ { "class": "RectTransform", "SizeDelta": [400, 300] }, { "class": "Image" }, { "class": "{{mask}}" } ], "children": [
                { "name": "Badge", "components": [ { "class": "RectTransform", "SizeDelta": [400, 400] }, { "class": "RawImage" }, { "class": "MeshRenderer" },
                  { "class": "Animator", "Controller": { "class": "AnimatorController", "Layers": [ { "States": [ { "Name": "Glow", "Clip": { "class": "AnimationClip",
                    "Curves": [
                      { "Class": "MeshRenderer", "Property": "MaterialValue._Glow", "Keys": [ { "Time": 0.5, "Value": 0 }, { "Time": 1, "Value": 1 } ] },
                      { "Class": "MeshRenderer", "Property": "MaterialValue._Tint.R", "Keys": [ { "Time": 0.5, "Value": 0 }, { "Time": 1, "Value": 1 } ] },
                      { "Class": "MeshRenderer", "Property": "MaterialValue._Middle.X", "Keys": [ { "Time": 0, "Value": 0.25 } ] } ] } } ] } ] } },
                  { "class": "GraphicAnimation", "m_AnimatedProperties": [
                    { "m_Name": "_Glow", "m_Type": 2 }, { "m_Name": "_Tint", "m_Type": 0 }, { "m_Name": "_Middle", "m_Type": 1 } ] } ] } ] } ] }
            """);
        var material = new Material(TestShaders.Make(GlowShader));
        SceneFile.Get<Sorrel.GraphicAnimation>("Badge").material = material;
        Graphic badge = SceneFile.Get<Graphic>("Badge");
        (Color32 Left, Color32 Right) After(float seconds)
        {
            for (int i = 0; i < 10; i++)
                MainLoop.RunFrame(seconds / 10);
            CanvasPictureTests.DrawScreen();
            Color32[] picture = Pictures.Read(BackBuffer.Texture);
            Color32 At(Vector2 point) => picture[(int)point.Y * Screen.Width + (int)point.X];
            return (At(WidgetStage.PointOf(badge, 0.25f)), At(WidgetStage.PointOf(badge, 0.9f)));
        }

        // The parts without a curve are the material's, also while the curve says what the material has anyway.
        Assert.Equal((new Color32(0, 0, 255, 255), new Color32(0, 0, 255, 255)), After(0.2f));
        Assert.Equal((new Color32(255, 255, 255, 255), new Color32(255, 0, 255, 255)), After(1));
        Assert.Equal(0, material.GetFloat(Shader.PropertyToId("_Glow")));
        Assert.Empty(scene.Log.Errors);
    });
}
