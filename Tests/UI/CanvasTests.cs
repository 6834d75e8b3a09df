/*
 * Checks canvases without looking at pixels: the depth of elements, the layers, draws and meshes
 * of a canvas's Painter, scaling, sorting and the fit to the screen. A test changes the tree or a
 * property, mostly calls Canvas.UpdateAll to bring the drawing data up to date, and then reads it;
 * where an effect must come at once, the call is left out on purpose. Several tests destroy
 * objects from a VerticesMarked or CullStateChanged listener, in the middle of the engine's own
 * work. The screen's resolution and the sorting layers are static, so tests that change them set
 * them back.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.UI;

/// <summary>What canvases draw, and in which order.</summary>
public sealed class CanvasTests : IDisposable
{
    /// <summary>
    /// Holds the objects that Dispose destroys after the test; elements below them go along, so Add
    /// does not list its own.
    /// </summary>
    private readonly List<GameObject> _objects = [];
    private readonly Canvas _canvas;

    /// <summary>
    /// The test framework makes a new instance for each test case, so every case starts with a
    /// fresh overlay canvas.
    /// </summary>
    public CanvasTests() => _canvas = MakeCanvas("canvas");

    public void Dispose()
    {
        // Some tests have destroyed an entry by now or put it below another, so an object may be
        // destroyed here a second time.
        foreach (GameObject made in _objects)
            EngineObject.DestroyImmediate(made);
    }

    private Canvas MakeCanvas(string name)
    {
        var canvas = new GameObject(name).AddComponent<Canvas>()!;
        canvas.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        _objects.Add(canvas.GameObject);
        return canvas;
    }

    private static RawImage Add(string name, Transform parent)
    {
        RawImage image = new GameObject(name).AddComponent<RawImage>()!;
        image.Transform.SetParent(parent, worldPositionStays: false);
        return image;
    }

    [Fact]
    public void A_listener_may_destroy_the_element_that_is_being_switched_on()
    {
        using var log = new LogCapture();
        RawImage image = Add("image", _canvas.Transform);
        image.Enabled = false;
        // Switching the image on marks its vertices, so the object is destroyed while its own
        // Enabled setter is still at work.
        image.VerticesMarked += () => EngineObject.DestroyImmediate(image.GameObject);
        image.Enabled = true;
        Canvas.UpdateAll();
        Assert.Empty(log.Errors);
        Assert.Equal(0, VertexCount(_canvas));
    }

    [Fact]
    public void A_listener_may_destroy_the_element_that_goes_to_another_parent()
    {
        RawImage image = Add("image", _canvas.Transform);
        image.RectTransform!.Stretch();
        image.VerticesMarked += () => EngineObject.DestroyImmediate(image.GameObject);
        image.Transform.SetParent(null, worldPositionStays: false);
        // The variable still holds a reference; the engine's comparison with null is what tells
        // that the object is destroyed.
        Assert.True(image == null);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_listener_may_take_away_an_element_whose_parent_gets_a_rectangle(bool isDestroyed)
    {
        var parent = new GameObject("parent");
        parent.Transform.SetParent(_canvas.Transform, worldPositionStays: false);
        RawImage image = Add("image", parent.Transform), last = Add("last", parent.Transform);
        // A stretched element takes its size from its parent, so the rectangle that the parent
        // gets below changes it and calls the listener.
        image.RectTransform!.Stretch();
        last.RectTransform!.Stretch();
        image.VerticesMarked += () =>
        {
            if (isDestroyed)
                EngineObject.DestroyImmediate(image.GameObject);
            else
                image.Transform.SetParent(_canvas.Transform, worldPositionStays: false);
        };
        // Takes the place of the plain Transform, and the children are told of it. The listener
        // removes the first child during that walk, and the second must still be reached.
        RectTransform rect = parent.AddComponent<RectTransform>()!;
        // Just the last child is left, and being stretched it has the parent's full size; a child
        // that was skipped would keep its old one.
        Assert.Equal((1, rect.Rect.Size), (rect.ChildCount, last.RectTransform.Rect.Size));
    }

    [Theory]
    [InlineData(typeof(RawImage))]
    [InlineData(typeof(DistanceFieldSceneText))]
    public void A_culled_graphic_may_be_destroyed_by_a_listener_while_it_is_switched_off(Type kind)
    {
        using var log = new LogCapture();
        Transform window = Add("window", _canvas.Transform).GameObject.AddComponent<RectMask2D>()!.Transform;
        var graphic = new GameObject("far", kind).GetComponent<MaskableGraphic>()!;
        graphic.Transform.SetParent(window, worldPositionStays: false);
        (graphic.Transform.LocalPosition, graphic.IsMaskingGraphic) = (new Vector3(5000, 0, 0), true);
        // The graphic lies 5000 units away from the window, so this update culls it. Without that,
        // switching it off would not change the cull state and the listener would not run.
        Canvas.UpdateAll();
        graphic.CullStateChanged.Add(_ => EngineObject.DestroyImmediate(graphic.GameObject));
        graphic.Enabled = false;
        Assert.True(graphic == null);
        Assert.Empty(log.Errors);
    }

    [Fact]
    public void Elements_are_drawn_in_the_order_of_the_tree_as_it_changes()
    {
        RawImage a = Add("a", _canvas.Transform), b = Add("b", _canvas.Transform), c = Add("c", b.Transform);
        // Depth counts parents before children and siblings in order: a, b, c. With a moved behind
        // b it is b, c, a, hence (2, 0, 1); with c below a it is b, a, c, hence (1, 0, 2).
        Assert.Equal((0, 1, 2), Depths());
        a.Transform.SiblingIndex = 1;
        Assert.Equal((2, 0, 1), Depths());
        c.Transform.SetParent(a.Transform);
        Assert.Equal((1, 0, 2), Depths());
        b.GameObject.SetActive(false);
        // What is switched off has depth -1, and those behind it move up.
        Assert.Equal((0, -1, 1), Depths());
        c.Transform.SetParent(MakeCanvas("other").Transform);
        // Depth starts at 0 on each root canvas, so a and c may have the same one.
        Assert.Equal((0, -1, 0), Depths());
        a.Transform.SetParent(null);
        Assert.Equal((-1, -1, 0), Depths());
        Assert.Equal(0, VertexCount(_canvas));

        (int A, int B, int C) Depths()
        {
            Canvas.UpdateAll();
            return (a.Depth, b.Depth, c.Depth);
        }
    }

    [Fact]
    public void A_canvas_before_a_moving_camera_keeps_its_mesh()
    {
        Camera camera = new GameObject("camera").AddComponent<Camera>()!;
        _objects.Add(camera.GameObject);
        _canvas.RenderMode = CanvasRenderMode.ScreenSpaceCamera;
        _canvas.WorldCamera = camera;
        RawImage clip = Add("clip", _canvas.Transform), image = Add("image", clip.Transform);
        clip.GameObject.AddComponent<RectMask2D>();
        camera.Transform.Position = new Vector3(900, 40, -700);
        Canvas.UpdateAll();
        // A second update lets everything settle, so that the versions read next do not change for
        // reasons other than the camera.
        Canvas.UpdateAll();
        CanvasLayer layer = Assert.Single(_canvas.Painter.Layers);
        (uint version, uint content) = (layer.Version, layer.Mesh.ContentVersion);

        for (int i = 0; i < 20; i++)
        {
            // The canvas follows the camera, so its elements move in the world but not on the
            // canvas. Neither the mesh nor the clip may be taken as changed by that.
            camera.Transform.Position += new Vector3(0.37f, 0.01f, 0.9f);
            camera.Transform.Rotation = Rotation.FromEuler(new Vector3(3, 17 * i, 0));
            Canvas.UpdateAll();
        }
        Assert.Equal((version, content), (layer.Version, layer.Mesh.ContentVersion));

        // The counter-check: a move on the canvas itself must still give the mesh new content.
        image.Transform.LocalPosition += Vector3.UnitX;
        Canvas.UpdateAll();
        Assert.NotEqual(content, layer.Mesh.ContentVersion);
    }

    [Fact]
    public void Neighbours_that_look_alike_are_one_draw()
    {
        foreach (Texture2D texture in new[] { Texture2D.White, Texture2D.White, Texture2D.Black, Texture2D.White })
            Add("image", _canvas.Transform).Texture = texture;
        Canvas.UpdateAll();
        // A quad has 6 indices. The two white ones join to 12, but the last white one may not join
        // them, as it would then be drawn before the black one.
        Assert.Equal([12, 6, 6], _canvas.Painter.Layers[0].Draws.Select(static d => d.IndexCount));
    }

    /// <summary>The third draw takes back what the mask has written, or others would show what is in this one.</summary>
    [Fact]
    public void A_mask_begins_and_ends_on_a_canvas_that_was_drawn_before()
    {
        RawImage window = Add("window", _canvas.Transform);
        Add("view", window.Transform);
        // Window and view share texture and material and become one draw. The mask then splits
        // them, and each switch must take effect on elements that are already built.
        Assert.Equal(1, DrawCount());
        Mask mask = window.GameObject.AddComponent<Mask>()!;
        Assert.Equal(3, DrawCount());
        mask.Enabled = false;
        Assert.Equal(1, DrawCount());
        mask.Enabled = true;
        Assert.Equal(3, DrawCount());

        int DrawCount()
        {
            Canvas.UpdateAll();
            return _canvas.Painter.Layers[0].Draws.Count;
        }
    }

    [Fact]
    public void Groups_fade_what_is_below_them()
    {
        RawImage image = Add("image", Add("parent", _canvas.Transform).Transform);
        image.Color = new Color(1, 1, 1, 0.5f);
        CanvasGroup outer = _canvas.GameObject.AddComponent<CanvasGroup>()!;
        CanvasGroup inner = image.GameObject.AddComponent<CanvasGroup>()!;
        outer.Alpha = 0.5f;
        inner.Alpha = 0.2f;
        // Groups multiply: 0.5 * 0.2 = 0.1, and with the image's own alpha 0.1 * 0.5 * 255 =
        // 12.75, stored as 13. The inherited alpha is read before DrawnAlpha updates the canvas,
        // so it has to be right at once.
        Assert.Equal((0.1f, 13), (image.CanvasRenderer.InheritedAlpha, DrawnAlpha()));
        inner.IgnoreParentGroups = true;
        // Without the outer group 0.2 is left, and 0.2 * 0.5 * 255 = 25.5 is stored as 26.
        Assert.Equal((0.2f, 26), (image.CanvasRenderer.InheritedAlpha, DrawnAlpha()));
        inner.Alpha = 0;
        Canvas.UpdateAll();
        Assert.Equal(4, VertexCount(_canvas)); // the parent alone

        int DrawnAlpha()
        {
            Canvas.UpdateAll();
            // The image is drawn after its parent, so the last vertex of the mesh belongs to it.
            return _canvas.Painter.Layers[0].Mesh.Colors[^1].A;
        }
    }

    [Fact]
    public void Canvases_are_drawn_by_their_sorting()
    {
        Canvas above = MakeCanvas("above"), below = MakeCanvas("below"), inner = MakeCanvas("inner");
        above.SortingOrder = 5;
        below.SortingOrder = -5;
        inner.Transform.SetParent(below.Transform);
        Canvas.UpdateAll();
        Assert.Equal((2, 0, 1), (above.RenderOrder, below.RenderOrder, _canvas.RenderOrder));
        Assert.Same(below, inner.RootCanvas);
        // A nested canvas is drawn by its root and needs no layer of its own until it overrides
        // the sorting; then the root has one layer for each order.
        Assert.Single(below.Painter.Layers);
        inner.OverrideSorting = true;
        inner.SortingOrder = 9;
        Canvas.UpdateAll();
        Assert.Equal([-5, 9], below.Painter.Layers.Select(static l => l.SortingOrder));
    }

    [Fact]
    public void What_lies_on_a_canvas_that_is_off_is_not_drawn()
    {
        Canvas inner = MakeCanvas("inner");
        inner.Transform.SetParent(_canvas.Transform);
        RawImage image = Add("image", inner.Transform);
        // Switching off either the inner canvas or the one above it has to hide the image.
        foreach (Canvas canvas in new[] { inner, _canvas })
        {
            canvas.Enabled = false;
            Canvas.UpdateAll();
            Assert.Equal((0, -1), (VertexCount(_canvas) + VertexCount(inner), image.Depth));
            canvas.Enabled = true;
            Canvas.UpdateAll();
            // The quad of the inner canvas is found in the mesh of the root, not in its own.
            Assert.Equal((4, 0), (VertexCount(_canvas), image.Depth));
        }
    }

    [Fact]
    public void A_canvas_that_joins_another_leaves_the_scene()
    {
        // The render mode is left at its default, in which the canvas is drawn by a MeshRenderer
        // in the scene.
        var board = new GameObject("board").AddComponent<Canvas>()!;
        _objects.Add(board.GameObject);
        Add("image", board.Transform);
        Canvas.UpdateAll();
        Assert.Equal(1, ShownInScene());
        board.Transform.SetParent(_canvas.Transform);
        Canvas.UpdateAll();
        Assert.Equal(0, ShownInScene());

        // Counts over all registered objects, so a world canvas that another test left behind
        // would be counted too.
        static int ShownInScene() => ObjectRegistry.All<MeshRenderer>().Count(static r => !r.IsDestroyed && r.Name == "Canvas layer");
    }

    [Fact]
    public void A_mask_that_gets_its_graphic_last_masks_too()
    {
        Mask mask = new GameObject("mask").AddComponent<Mask>()!;
        mask.Transform.SetParent(_canvas.Transform);
        RawImage image = Add("image", mask.Transform);
        // Builds the child while the mask has no graphic, so the mask has to notice the graphic
        // that is added afterwards and update the child.
        Canvas.UpdateAll();
        mask.GameObject.AddComponent<RawImage>();
        Canvas.UpdateAll();
        Assert.NotSame(Graphic.DefaultMaterial, image.CanvasRenderer.GetMaterial());
    }

    [Fact]
    public void What_comes_back_into_a_mask_shows_its_changes_at_once()
    {
        RawImage clip = Add("clip", _canvas.Transform), image = Add("image", clip.Transform);
        clip.GameObject.AddComponent<RectMask2D>();
        image.RectTransform!.AnchoredPosition = new Vector2(500, 0);
        Canvas.UpdateAll();
        // Makes sure that the image is really culled, as the test is about a colour that changes
        // while nothing of it is drawn.
        Assert.True(image.CanvasRenderer.Cull);
        image.Color = Color.Black;
        image.RectTransform.AnchoredPosition = Vector2.Zero;
        Canvas.UpdateAll();
        Assert.Equal(new Color32(0, 0, 0), image.CanvasRenderer.Vertices[0].Color);
    }

    [Fact]
    public void Texts_are_drawn_for_the_pixels_they_stand_on()
    {
        AssetHandle<Font> font = AssetSystem.LoadNow<Font>("ded87e369c29f4a4387ff397ff0f0449");
        var text = new GameObject("text").AddComponent<Engine.UI.Text>()!;
        text.Transform.SetParent(_canvas.Transform, worldPositionStays: false);
        (text.Font, text.Content) = (font.Result, "text");
        Canvas.UpdateAll();
        float height = text.Generator.Bounds.Height;
        _canvas.ScaleFactor = 2;
        Canvas.UpdateAll();
        // The generator works in pixels of the screen, so twice the scale gives bounds about twice
        // as high although the text's own size stays the same.
        Assert.Equal(2, text.Generator.Bounds.Height / height, 0.1f);
        font.Release();
    }

    [Fact]
    public void A_callback_may_end_another_canvas_during_the_update()
    {
        Canvas other = MakeCanvas("other");
        RawImage image = Add("image", _canvas.Transform);
        // Ties the image's size to the canvas, so the new resolution marks its vertices and calls
        // the listener in the midst of the update.
        image.RectTransform!.AnchorMax = Vector2.One;
        Canvas.UpdateAll();
        // The listener may run again when the other canvas is already gone, so its GameObject is
        // not asked for then.
        image.VerticesMarked += () => EngineObject.DestroyImmediate(other == null ? null : other.GameObject);
        (int, int) size = (Screen.Width, Screen.Height);
        Screen.SetResolution(800, 100, FullScreenMode.Windowed, default);
        Canvas.UpdateAll();
        // The resolution is set back before the assertion, which would otherwise leave it changed
        // for later tests when it fails.
        Screen.SetResolution(size.Item1, size.Item2, FullScreenMode.Windowed, default);
        Assert.True(other == null);
    }

    [Theory]
    [InlineData(UIScaleMode.ConstantPixelSize, ScreenMatchMode.Expand, 0, 3)]
    [InlineData(UIScaleMode.ScaleWithScreenSize, ScreenMatchMode.Expand, 0, 1)] // 400 x 100 on 800 x 100
    [InlineData(UIScaleMode.ScaleWithScreenSize, ScreenMatchMode.Shrink, 0, 2)]
    [InlineData(UIScaleMode.ScaleWithScreenSize, ScreenMatchMode.MatchWidthOrHeight, 0, 2)]
    [InlineData(UIScaleMode.ScaleWithScreenSize, ScreenMatchMode.MatchWidthOrHeight, 1, 1)]
    [InlineData(UIScaleMode.ScaleWithScreenSize, ScreenMatchMode.MatchWidthOrHeight, 0.5f, 1.41421f)]
    public void A_scaler_fits_the_canvas_to_the_screen(UIScaleMode mode, ScreenMatchMode match, float height, float scale)
    {
        (int, int) size = (Screen.Width, Screen.Height);
        Screen.SetResolution(800, 100, FullScreenMode.Windowed, default);
        CanvasScaler scaler = _canvas.GameObject.AddComponent<CanvasScaler>()!;
        scaler.UiScaleMode = mode;
        scaler.ScaleFactor = 3;
        // The screen is 800 / 400 = 2 times as wide and 100 / 100 = 1 times as high as this.
        // Expand takes the smaller ratio, Shrink the larger one, and a match of 0.5 lies at 2^0.5
        // * 1^0.5 = 1.41421.
        scaler.ReferenceResolution = new Vector2(400, 100);
        scaler.ScreenMatchMode = match;
        scaler.MatchWidthOrHeight = height;
        MainLoop.RunFrame(0.01f);
        Assert.Equal(scale, _canvas.ScaleFactor, 1e-4f);
        // The canvas covers the screen in its own units: at a scale of 2 it is 400 wide.
        Assert.Equal(800 / scale, _canvas.RectTransform.Rect.Width, 1e-2f);
        Screen.SetResolution(size.Item1, size.Item2, FullScreenMode.Windowed, default);
    }

    [Theory]
    [InlineData("shown")]
    [InlineData("hidden")]
    [InlineData("copied hidden")]
    [InlineData("scaled")]
    [InlineData("scaled and hidden again")]
    [InlineData("in a screen that has just grown")]
    [InlineData("in a screen that has just grown, hidden")]
    public void What_is_placed_on_a_new_canvas_stays_there(string canvas)
    {
        Canvas made = MakeCanvas(canvas);
        // The name of a case also decides its setup by how it begins and ends, so it cannot be
        // reworded freely. "scaled and hidden again" ends with "again" and therefore starts out
        // shown.
        made.GameObject.SetActive(!canvas.EndsWith("hidden", StringComparison.Ordinal));
        if (canvas == "copied hidden")
        {
            // The copy replaces the canvas made above and has been hidden from the start, so it
            // has never been active when the image is placed.
            GameObject template = GameObject.CreateTemplate("page");
            template.SetActive(false);
            template.AddComponent<Canvas>()!.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
            made = EngineObject.Instantiate(template).GetComponent<Canvas>()!;
            _objects.Add(made.GameObject);
        }
        if (canvas.StartsWith("scaled", StringComparison.Ordinal))
            made.GameObject.AddComponent<CanvasScaler>()!.ScaleFactor = 2;
        if (canvas.EndsWith("again", StringComparison.Ordinal))
        {
            // Lets the scale take effect once before the canvas is hidden, unlike the plain
            // "scaled" case, in which the image is placed before any update.
            Canvas.UpdateAll();
            made.GameObject.SetActive(false);
        }
        (int, int) size = (Screen.Width, Screen.Height);
        if (canvas.StartsWith("in", StringComparison.Ordinal))
            Screen.SetResolution(1600, 900, FullScreenMode.Windowed, default);
        RawImage image = Add("image", made.Transform);
        // A position in the world depends on the canvas's own place and scale. These must be right
        // already now, or the later fit to the screen would carry the image away.
        image.Transform.Position = new Vector3(260, 90, 0);
        made.GameObject.SetActive(true);
        Canvas.UpdateAll();
        // Read before the resolution is set back, since that fits the canvas anew.
        Vector3 place = image.Transform.Position;
        Screen.SetResolution(size.Item1, size.Item2, FullScreenMode.Windowed, default);
        Assert.Equal(new Vector3(260, 90, 0), place);
    }

    [Theory]
    [InlineData("to the world")]
    [InlineData("under another canvas")]
    [InlineData("as a copy")]
    [InlineData("with its parent")]
    public void A_canvas_that_leaves_the_screen_before_it_was_shown_has_its_own_place(string way)
    {
        Canvas left = _canvas;
        // The screen decides the size while the canvas is an overlay; this one has to be
        // remembered and to come back when the canvas leaves the screen.
        left.RectTransform.SizeDelta = new Vector2(300, 200);
        left.PlaneDistance = 5; // fits the screen once more
        if (way == "to the world")
            left.RenderMode = CanvasRenderMode.WorldSpace;
        else if (way == "under another canvas")
            left.Transform.SetParent(MakeCanvas("other").Transform);
        else if (way == "as a copy")
            left = EngineObject.Instantiate(left, MakeCanvas("other").Transform, worldPositionStays: true);
        else
        {
            var parent = new GameObject("parent");
            _objects.Add(parent);
            left.Transform.SetParent(parent.Transform);
            // The canvas does not move here: it becomes a nested one because its parent turns into
            // a canvas.
            parent.AddComponent<Canvas>();
        }
        Canvas.UpdateAll();
        Assert.Equal((new Vector2(300, 200), Vector3.Zero), (left.RectTransform.Rect.Size, left.Transform.Position));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_canvas_fits_the_screen_at_once_when_the_one_above_it_has_gone(bool isShown)
    {
        var parent = new GameObject("parent", typeof(RectTransform));
        _objects.Add(parent);
        Canvas inner = MakeCanvas("inner");
        inner.GameObject.SetActive(isShown);
        // An overlay canvas fits the screen as soon as it is made, so its size can be read without
        // an update, also while it is hidden.
        Vector2 screen = inner.RectTransform.Rect.Size, own = new(30, 20);
        inner.RectTransform.SizeDelta = own;
        inner.Transform.SetParent(parent.Transform);
        Canvas above = parent.AddComponent<Canvas>()!;
        // Below another canvas its own 30 x 20 holds; when that canvas goes, it is a root again
        // and takes the size of the screen. No update runs in between.
        Assert.Equal(own, inner.RectTransform.Rect.Size);
        EngineObject.DestroyImmediate(above);
        Assert.Equal(screen, inner.RectTransform.Rect.Size);
    }

    [Fact]
    public void What_has_the_same_length_on_every_screen_is_not_built_anew_in_each_frame()
    {
        _canvas.GameObject.AddComponent<CanvasScaler>()!.UiScaleMode = UIScaleMode.ConstantPhysicalSize;
        RawImage image = Add("image", _canvas.Transform);
        Canvas.UpdateAll();
        int builds = 0;
        // Counts from after the first update, which had to build the image; the next one must find
        // nothing to do.
        image.VerticesMarked += () => builds++;
        Canvas.UpdateAll();
        Assert.Equal((0, 75), (builds, _canvas.ReferencePixelsPerUnit)); // 72 points against 96 dots an inch
    }

    [Fact]
    public void A_canvas_whose_new_parent_is_refused_stays_on_the_screen()
    {
        using var log = new LogCapture();
        Vector2 size = _canvas.RectTransform.Rect.Size;
        // The image is a child of the canvas, so this would close a circle in the tree. It is
        // refused with one error, and the canvas must not have given up its fit by then.
        _canvas.Transform.SetParent(Add("image", _canvas.Transform).Transform);
        Assert.Single(log.Errors);
        Assert.Equal(size, _canvas.RectTransform.Rect.Size);
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, true)]
    [InlineData(true, false)]
    public void A_listener_may_destroy_the_canvas_that_takes_its_place_or_is_being_removed(bool isRemoved, bool wasShown)
    {
        using var log = new LogCapture();
        if (wasShown)
            _canvas.RenderMode = CanvasRenderMode.WorldSpace;
        // Stretched, the image follows each change of the canvas's size, which is how the listener
        // comes to run inside the change of mode or the removal.
        RawImage image = Add("image", _canvas.Transform);
        image.RectTransform!.Stretch();
        if (wasShown)
            Canvas.UpdateAll();
        Vector2 size = image.RectTransform.Rect.Size;
        image.VerticesMarked += () =>
        {
            // A canvas that was never shown waits until the size really differs, which is when the
            // removal takes back the fit to the screen; earlier marks are passed over.
            if (wasShown || image.RectTransform.Rect.Size != size)
                EngineObject.DestroyImmediate(_canvas.GameObject);
        };
        if (isRemoved)
            EngineObject.DestroyImmediate(_canvas);
        else
            _canvas.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        Assert.True(_canvas == null && image == null);
        Assert.Empty(log.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_scale_goes_with_its_scaler(bool isHidden)
    {
        CanvasScaler scaler = _canvas.GameObject.AddComponent<CanvasScaler>()!;
        scaler.ScaleFactor = 2;
        Canvas.UpdateAll();
        _canvas.GameObject.SetActive(!isHidden);
        // Hiding the canvas alone does not end the scaling; that takes the scaler being switched
        // off.
        Assert.Equal(2, _canvas.ScaleFactor);
        scaler.Enabled = false;
        Canvas copy = EngineObject.Instantiate(_canvas);
        _objects.Add(copy.GameObject);
        copy.GameObject.SetActive(true);
        _canvas.GameObject.SetActive(true);
        // The factor of 2 came from the scaler and goes back to 1 with it, even when that happens
        // on a hidden canvas, and for a copy made before it is shown again.
        Assert.Equal((1, 1), (_canvas.ScaleFactor, copy.ScaleFactor));
    }

    [Fact]
    public void A_hidden_canvas_and_its_copies_keep_the_scale_that_was_set_once_their_scaler_was_off()
    {
        CanvasScaler scaler = _canvas.GameObject.AddComponent<CanvasScaler>()!;
        scaler.ScaleFactor = 2;
        _canvas.GameObject.SetActive(false);
        scaler.Enabled = false;
        // Set by hand after the scaler was off, so showing the canvas must not reset it to 1 as it
        // does with a factor that came from the scaler.
        _canvas.ScaleFactor = 3;
        Canvas copy = EngineObject.Instantiate(_canvas);
        _objects.Add(copy.GameObject);
        copy.GameObject.SetActive(true);
        _canvas.GameObject.SetActive(true);
        Assert.Equal((3, 3), (_canvas.ScaleFactor, copy.ScaleFactor));
    }

    [Fact]
    public void Elements_snap_to_the_pixels_of_the_screen()
    {
        _canvas.ScaleFactor = 2;
        RawImage image = Add("image", _canvas.Transform);
        image.RectTransform!.SizeDelta = new Vector2(10.2f, 10);
        image.Transform.LocalPosition = new Vector3(0.3f, 0, 0);
        Canvas.UpdateAll();

        // On the screen from 630.4 to 650.8 pixels: 630 to 651.
        Rect snapped = RectTools.PixelAdjust(image.RectTransform, _canvas);
        // In the image's own units around the middle of the screen at 640: (630 - 640) / 2 - 0.3 =
        // -5.3 and (651 - 640) / 2 - 0.3 = 5.2.
        Assert.Equal((-5.3f, 5.2f), (snapped.X, snapped.XMax), new Near(1e-3f));

        // On a canvas that asks for it, elements are built that way, also after a move.
        _canvas.PixelPerfect = true;
        Canvas.UpdateAll();
        Assert.Equal(-5.3f, image.CanvasRenderer.Vertices[0].Position.X, 1e-3f);
        image.Transform.LocalPosition = new Vector3(0.6f, 0, 0);
        Canvas.UpdateAll();
        // The left edge is now at 640 + 2 * (0.6 - 5.1) = 631, already a whole pixel, so the
        // vertex stays at the unsnapped -5.1.
        Assert.Equal(-5.1f, image.CanvasRenderer.Vertices[0].Position.X, 1e-3f); // 631 pixels
    }

    private readonly struct Near(float tolerance) : IEqualityComparer<(float, float)>
    {
        private readonly float _tolerance = tolerance;

        public bool Equals((float, float) x, (float, float) y) => Math.Abs(x.Item1 - y.Item1) < _tolerance && Math.Abs(x.Item2 - y.Item2) < _tolerance;

        /// <summary>
        /// Pairs that are equal within the tolerance need the same hash, which a hash of their
        /// numbers could not promise.
        /// </summary>
        public int GetHashCode((float, float) pair) => 0;
    }

    /// <summary>
    /// Sums over the layers of this canvas's own painter; for a nested canvas the vertices are with
    /// its root. A plain image has 4.
    /// </summary>
    private static int VertexCount(Canvas canvas) => canvas.Painter.Layers.Sum(static l => l.Mesh.VertexCount);

    [Fact]
    public void A_pixel_perfect_canvas_outlives_its_elements()
    {
        using var log = new LogCapture();
        _canvas.PixelPerfect = true;
        RawImage gone = Add("gone", _canvas.Transform), kept = Add("kept", _canvas.Transform);
        Canvas.UpdateAll();
        EngineObject.DestroyImmediate(gone.GameObject);
        Canvas.UpdateAll();
        // The image that is left moves up from depth 1 to 0, so the update has really dropped the
        // destroyed one.
        Assert.Equal(0, kept.Depth);
        Assert.Empty(log.Errors);
    }

    [Fact]
    public void An_update_that_is_asked_for_scales_and_sends_the_channels_that_are_wanted()
    {
        Add("image", _canvas.Transform);
        _canvas.GameObject.AddComponent<CanvasScaler>()!.ScaleFactor = 3;
        _canvas.AdditionalShaderChannels = CanvasShaderChannels.Normal;
        // No frame of the main loop runs here, so the update itself has to apply the scaler.
        Canvas.UpdateAll();
        Assert.Equal(3, _canvas.ScaleFactor);
        Assert.Equal(-Vector3.UnitZ, _canvas.Painter.Layers[0].Mesh.Normals[0]);
    }

    [Fact]
    public void Content_names_the_sorting_layers_that_order_canvases()
    {
        using var content = new Assets.ContentFolder(("layers.asset", """{ "class": "SortingLayerSettings", "Names": ["Far", "Default", "Near"] }"""));
        content.Load<SortingLayerSettings>("layers");
        Canvas far = MakeCanvas("far"), near = MakeCanvas("near");
        (near.SortingLayerName, far.SortingLayerName, far.SortingOrder) = ("Near", "Far", 100);
        Canvas.UpdateAll();
        // The drawing order was settled by the update, so the static layers can be emptied before
        // the assertion without changing it.
        SortingLayers.Set([]);
        Assert.Equal([far, _canvas, near], CanvasUpdates.DrawingOrder);
    }

    [Fact]
    public void No_search_finds_what_draws_a_canvas_in_the_world()
    {
        _canvas.RenderMode = CanvasRenderMode.WorldSpace;
        Add("image", _canvas.Transform);
        Canvas.UpdateAll();
        // The object of this name exists, as the scene's renderers show, but it is internal to the
        // canvas and must not turn up in a search.
        Assert.Null(GameObject.Find("Canvas layer"));
    }

    [Theory]
    [InlineData(typeof(MeshRenderer))]
    [InlineData(typeof(MeshFilter))]
    public void A_text_in_the_scene_outlives_what_draws_it(Type part)
    {
        var scene = new GameObject("scene").AddComponent<DistanceFieldSceneText>()!;
        _objects.Add(scene.GameObject);
        // The text brought the renderer and the filter along itself; now it has to get through an
        // update with one of them missing.
        EngineObject.DestroyImmediate(scene.GameObject.GetComponent(part));
        using var log = new LogCapture();
        Canvas.UpdateAll();
        Assert.Empty(log.Errors);
    }

    [Fact]
    public void A_text_in_the_scene_vanishes_while_it_is_off_and_a_text_takes_its_fonts_material()
    {
        AssetHandle<Font> load = AssetSystem.LoadNow<Font>("ded87e369c29f4a4387ff397ff0f0449");
        Font font = load.Result!;
        Material? ownMaterial = font.Material;
        var scene = new GameObject("scene").AddComponent<DistanceFieldSceneText>()!;
        _objects.Add(scene.GameObject);
        Canvas.UpdateAll();
        scene.Enabled = false;
        // The mesh is taken away as soon as the text is off, without another update.
        Assert.Null(scene.GetComponent<MeshFilter>()!.SharedMesh);

        var text = new GameObject("text").AddComponent<Engine.UI.Text>()!;
        text.Transform.SetParent(_canvas.Transform);
        text.Font = font;
        Canvas.UpdateAll();
        var chosen = new Material(font.Material!);
        font.Material = chosen;
        // The text was built with the font's earlier material, so it has to notice the exchange on
        // a font that it already uses.
        Canvas.UpdateAll();
        Assert.Same(chosen, text.CanvasRenderer.GetMaterial());
        // The font is a loaded asset that others may use, so it gets its own material back before
        // the chosen one is destroyed.
        font.Material = ownMaterial;
        EngineObject.DestroyImmediate(chosen);
        load.Release();
    }
}
