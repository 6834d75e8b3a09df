/*
 * Checks components that alter how a graphic is drawn by looking at the result on its
 * CanvasRenderer instead of at pixels. AddImage supplies an image with a 64 by 32 sprite, Corners
 * runs the stage and unrolls the mesh into triangle corners, and Area sums these with their sign.
 * The last two tests look at materials and at animator triggers instead.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Engine.UI;
using Ostrel.Fight.Com;
using Sorrel;
using Tests.Assets;
using Xunit;

namespace Tests.UI;

/// <summary>The components that change how a graphic looks.</summary>
public sealed class EffectTests : IDisposable
{
    private readonly WidgetStage _stage = new();
    private readonly Texture2D _texture = new(64, 32);

    public void Dispose()
    {
        _stage.Dispose();
        EngineObject.DestroyImmediate(_texture);
    }

    private Image AddImage(float width, float height, ImageType type = ImageType.Simple, float border = 0)
    {
        var image = _stage.Add<Image>(new Rect(100, 100, width, height));
        (image.Sprite, image.Type) = (Sprite.Create(_texture, new Rect(0, 0, 64, 32), Vector2.Zero, border: new Vector4(border)), type);
        return image;
    }

    /// <summary>Three for each triangle.</summary>
    private UIVertex[] Corners(Graphic graphic)
    {
        // The mesh is rebuilt during a run, so changes made just before are missed without it.
        _stage.Run();
        UIVertex[] vertices = graphic.CanvasRenderer.Vertices.ToArray();
        return [.. graphic.CanvasRenderer.Indices.ToArray().Select(index => vertices[index])];
    }

    /// <summary>A triangle that faces the other way counts against the others.</summary>
    private float Area(Graphic graphic) =>
        Corners(graphic).Chunk(3).Sum(t => Vector3.Cross(t[2].Position - t[0].Position, t[1].Position - t[0].Position).Z / 2);

    [Theory]
    [InlineData(0.5f, 15, 0x9E)]
    [InlineData(1, 30, 0xFF)]
    [InlineData(1.2f, 30, 0xFF)]
    public void A_circle_is_coloured_up_to_its_fill_and_hit_inside_only(float fill, int colored, byte gray)
    {
        var circle = _stage.Add<CircleImage>(new Rect(100, 100, 100, 50));
        (circle.m_FillPercent, circle.Color, circle.RectTransform!.Pivot) = (fill, new Color(1, 0, 0), Vector2.Zero);
        // Thirty triangles of radius 50 make up the circle, each with half of 50 * 50 * sin(12°).
        // The radius is half the width, although the rectangle is only 50 high.
        Assert.Equal(15 * 50 * 50 * MathF.Sin(MathF.Tau / 30), Area(circle), 0.1f);
        Color32[] colors = [.. circle.CanvasRenderer.Vertices.ToArray().Select(vertex => vertex.Color)];
        // The first vertex is the centre. The red ones that follow it are the filled part: 0.5 of
        // 30 is 15, and a fill of 1.2 counts as 1.
        Assert.Equal((new Color32(gray, gray, gray), colored), (colors[0], colors.Skip(1).TakeWhile(color => color.G == 0).Count()));
        Assert.True(circle.IsRaycastLocationValid(WidgetStage.PointOf(circle, 1, 0.5f), null));
        // This point lies 48 across and 24 up from the centre, about 53.7 away and so outside the
        // radius, though inside the rectangle.
        Assert.False(circle.IsRaycastLocationValid(WidgetStage.PointOf(circle, 0.98f, 0.98f), null));
    }

    [Theory]
    [InlineData(40, ImageType.Simple, 6, 40, 3600)] // the radius is cut to 20
    [InlineData(40, ImageType.Simple, 0, 20, 3200)]
    [InlineData(40, ImageType.Sliced, 6, 4, 4000)]
    [InlineData(0, ImageType.Simple, 6, 4, 0)]
    public void Corners_of_a_simple_image_are_rounded(float height, ImageType type, int triangles, int vertices, float area)
    {
        Image image = AddImage(100, height, type);
        RoundedImageModifier rounded = image.GameObject.AddComponent<RoundedImageModifier>()!;
        (rounded.Radius, rounded.TriangleNum) = (30, triangles);
        // With radius 20 and six triangles for each corner the area is about 3642, just within the
        // tolerance of 3600. Zero triangles count as one, which gives 2400 + 4 * 200 = 3200. The
        // sliced and the empty image keep their plain four vertices.
        Assert.Equal(area, Area(image), 43f);
        Assert.Equal(vertices, image.CanvasRenderer.VertexCount);
        // Rounding must not shift the picture: x from -50 to 50 still maps evenly to 0 to 1.
        Assert.All(Corners(image), corner => Assert.Equal(corner.Position.X / 100 + 0.5f, corner.TexCoord0.X, 1e-5f));
    }

    /// <param name="expected">Where the sprite's lower left corner is seen.</param>
    [Theory]
    [InlineData(MirrorType.Horizontal, false, "-50,-20 50,-20")]
    [InlineData(MirrorType.Horizontal, true, "-50,-20 50,20")]
    [InlineData(MirrorType.Vertical, false, "-50,-20 -50,20")]
    [InlineData(MirrorType.Quarter, true, "-50,-20 -50,20 50,-20 50,20")]
    public void Mirrored_copies_fill_the_rectangle_and_face_the_same_way(MirrorType type, bool isReversed, string expected)
    {
        Image image = AddImage(100, 40);
        UIMirror mirror = image.GameObject.AddComponent<UIMirror>()!;
        // Builds the mesh with the default settings first, so the change below must trigger a
        // rebuild by itself.
        _stage.Run();
        (mirror.mirrorType, mirror.isReversed) = (type, isReversed);
        // A copy that faced the other way would be subtracted and leave less than 100 * 40.
        Assert.Equal(4000, Area(image));
        Assert.Equal(expected, string.Join(' ', Corners(image).Where(c => c.TexCoord0 == Vector4.Zero).Select(c => $"{c.Position.X},{c.Position.Y}").Distinct().Order()));
        mirror.SetNativeSize();
        // The sprite's 64 by 32 doubles along each mirrored axis, so Quarter gives 128 by 64.
        Assert.Equal(new Vector2(type == MirrorType.Vertical ? 64 : 128, type == MirrorType.Horizontal ? 32 : 64), image.RectTransform!.Rect.Size);
    }

    [Fact]
    public void A_mirrored_sliced_image_keeps_its_outer_border_and_every_other_tile_is_turned()
    {
        Image sliced = AddImage(100, 40, ImageType.Sliced, border: 8), tiled = AddImage(192, 32, ImageType.Tiled);
        sliced.GameObject.AddComponent<UIMirror>();
        tiled.GameObject.AddComponent<UIMirror>();
        // The outer border keeps its 8 units, from -50 to -42, while the inner one at the seam is
        // halved to 4.
        Assert.Equal([-50, -42, -4, 0, 4, 42, 50], Corners(sliced).Select(corner => corner.Position.X).Distinct().Order());
        // The width of 192 holds three tiles of six corners each; the middle one starts at the
        // sprite's other side.
        Assert.Equal([0, 1, 0], Corners(tiled).Chunk(6).Select(tile => tile[0].TexCoord0.X));
    }

    [Fact]
    public void Values_of_the_hidden_renderer_reach_the_graphics_own_material()
    {
        Image image = AddImage(10, 10);
        MeshRenderer renderer = image.GameObject.AddComponent<MeshRenderer>()!;
        GraphicAnimation animation = image.GameObject.AddComponent<GraphicAnimation>()!;
        _stage.Add<GraphicAnimation>(default); // has neither
        // Only the second entry is expected to arrive; the type of the first is one that is not
        // carried over.
        animation.m_AnimatedProperties = [new AnimatableProperty { m_Name = "_Skipped", m_Type = 5 }, new AnimatableProperty { m_Name = "_Glow", m_Type = 3 }];
        int glow = Shader.PropertyToId("_Glow"), skipped = Shader.PropertyToId("_Skipped");
        var values = new MaterialPropertyBlock();
        values.SetFloat(glow, 0.5f);
        values.SetFloat(skipped, 0.5f);
        renderer.SetPropertyBlock(values);
        using var log = new LogCapture();
        _stage.Run();
        animation.material = Graphic.DefaultMaterial;
        _stage.Run();

        Material copy = image.CanvasRenderer.GetMaterial()!;
        // The value must land in a copy: the shared default material stays at 0. The mesh renderer
        // only holds the values and is switched off.
        Assert.Equal((0.5f, 0, 0, false), (copy.GetFloat(glow), copy.GetFloat(skipped), Graphic.DefaultMaterial!.GetFloat(glow), renderer.Enabled));
        EngineObject.DestroyImmediate(animation);
        _stage.Run();
        // The variable still holds a reference, so this relies on the engine's == treating a
        // destroyed object as null; Assert.Null would not do.
        Assert.True(copy == null);
        Assert.Empty(log.Errors);
    }

    [Fact]
    public void An_animated_control_leaves_only_the_trigger_of_its_state_set()
    {
        using var content = new ContentFolder(("states.asset", """
            { "class": "AnimatorController", "Layers": [ { "States": [ { "Name": "Rest" } ] } ],
              "Parameters": [ { "Name": "Highlighted", "Type": "Trigger" }, { "Name": "Pressed", "Type": "Trigger" } ] }
            """));
        var button = _stage.Add<Button>(default);
        var data = new PointerEventData(null);
        button.Transition = SelectableTransition.Animation;
        Animator animator = button.GameObject.AddComponent<Animator>()!;
        animator.Controller = content.Load<AnimatorController>("states");
        button.OnPointerEnter(data);
        Assert.True(animator.GetBool("Highlighted"));
        button.OnPointerDown(data);
        // Without trigger names the release must neither throw nor touch the animator, so Pressed
        // stays set from the press before.
        button.AnimationTriggers = null;
        button.OnPointerUp(data);
        Assert.Equal((false, true), (animator.GetBool("Highlighted"), animator.GetBool("Pressed")));
    }
}
