/*
 * Checks single pixels of UI graphics whose shader values are changed by an animation or by code
 * while a mask is at work. Both tests run inside graphics.Run, share GlowShader, draw with
 * CanvasPictureTests.DrawScreen and read the result back from BackBuffer.Texture. The first plays
 * a clip through an Animator and expects the shared material to stay untouched. The second changes
 * the material after a first picture and expects the change to arrive without loss of the mask.
 */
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
    /// <summary>
    /// Puts two signals into one pixel: the tint, and green that _Glow adds near _Middle. Stencil
    /// and colour mask are read from properties, so a mask can set them on a material.
    /// </summary>
    private const string GlowShader = """
        @shader Tests/Glow
        @queue 3000
        @property color _Tint 0 0 1 1
        @property vector _Middle 0.5 0.5 0 0
        @property float _Glow 0
        @property vector _ClipRect -1e9 -1e9 1e9 1e9
        @property float _Stencil 0
        @property float _StencilComp 8
        @property float _ColorMask 15
        @common
        #include "UI/canvas.glsl"
        @pass Default ForwardOnly
        @cull Off
        @depth nowrite Always
        @stencil ref=[_Stencil] compare=[_StencilComp]
        @colormask [_ColorMask]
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
        // The curves drive just the red of the tint and the X of the middle; blue and Y have to
        // come from the material.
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
            // Time adds up over the calls: with the Animator on, 0.2 and then 1 second end at 1.2,
            // behind the last key at 1.
            for (int i = 0; i < 10; i++)
                MainLoop.RunFrame(seconds / 10);
            CanvasPictureTests.DrawScreen();
            Color32[] picture = Pictures.Read(BackBuffer.Texture);
            // The pixels lie row after row, so a point is found at y * width + x.
            Color32 At(Vector2 point) => picture[(int)point.Y * Screen.Width + (int)point.X];
            return (At(WidgetStage.PointOf(badge, 0.25f)), At(WidgetStage.PointOf(badge, 0.9f)));
        }

        // Before a clip plays, the graphic looks like its material.
        SceneFile.Get<Animator>("Badge").Enabled = false;
        Assert.Equal((new Color32(0, 0, 255, 255), new Color32(0, 0, 255, 255)), After(0.2f));
        SceneFile.Get<Animator>("Badge").Enabled = true;

        // The parts without a curve are the material's, also while the curve says what the material has anyway.
        Assert.Equal((new Color32(0, 0, 255, 255), new Color32(0, 0, 255, 255)), After(0.2f));
        // Red from the curve and blue from the material give magenta at 0.9; at 0.25, where
        // _Middle.X lies, the glow adds green and makes it white.
        Assert.Equal((new Color32(255, 255, 255, 255), new Color32(255, 0, 255, 255)), After(1));
        // The animated value must not end up in the material that others may share.
        Assert.Equal(0, material.GetFloat(Shader.PropertyToId("_Glow")));
        Assert.Empty(scene.Log.Errors);
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_graphic_with_a_stencil_follows_its_material(bool isTheMask) => graphics.Run(() =>
    {
        using var stage = new WidgetStage();
        RawImage frame = stage.Add<RawImage>(new Rect(100, 100, 400, 200));
        frame.GameObject.AddComponent<Mask>();
        // The child is 400 high in a frame of 200, so (300, 400) is inside the child's own
        // rectangle but outside the mask.
        RawImage badge = isTheMask ? frame : stage.Add<RawImage>(new Rect(0, 0, 400, 400), frame);
        Material material = badge.Material = new Material(TestShaders.Make(GlowShader));
        Color32 SeenAt(int x, int y)
        {
            stage.Run();
            CanvasPictureTests.DrawScreen();
            return Pictures.Read(BackBuffer.Texture)[y * Screen.Width + x];
        }

        Color32 outside = SeenAt(300, 400);
        badge.MaterialForRendering!.SetFloat("_Glow", 1); // as an animation does; it must outlive the change of another value
        material.SetColor("_Tint", new Color(1, 0, 0, 1));
        // Moves the glow to (300, 200), which is 100 above the lower edge: 100 / 200 = 0.5 of the
        // frame, 100 / 400 = 0.25 of the child.
        material.SetVector("_Middle", new Vector4(0.5f, isTheMask ? 0.5f : 0.25f, 0, 0));
        Assert.Equal((new Color32(255, 255, 0, 255), outside), (SeenAt(300, 200), SeenAt(300, 400)));

        // With the parts turned, the red tint (1, 0, 0) is drawn as (0, 0, 1); the glow, still 1,
        // adds green, which gives (0, 255, 255).
        material.Shader = TestShaders.Make(GlowShader.Replace("Tests/Glow", "Tests/Turned").Replace("_Tint.rgb", "_Tint.gbr"));
        material.EnableKeyword("SHINY");
        material.SetFloat("_Stencil", 4); // the mask's own values stay
        Assert.Equal((new Color32(0, 255, 255, 255), outside), (SeenAt(300, 200), SeenAt(300, 400)));
        Assert.True(badge.CanvasRenderer.GetMaterial()!.IsKeywordEnabled("SHINY"));
    });
}
