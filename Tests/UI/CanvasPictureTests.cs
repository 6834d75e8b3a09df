/*
 * Lays out images, masks and texts on one overlay canvas and compares the whole screen with a
 * stored picture. The tests place elements with Add and AddImage and end in AssertLooksLike, which
 * goes through the graphics thread to AssertScreenLooksLike and DrawScreen. The two static methods
 * do not switch threads, so other test classes call them from inside their own GraphicsThread.Run.
 * Any change of a position, size or colour here needs a new stored picture.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Engine.UI;
using Tests.Rendering;
using Xunit;

namespace Tests.UI;

/// <summary>Canvases as they are seen, compared with stored pictures.</summary>
public sealed class CanvasPictureTests : IDisposable
{
    private readonly GraphicsThread _graphics;
    private readonly GameObject _canvas = new("canvas", typeof(Canvas));
    private readonly Sprite _sprite = MakeSprite();

    public CanvasPictureTests(GraphicsThread graphics)
    {
        _graphics = graphics;
        _canvas.GetComponent<Canvas>()!.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
    }

    /// <summary>
    /// The texture was made by MakeSprite and is not part of the canvas, so it has to be destroyed
    /// separately.
    /// </summary>
    public void Dispose()
    {
        EngineObject.DestroyImmediate(_canvas);
        EngineObject.DestroyImmediate(_sprite.Texture);
    }

    /// <summary>An orange frame of 12 pixels around a gradient.</summary>
    private static Sprite MakeSprite()
    {
        var picture = new Texture2D(64, 64);
        for (int y = 0; y < 64; y++)
        {
            for (int x = 0; x < 64; x++)
            {
                // The last 12 of 64 pixels begin at 52, so the orange frame is as wide as the
                // sprite's border of 12 on all sides.
                bool isFrame = Math.Min(x, y) < 12 || Math.Max(x, y) >= 52;
                picture.SetPixel(x, y, isFrame ? new Color(1, 0.6f, 0.1f) : new Color(x / 64f, y / 64f, 0.5f));
            }
        }
        picture.Apply();
        return Sprite.Create(picture, new Rect(0, 0, 64, 64), new Vector2(0.5f), border: new Vector4(12))!;
    }

    private T Add<T>(Rect place, Transform? parent = null) where T : Graphic
    {
        var element = new GameObject(typeof(T).Name, typeof(T));
        var rect = (RectTransform)element.Transform;
        rect.SetParent(parent.Alive() ?? _canvas.Transform, worldPositionStays: false);
        // With anchors and pivot at zero, a place counts from the lower left corner of the parent,
        // and SizeDelta is the full size.
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.Zero;
        rect.AnchoredPosition = place.Min;
        rect.SizeDelta = place.Size;
        return element.GetComponent<T>()!;
    }

    private Image AddImage(Rect place, ImageType type)
    {
        Image image = Add<Image>(place);
        image.Sprite = _sprite;
        image.Type = type;
        return image;
    }

    private void AssertLooksLike(string picture) => _graphics.Run(() => AssertScreenLooksLike(picture));

    internal static void AssertScreenLooksLike(string picture)
    {
        DrawScreen();
        PictureComparison.AssertLike(BackBuffer.Texture, picture);
    }

    /// <summary>Draws all canvases that lie on the screen.</summary>
    internal static void DrawScreen()
    {
        // Colour, depth and stencil are cleared before the canvases are drawn, or marks of an
        // earlier picture, such as a mask's stencil, would show in this one.
        CommandBuffer clear = CommandBuffer.Get("Clear");
        clear.SetRenderTarget(BackBuffer.Texture);
        clear.ClearRenderTarget(ClearFlags.Color | ClearFlags.Depth | ClearFlags.Stencil, new Color(0.1f, 0.2f, 0.3f));
        var context = new RenderContext();
        context.Execute(clear);
        clear.Release();
        // Meshes and materials must be up to date before OverlayDrawing uses them; no frame of the
        // main loop has to run for that.
        Canvas.UpdateAll();
        OverlayDrawing.Draw(context);
    }

    [Fact]
    public void Images_and_masks()
    {
        float left = 10;
        foreach (ImageType type in Enum.GetValues<ImageType>())
        {
            AddImage(new Rect(left, 560, 150, 100), type).FillAmount = 0.7f;
            // 150 wide and a gap of 10; the fill methods below go on in the same row with 100 and
            // 10.
            left += 160;
        }
        foreach (FillMethod method in Enum.GetValues<FillMethod>())
        {
            Image image = AddImage(new Rect(left, 560, 100, 100), ImageType.Filled);
            image.FillMethod = method;
            image.FillAmount = 0.3f;
            left += 110;
        }

        Image mask = AddImage(new Rect(20, 340, 160, 160), ImageType.Filled);
        mask.FillAmount = 0.8f;
        mask.GameObject.AddComponent<Mask>();
        // Reaches from 40 to 240 in a mask 160 wide and starts 20 below it, so the mask has to cut
        // it on the right and at the bottom.
        Add<RawImage>(new Rect(40, -20, 200, 120), mask.Transform);
        RawImage clip = Add<RawImage>(new Rect(220, 340, 160, 160));
        clip.Color = new Color(0.3f, 0.3f, 0.3f);
        clip.GameObject.AddComponent<RectMask2D>()!.Softness = new Vector2Int(20, 20);
        Add<RawImage>(new Rect(40, -20, 200, 120), clip.Transform).Color = new Color(0, 1, 0);
        AssertLooksLike("ui-images");
    }

    [Fact]
    public void Texts_of_both_kinds()
    {
        AssetHandle<Font> load = AssetSystem.LoadNow<Font>("ded87e369c29f4a4387ff397ff0f0449");
        Font font = load.Result!;
        var distanceFont = new DistanceFieldFont { Source = font };
        float top = 710;
        foreach (int size in new[] { 12, 16, 24, 40, 60 })
        {
            // Each size takes two lines of 1.4 times its height, one per kind of text. The sizes
            // add up to 152, so the rows run from 710 down to 710 - 2.8 * 152 = 284.4.
            float height = size * 1.4f;
            Engine.UI.Text text = Add<Engine.UI.Text>(new Rect(10, top - height, 1260, height));
            text.Font = font;
            text.FontSize = size;
            text.Content = $"Hamburg, <b>bold</b> <i>italic</i> <color=yellow>AVA</color> 中文字体 {size}";
            text.HorizontalOverflow = HorizontalWrapMode.Overflow;
            top -= height;
            var sharp = Add<DistanceFieldUIText>(new Rect(10, top - height, 1260, height));
            sharp.Font = distanceFont;
            sharp.FontSize = size;
            sharp.Content = $"Hamburg, sharp <color=yellow>AVA</color> 中文字体 {size}";
            top -= height;
        }
        AssertLooksLike("ui-texts");
        // The font is still needed while the picture is drawn, so it is released last.
        load.Release();
    }
}
