/*
 * Draws canvases and scene texts through cameras on the graphics thread and checks the resulting
 * pixels. Each test builds its scene in a small pipeline, runs one frame of the main loop, and
 * only then draws. Two tests compare the back buffer with a named picture; the third reads single
 * pixels, because there the order of drawing can be told from the colours. The helpers at the end
 * place elements by their lower left corner, counted from the centre of the canvas.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Engine.UI;
using Tests.Rendering;
using Tests.RenderPipeline;
using Tulk;
using Xunit;

namespace Tests.UI;

/// <summary>What cameras draw of the user interface, among the things of the scene and under the overlay.</summary>
public sealed class SceneUIPictureTests(GraphicsThread graphics)
{
    [Fact]
    public void Canvases_and_texts_stand_in_the_scene() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(640, 360);
        // The handle is held until the picture has been compared, since the texts draw with this
        // font up to then.
        AssetHandle<Font> load = AssetSystem.LoadNow<Font>("ded87e369c29f4a4387ff397ff0f0449");
        Font font = load.Result!;
        Camera camera = MakeCamera(pipeline);
        camera.Transform.Position = new Vector3(0, 2.2f, -6);
        camera.Transform.LookAt(new Vector3(0, 0.8f, 0), Vector3.UnitY);
        AddThing(pipeline, PrimitiveKind.Cube, new Vector3(-1.2f, 0.75f, 0), new Color(0.8f, 0.25f, 0.2f));
        AddThing(pipeline, PrimitiveKind.Sphere, new Vector3(1.2f, 0.9f, 0.5f), new Color(0.2f, 0.4f, 0.85f));

        // In the world, turned to the side and half behind the sphere.
        Canvas board = pipeline.Make<Canvas>("board");
        board.Transform.Position = new Vector3(2.2f, 1.2f, 1.2f);
        board.Transform.Rotation = Rotation.FromEuler(new Vector3(0, 25, 0));
        // Turns canvas units into hundredths of a scene unit, so the image of 300 by 120 stands 3
        // wide and 1.2 high.
        board.Transform.LocalScale = new Vector3(0.01f);
        AddImage(board, new Rect(-150, -60, 300, 120), new Color(0.1f, 0.1f, 0.4f, 0.8f));
        AddText(board, font, new Rect(-140, -50, 280, 100), "A board in the world", 40);
        AddMasked(board, new Rect(80, -110, 50, 50));

        // Before the camera, in its lower left part.
        Canvas hud = pipeline.Make<Canvas>("hud");
        hud.RenderMode = CanvasRenderMode.ScreenSpaceCamera;
        hud.WorldCamera = camera;
        hud.PlaneDistance = 2;
        // The frame is 640 by 360 and positions count from its centre, so the left edge is -320
        // and the lower one -180. This image keeps ten pixels from both.
        AddImage(hud, new Rect(-310, -170, 200, 50), new Color(0.5f, 0.5f, 0.5f));
        AddText(hud, font, new Rect(-305, -165, 190, 40), "Before the camera", 20);
        AddMasked(hud, new Rect(-100, -170, 50, 50));

        // Over the finished frame: the same grey must come out.
        Canvas overlay = pipeline.Make<Canvas>("overlay");
        overlay.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        AddImage(overlay, new Rect(110, -170, 200, 50), new Color(0.5f, 0.5f, 0.5f));
        AddText(overlay, font, new Rect(115, -165, 190, 40), "Over the frame", 20);

        TextMesh name = pipeline.Make<TextMesh>("name");
        name.Transform.Position = new Vector3(-1.2f, 2, 0);
        name.Font = font;
        name.FontSize = 40;
        name.CharacterSize = 0.1f;
        // The text stands on its position and grows upwards, centred over the cube, which has the
        // same x of -1.2.
        name.Anchor = TextAnchor.LowerCenter;
        name.Color = new Color(1, 0.9f, 0.2f);
        // Latin and Chinese characters in one string, so both have to come from the same font
        // asset.
        name.Text = "Cube 方块";

        DistanceFieldSceneText sharp = pipeline.Make<DistanceFieldSceneText>("sharp");
        sharp.Transform.Position = new Vector3(1.2f, 2.3f, 0.5f);
        sharp.Transform.LocalScale = new Vector3(0.012f);
        sharp.Font = new DistanceFieldFont { Source = font };
        sharp.Alignment = TextAnchor.MiddleCenter;
        sharp.Wraps = false;
        sharp.Content = "Sphere";

        // The frame has to run before the drawing, and the comparison reads the back buffer that
        // the drawing has filled.
        MainLoop.RunFrame(0.01f);
        PipelineHarness.Draw();
        PictureComparison.AssertLike(BackBuffer.Texture, "ui-scene");
        load.Release();
    });

    /// <summary>
    /// Images overlap so that a wrong order shows in the pixels. Image i covers everything from
    /// column i to the right edge, and the next one leaves just column i of it visible. Column 7
    /// must therefore have a red of 35; had image 7 been drawn after image 8, column 8 would show
    /// 35 instead of 40.
    /// </summary>
    [Fact]
    public void Many_elements_before_a_camera_keep_their_order() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(64, 36);
        Canvas canvas = pipeline.Make<Canvas>();
        canvas.RenderMode = CanvasRenderMode.ScreenSpaceCamera;
        canvas.WorldCamera = pipeline.Make<Camera>();

        // Each begins a pixel further to the right. Two textures in turn: one draw each.
        var gray = new Texture2D(1, 1);
        // The pixel is white despite the variable's name, so this texture leaves the tint as it is
        // and the red in the picture depends on the image's number alone.
        gray.SetPixel(0, 0, Color.White);
        gray.Apply();
        for (int i = 0; i < 50; i++)
        {
            // The left edge moves by one and the width shrinks by one, so the right edge stays at
            // 32, the border of the 64 pixels.
            RawImage image = Add<RawImage>(canvas, new Rect(i - 32, -18, 64 - i, 36));
            image.Texture = i % 2 == 0 ? Texture2D.White : gray;
            // The highest value is 49 * 5 = 245, which still fits a byte.
            image.Color = new Color32((byte)(i * 5), 0, 0);
        }

        MainLoop.RunFrame(0.01f);
        // Skips 18 rows of 64 pixels, so the first 50 entries are the left part of a row in the
        // middle of the picture. The tolerance of one below allows for rounding.
        Color32[] row = PipelineHarness.Draw()[(18 * 64)..];
        Assert.All(Enumerable.Range(0, 50), i => Assert.InRange(row[i].R, i * 5 - 1, i * 5 + 1));
        // Made here and not through the pipeline, so the test destroys it itself.
        EngineObject.DestroyImmediate(gray);
    });

    [Fact]
    public void Texts_in_the_scene_are_readable_at_12_to_60_pixels() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(640, 360);
        AssetHandle<Font> load = AssetSystem.LoadNow<Font>("ded87e369c29f4a4387ff397ff0f0449");
        var distanceFont = new DistanceFieldFont { Source = load.Result };
        Camera camera = MakeCamera(pipeline);
        camera.Transform.Position = new Vector3(0, 0, -10);
        camera.Orthographic = true;
        camera.OrthographicSize = 18; // ten pixels to a unit

        // One unit below the upper edge at 18, which is ten pixels.
        float top = 17;
        foreach (int size in new[] { 12, 16, 24, 40, 60 })
        {
            TextMesh plain = pipeline.Make<TextMesh>();
            plain.Transform.Position = new Vector3(-31, top, 0);
            plain.Font = load.Result;
            plain.FontSize = size;
            plain.Text = $"H<b>g</b> 字体 {size}";

            DistanceFieldSceneText sharp = pipeline.Make<DistanceFieldSceneText>();
            sharp.Transform.Position = new Vector3(2, top, 0);
            // At ten pixels to a unit, a scale of 0.1 makes one unit of the text one pixel, so the
            // font size is the size in pixels.
            sharp.Transform.LocalScale = new Vector3(0.1f);
            // Hangs the text from its upper left corner, so that it starts at the height given and
            // extends downwards.
            sharp.RectTransform!.Pivot = new Vector2(0, 1);
            sharp.Font = distanceFont;
            sharp.FontSize = size;
            sharp.Wraps = false;
            sharp.Content = $"Hg 字体 {size}";
            // Moves down by 1.4 times the font size in pixels: 16.8 pixels, or 1.68 units, after
            // size 12. All five rows end near -4.3, well above the overlay text, whose box starts
            // 75 pixels below the centre, at -7.5 in these units.
            top -= size * 0.14f;
        }

        Canvas overlay = pipeline.Make<Canvas>();
        overlay.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        EngineText colored = Add<EngineText>(overlay, new Rect(-310, -175, 620, 100));
        colored.Font = load.Result;
        colored.FontSize = 60;
        colored.Content = "Changed corners";
        // Four vertices make up a character, so the first two of each four turn yellow and the
        // other two red. The changed vertex is a copy and has to be written back; its other values
        // stay as they were.
        colored.OnPouplateMeshAction = static mesh =>
        {
            for (int i = 0; i < mesh.VertexCount; i++)
                mesh[i] = mesh[i] with { Color = i % 4 < 2 ? new Color32(255, 230, 60) : new Color32(230, 40, 20) };
        };

        MainLoop.RunFrame(0.01f);
        PipelineHarness.Draw();
        PictureComparison.AssertLike(BackBuffer.Texture, "ui-scene-texts");
        load.Release();
    });

    private static Camera MakeCamera(PipelineHarness pipeline)
    {
        Camera camera = pipeline.Make<Camera>();
        // A plain colour keeps the background the same whatever sky a scene might have.
        camera.ClearMode = CameraClearMode.SolidColor;
        camera.BackgroundColor = new Color(0.1f, 0.2f, 0.3f);
        return camera;
    }

    /// <summary>Without light, so that the picture stays when the light of scenes changes.</summary>
    private static void AddThing(PipelineHarness pipeline, PrimitiveKind kind, Vector3 place, Color color)
    {
        MeshRenderer renderer = pipeline.Make<MeshRenderer>();
        renderer.GameObject.AddComponent<MeshFilter>()!.SharedMesh = PrimitiveMeshes.Get(kind);
        renderer.Transform.Position = place;
        renderer.Transform.LocalScale = new Vector3(1.6f);
        renderer.SharedMaterial = new Material(Shader.Find("Drovan/Unlit")!) { Color = color };
    }

    private static void AddImage(Canvas canvas, Rect place, Color color) => Add<RawImage>(canvas, place).Color = color;

    /// <summary>A light square that shows a quarter of a red one.</summary>
    private static void AddMasked(Canvas canvas, Rect place)
    {
        RawImage mask = Add<RawImage>(canvas, place);
        mask.GameObject.AddComponent<Mask>();
        RawImage masked = Add<RawImage>(canvas, new Rect(Vector2.Zero, place.Size));
        // The position of zero now counts from the centre of the mask, and the pivot is the lower
        // left corner. Of a square of 50, only its lower left 25 by 25 falls inside the mask, in
        // the mask's upper right quarter.
        masked.Transform.SetParent(mask.Transform, worldPositionStays: false);
        masked.Color = new Color(0.8f, 0.1f, 0.1f);
    }

    private static void AddText(Canvas canvas, Font font, Rect place, string content, int size)
    {
        Engine.UI.Text text = Add<Engine.UI.Text>(canvas, place);
        text.Font = font;
        text.FontSize = size;
        text.Alignment = TextAnchor.MiddleCenter;
        text.Content = content;
    }

    private static T Add<T>(Canvas canvas, Rect place) where T : Graphic
    {
        T element = new GameObject(typeof(T).Name).AddComponent<T>()!;
        // The element takes on the canvas's scale and rotation instead of keeping its own size in
        // the world; the board with its scale of 0.01 depends on that.
        element.Transform.SetParent(canvas.Transform, worldPositionStays: false);
        element.RectTransform!.Pivot = Vector2.Zero;
        element.RectTransform.AnchoredPosition = place.Min;
        element.RectTransform.SizeDelta = place.Size;
        return element;
    }
}
