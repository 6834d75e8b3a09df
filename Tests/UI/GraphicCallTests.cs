/*
 * Sends the calls that a script would make, with integer handles in place of objects, and checks
 * what they do to one image on an overlay canvas. HandleOf turns an engine object into a handle,
 * Call.To(...).With(...).Send() delivers the call, and Read decodes its result. Calls back into
 * the script and logged errors pile up until TakeCalls or TakeErrors fetches them, so tests empty
 * these lists before the step that they want to observe.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.UI;

public sealed class GraphicCallTests : ScriptTest
{
    private readonly Canvas _canvas = new GameObject("canvas").AddComponent<Canvas>()!;
    private readonly Image _image = new GameObject("image").AddComponent<Image>()!;

    public GraphicCallTests()
    {
        _canvas.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        _image.Transform.SetParent(_canvas.Transform, worldPositionStays: false);
    }

    [Fact]
    public void The_script_hears_of_marks_inside_the_call_that_makes_them()
    {
        int image = HandleOf(_image);
        Call.To(MethodSigCS.Graphic_RegisterGraphicCallBack).With(image).With(7).With(8).With(9).Send();
        // Drops what was recorded so far, so that the next list holds just the calls that the
        // marks cause.
        TakeCalls();
        Call.To(MethodSigCS.Graphic_SetVerticesDirty).With(image).Send();
        Assert.Equal(["CallbackInvokeManaged 8"], TakeCalls());
        Call.To(MethodSigCS.Graphic_SetAllDirty).With(image).Send();
        // One mark of everything reports once per kind, in the order of registration: 7, then 8
        // for vertices, then 9 for the material.
        Assert.Equal(["CallbackInvokeManaged 7", "CallbackInvokeManaged 8", "CallbackInvokeManaged 9"], TakeCalls());

        // A second registration adds to the first and does not replace it, so 9 and 19 are both
        // called, the older one first.
        Call.To(MethodSigCS.Graphic_RegisterGraphicCallBack).With(image).With(17).With(18).With(19).Send();
        Call.To(MethodSigCS.Graphic_SetMaterialDirty).With(image).Send();
        Assert.Equal(["CallbackInvokeManaged 9", "CallbackInvokeManaged 19"], TakeCalls());
    }

    [Fact]
    public void The_callbacks_of_a_script_end_with_it()
    {
        int image = HandleOf(_image);
        Call.To(MethodSigCS.Graphic_RegisterGraphicCallBack).With(image).With(7).With(8).With(9).Send();
        ManagedInvokeBridge.Release(skip_script_release: false);
        // Marks the image while no script is running: the callback registered above must not be
        // carried out into a released script.
        _image.MarkAll();
        Assert.True(ManagedInvokeBridge.Setup());
        // Setup may record calls of its own. They are dropped here so that the empty list below
        // speaks for the last MarkAll alone.
        TakeCalls();
        _image.MarkAll();
        Assert.Empty(TakeCalls());
    }

    [Fact]
    public void Culling_is_reported_with_the_new_state()
    {
        int image = HandleOf(_image);
        Call.To(MethodSigCS.MaskableGraphic_RegisterCallBack).With(image).With(5).Send();
        TakeCalls();
        Canvas.UpdateAll();
        // The first rectangle lies far from the image and culls it (01). The second changes
        // nothing and is not reported. The third overlaps the image and brings it back (00). Three
        // calls therefore give two reports.
        foreach (float x in new float[] { 5000, 5000, 0 })
            Call.To(MethodSigCS.MaskableGraphic_Cull).With(image).With(new Rect(x, 0, 10, 10)).With(true).Send();
        Assert.Equal(["CallbackInvokeManaged 5 01", "CallbackInvokeManaged 5 00"], TakeCalls());
    }

    [Fact]
    public void Sprites_stay_and_materials_go_when_the_script_names_none()
    {
        var texture = new Texture2D(4, 4);
        Sprite sprite = Sprite.Create(texture, new Rect(0, 0, 4, 4), Vector2.Zero)!;
        int image = HandleOf(_image), spriteHandle = HandleOf(sprite.ToNativePointer());
        var material = new Material(Graphic.DefaultMaterial!);
        int materialHandle = HandleOf(material.ToNativePointer());

        Call.To(MethodSigCS.Image_SetSprite).With(image).With(spriteHandle).Send();
        // Handle 0 names no sprite, and the call leaves the present one in place. Materials behave
        // differently below, where 0 puts the default material back.
        Call.To(MethodSigCS.Image_SetSprite).With(image).With(0).Send();
        Assert.Same(sprite, _image.Sprite);
        Assert.Equal(
            Call.To(MethodSigCS.Image_GetSprite).With(image).Send().Read<Twin>(),
            Call.To(MethodSigCS.Image_GetOverrideSprite).With(image).Send().Read<Twin>());

        Call.To(MethodSigCS.Graphic_SetMaterial).With(image).With(materialHandle).Send();
        // No object has the handle 9999. The call ends in a logged error before it touches the
        // image, so the material set above is still there.
        Call.To(MethodSigCS.Graphic_SetMaterial).With(image).With(9999).Send();
        Assert.Contains("NullReferenceException", Assert.Single(TakeErrors()));
        Assert.Same(material, _image.Material);
        Call.To(MethodSigCS.Graphic_SetMaterial).With(image).With(0).Send();
        Assert.Same(Graphic.DefaultMaterial, _image.Material);

        // The handles are given back before the objects behind them are destroyed.
        Call.To(MethodSigCS.ObjectFreeWrapper).With(spriteHandle).Send();
        Call.To(MethodSigCS.ObjectFreeWrapper).With(materialHandle).Send();
        EngineObject.DestroyImmediate(material);
        EngineObject.DestroyImmediate(texture);
    }

    [Fact]
    public void A_graphic_stays_in_its_mask_when_another_material_is_modified_for_it()
    {
        // The mask needs a graphic on its own object to draw its shape, hence the RawImage. The
        // image is a child of the canvas and so is drawn with a masked material instead of the
        // default one.
        _canvas.GameObject.AddComponent<RawImage>();
        _canvas.GameObject.AddComponent<Mask>();
        int image = HandleOf(_image), other = HandleOf(new Material(Graphic.DefaultMaterial!).ToNativePointer());
        Canvas.UpdateAll();
        Material? drawn = _image.CanvasRenderer.GetMaterial(0);
        // Asks for a masked variant of a foreign material. The image's own masked material must
        // survive this, so the renderer has to hold the same object after the next update as
        // before.
        Twin modified = Call.To(MethodSigCS.MaskableGraphic_GetModifiedMaterial).With(image).With(other).Send().Read<Twin>();
        Assert.NotEqual(Twin.None, modified);
        Canvas.UpdateAll();
        Assert.True(drawn != null && drawn != Graphic.DefaultMaterial && _image.CanvasRenderer.GetMaterial(0) == drawn);
    }

    [Fact]
    public void Softness_is_kept_in_whole_numbers()
    {
        int mask = HandleOf(_image.GameObject.AddComponent<RectMask2D>()!);
        Call.To(MethodSigCS.RectMask2D_SetSoftness).With(mask).With(new Vector2(2.9f, -1.5f)).Send();
        // The fraction is cut off towards zero: 2.9 becomes 2 and -1.5 becomes -1, where rounding
        // down would give -2. Infinity, tested next, comes back as int.MinValue.
        Assert.Equal(new Vector2(2, -1), Call.To(MethodSigCS.RectMask2D_GetSoftness).With(mask).Send().Read<Vector2>());
        Call.To(MethodSigCS.RectMask2D_SetSoftness).With(mask).With(new Vector2(float.PositiveInfinity, 1)).Send();
        Assert.Equal(new Vector2(int.MinValue, 1), Call.To(MethodSigCS.RectMask2D_GetSoftness).With(mask).Send().Read<Vector2>());
    }

    [Fact]
    public void Points_are_tested_with_a_camera_or_on_the_screen_itself()
    {
        var camera = new GameObject("camera").AddComponent<Camera>()!;
        Canvas.UpdateAll();
        int image = HandleOf(_image), cameraHandle = HandleOf(camera), rect = HandleOf(_image.Transform);
        var center = new Vector2(Screen.Width, Screen.Height) / 2;
        Assert.True(Call.To(MethodSigCS.Graphic_Raycast).With(image).With(center).With(cameraHandle).Send().Read<bool>());
        // Handle 0 stands for no camera, and this call then reports no hit even at the centre of
        // the image. The rectangle test below accepts 0 and takes the point as it is on the
        // screen.
        Assert.False(Call.To(MethodSigCS.Graphic_Raycast).With(image).With(center).With(0).Send().Read<bool>());

        bool Contains(float right, Vector4 offset) => Call.To(MethodSigCS.RectTransformUtility_RectangleContainsScreenPoint)
            .With(rect).With(center + new Vector2(right, 0)).With(0).With(offset).Send().Read<bool>();
        // The image reaches 50 units to either side of the centre, so 40 is inside and 60 is
        // outside. An offset of 20 in Z pulls the right edge in to 30, which leaves 40 outside.
        Assert.Equal((true, false, false), (Contains(40, default), Contains(60, default), Contains(40, new Vector4(0, 0, 20, 0))));
        TakeErrors(); // the type of transforms has no switch
    }

    [Fact]
    public void Rectangles_are_set_by_instance_id()
    {
        int handle = HandleOf(_image.Transform);
        // This wrapper addresses the transform by its instance id, not by the handle used to ask
        // for that id.
        var rect = new Game.Calls.RectTransform(Call.To(MethodSigCS.RectTransform_GetInstanceID).With(handle).Send().Read<int>());
        Canvas.UpdateAll();
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = new Vector2(1, 0);
        rect.Pivot = Vector2.Zero;
        rect.OffsetMin = new Vector2(10, 20);
        rect.OffsetMax = new Vector2(-10, 50);
        // The anchors span the full width, so the width is the screen less 10 on either side, and
        // the height is 50 - 20 = 30. With the pivot at zero the anchored position equals
        // OffsetMin, and SizeDelta is OffsetMax - OffsetMin = (-20, 30).
        Assert.Equal(new Vector4(0, 0, Screen.Width - 20, 30), rect.Rect);
        Assert.Equal((new Vector2(-20, 30), new Vector2(10, 20)), (rect.SizeDelta, rect.AnchoredPosition));
        Assert.Equal(new Vector3(Screen.Width - 10, 50, 0), rect.WorldCorners[2]);
        Assert.Equal(new Vector3(0, 30, 0), rect.LocalCorners[1]);
        rect.SetInsetAndSize(RectEdge.Right, 5, 100);
        rect.SetSize(1, 40);
        rect.AnchoredPosition3D = rect.AnchoredPosition3D with { Z = 3 };
        // The right edge is 5 in from the screen's. SetSize on axis 1 sets the height to 40, and
        // as the pivot is at the bottom, the top comes to 20 + 40 = 60.
        Assert.Equal(new Vector3(Screen.Width - 5, 60, 3), rect.WorldCorners[2]);
        TakeErrors(); // the type of transforms has no switch
    }
}
