/*
 * Checks the mesh, the hit test and the colour fade of an Image that shows a 64 by 32 sprite on an
 * overlay canvas. The left half of the picture is transparent, which lets the pointer tests tell
 * its two sides apart. Canvas.UpdateAll rebuilds the geometry, so it has to run between a change
 * and a look at the vertices.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.UI;

public sealed class ImageTests : IDisposable
{
    private readonly Canvas _canvas = new GameObject("canvas").AddComponent<Canvas>()!;
    private readonly Image _image = new GameObject("image").AddComponent<Image>()!;
    private readonly Texture2D _texture = new(64, 32);

    public ImageTests()
    {
        _canvas.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        _image.Transform.SetParent(_canvas.Transform, worldPositionStays: false);

        // The left half is transparent.
        for (int i = 0; i < 64 * 32; i++)
            _texture.SetPixel(i % 64, i / 64, new Color(1, 1, 1, i % 64 < 32 ? 0 : 1));
        _texture.Apply();
        _image.Sprite = Sprite.Create(_texture, new Rect(0, 0, 64, 32), new Vector2(0.5f));
    }

    public void Dispose()
    {
        // The image is a child of the canvas and goes with it; the texture belongs to no object in
        // the scene and is destroyed by itself.
        EngineObject.DestroyImmediate(_canvas.GameObject);
        EngineObject.DestroyImmediate(_texture);
    }

    [Fact]
    public void Takes_the_size_and_the_shape_of_its_sprite()
    {
        _image.SetNativeSize();
        Assert.Equal(new Vector2(64, 32), _image.RectTransform!.Rect.Size);
        Assert.Equal((64f, 32f), (_image.PreferredWidth, _image.PreferredHeight));
        _image.RectTransform.SizeDelta = new Vector2(100, 100);
        _image.PreserveAspect = true;
        Canvas.UpdateAll();
        // A 2 to 1 sprite in a 100 by 100 rectangle is drawn 100 by 50 around the centre, which
        // gives the corners (-50, -25) and (50, 25).
        Assert.Equal(new Vector3(-50, -25, 0), _image.CanvasRenderer.Vertices[0].Position);
        Assert.Equal(new Vector3(50, 25, 0), _image.CanvasRenderer.Vertices[2].Position);
    }

    [Theory]
    [InlineData(128, 0.5f, 2)]
    [InlineData(130, 0.5f, 3)]
    [InlineData(1e6f, 0.5f, 64)]
    [InlineData(4096, 1e6f, 64)] // so far out that floats lie further apart than tiles
    [InlineData(float.PositiveInfinity, 0, 0)]
    public void Tiles_cover_the_width_and_are_never_too_many(float width, float pivot, int tiles)
    {
        _image.Type = ImageType.Tiled;
        (_image.RectTransform!.SizeDelta, _image.RectTransform.Pivot) = (new Vector2(width, 32), new Vector2(pivot, 0));
        Canvas.UpdateAll();
        // A tile has four vertices and is 64 wide. A width of 130 needs a third, cut tile; 1e6
        // would need 15625 and is held at 64; an infinite width draws nothing. Even at the cap the
        // last tile must end at the right edge.
        Assert.Equal(4 * tiles, _image.CanvasRenderer.VertexCount);
        if (tiles > 0)
            Assert.Equal(_image.RectTransform.Rect.Max.X, _image.CanvasRenderer.Vertices[^1].Position.X);
    }

    [Fact]
    public void Transparent_places_can_let_pointers_through()
    {
        Canvas.UpdateAll();
        var center = new Vector2(Screen.Width, Screen.Height) / 2;
        Vector2 left = center - new Vector2(20, 0), right = center + new Vector2(20, 0);
        Assert.True(_image.Raycast(left, null) && _image.Raycast(right, null));
        _image.AlphaHitThreshold = 0.5f;
        // In a rectangle 100 wide, 20 left of the centre falls on column 19 of the picture, with
        // alpha 0, and 20 right of it on column 44, with alpha 1.
        Assert.Equal((false, true), (_image.Raycast(left, null), _image.Raycast(right, null)));
    }

    [Fact]
    public void A_picture_that_cannot_be_read_stops_all_pointers_and_says_so_once()
    {
        _texture.Apply(makeNoLongerReadable: true);
        _image.AlphaHitThreshold = 0.5f;
        Canvas.UpdateAll();
        using var log = new LogCapture();
        var transparent = new Vector2(Screen.Width / 2 - 20, Screen.Height / 2);
        // With readable pixels this spot would let the pointer through. Without them it counts as
        // hit, and the second try adds no further error.
        Assert.True(_image.Raycast(transparent, null) && _image.Raycast(transparent, null));
        Assert.Single(log.Errors);
    }

    [Fact]
    public void Colours_fade_over_time()
    {
        _image.CrossFadeColor(new Color(0, 0, 0, 0), 1, ignoreTimeScale: true, useAlpha: true, useRgb: false);
        for (int i = 0; i < 5; i++)
            MainLoop.RunFrame(0.1f);
        Assert.Equal(0.5f, _image.CanvasRenderer.Color.A, 0.01f);
        // The fade works on the renderer's colour: red stays at 1 because useRgb is off, and the
        // image's own colour stays white.
        Assert.Equal((1f, Color.White), (_image.CanvasRenderer.Color.R, _image.Color));
        // Six more frames make 1.1 s, so rounding in the summed steps cannot leave the fade short
        // of its end.
        for (int i = 0; i < 6; i++)
            MainLoop.RunFrame(0.1f);
        Assert.Equal(0, _image.CanvasRenderer.Color.A);
    }
}
