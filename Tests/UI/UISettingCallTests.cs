/*
 * Sends the get and set calls for settings of canvases, graphics and texts and checks that a
 * written value comes back unchanged. Add puts a component on a new child of the shared _canvas,
 * and Keeps makes both message ids from one setting name, then writes and reads. The last two
 * tests cover getters without a fitting component. Keeps finds its ids by name at run time, so a
 * renamed MethodSigCS member shows up as a failing test, not as a compile error.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.UI;

/// <summary>Plain settings of the user interface, as the script reads and writes them.</summary>
public sealed class UISettingCallTests : ScriptTest
{
    private readonly GameObject _canvas = new("canvas", typeof(Canvas), typeof(CanvasScaler), typeof(GraphicRaycaster));

    /// <summary>
    /// Each call makes a new object, so settings tried on one result do not touch another. A T that
    /// the object already has is used before one is added.
    /// </summary>
    private T Add<T>() where T : Component
    {
        var element = new GameObject(typeof(T).Name, typeof(RectTransform));
        element.Transform.SetParent(_canvas.Transform, worldPositionStays: false);
        return element.GetComponent<T>() ?? element.AddComponent<T>()!;
    }

    /// <summary>Writes a setting with the call Area_SetName, reads it with Area_GetName, and finds only this one changed.</summary>
    private void Keeps<T>(Component component, string setting, T value) where T : unmanaged
    {
        // "Canvas_PixelPerfect" becomes Canvas_SetPixelPerfect and Canvas_GetPixelPerfect.
        string[] names = setting.Split('_');
        var set = Enum.Parse<MethodSigCS>($"{names[0]}_Set{names[1]}");
        // A third part names a getter that differs from its setter: "Image_Type_ImageType" becomes
        // Image_SetType and Image_GetImageType.
        var get = Enum.Parse<MethodSigCS>(names.Length == 2 ? $"{names[0]}_Get{names[1]}" : $"{names[0]}_Get{names[2]}");
        int handle = HandleOf(component);
        // A value that is already there would prove nothing about the setter, so each caller must
        // pick one that differs from the current value.
        Assert.False(value.Equals(Call.To(get).With(handle).Send().Read<T>()), $"{setting} has the value of the test before it is set");
        Call.To(set).With(handle).With(value).Send();
        MessageReader answer = Call.To(get).With(handle).Send();
        // The name is part of both tuples only so that a failure shows which setting it was.
        Assert.Equal((setting, value), (setting, answer.Read<T>()));
        // Nothing may follow the value; an answer wider than T fails here although its first bytes
        // are right.
        Assert.True(answer.IsAtEnd, setting);
    }

    [Fact]
    public void Canvases_keep_their_settings()
    {
        Canvas canvas = _canvas.GetComponent<Canvas>()!;
        Keeps(canvas, "Canvas_AdditionalShaderChannels", CanvasShaderChannels.Normal | CanvasShaderChannels.TexCoord1);
        Keeps(canvas, "Canvas_NormalizedSortingGridSize", 0.5f);
        Keeps(canvas, "Canvas_OverridePixelPerfect", true);
        Keeps(canvas, "Canvas_OverrideSorting", true);
        Keeps(canvas, "Canvas_PixelPerfect", true);
        Keeps(canvas, "Canvas_PlaneDistance", 7f);
        Keeps(canvas, "Canvas_ReferencePixelsPerUnit", 50f);
        Keeps(canvas, "Canvas_RenderMode", CanvasRenderMode.ScreenSpaceCamera);
        Keeps(canvas, "Canvas_SortingOrder", 12);
        Keeps(canvas, "Canvas_TargetDisplay", 2);
        Keeps(canvas, "Canvas_VertexColorAlwaysGammaSpace", true);
        Keeps(canvas, "Canvas_UpdateRectTransformForStandalone", StandaloneResize.Disabled);

        CanvasScaler scaler = _canvas.GetComponent<CanvasScaler>()!;
        Keeps(scaler, "CanvasScaler_UIScaleMode", UIScaleMode.ConstantPhysicalSize);
        // The canvas was given the same 50 above. As Keeps first demands another value here, this
        // also shows that the scaler has a setting of its own.
        Keeps(scaler, "CanvasScaler_ReferencePixelsPerUnit", 50f);
        Keeps(scaler, "CanvasScaler_ScaleFactor", 2f);
        Keeps(scaler, "CanvasScaler_ReferenceResolution", new Vector2(1920, 1080));
        Keeps(scaler, "CanvasScaler_ScreenMatchMode", ScreenMatchMode.Shrink);
        Keeps(scaler, "CanvasScaler_MatchWidthOrHeight", 0.25f);
        Keeps(scaler, "CanvasScaler_PhysicalUnit", PhysicalUnit.Picas);
        Keeps(scaler, "CanvasScaler_FallbackScreenDPI", 110f);
        Keeps(scaler, "CanvasScaler_DefaultSpriteDPI", 120f);
        Keeps(scaler, "CanvasScaler_DynamicPixelsPerUnit", 3f);

        GraphicRaycaster raycaster = _canvas.GetComponent<GraphicRaycaster>()!;
        // Passing false implies that the setting starts as true, since Keeps refuses a value that
        // is already there.
        Keeps(raycaster, "GraphicRaycaster_IgnoreReversedGraphics", false);
        Keeps(raycaster, "GraphicRaycaster_BlockingObjects", BlockingObjects.ThreeD);
        Keeps(raycaster, "GraphicRaycaster_BlockingMask", 6);

        CanvasGroup group = Add<CanvasGroup>();
        Keeps(group, "CanvasGroup_Alpha", 0.5f);
        Keeps(group, "CanvasGroup_Interactable", false);
        Keeps(group, "CanvasGroup_BlocksRaycasts", false);
        Keeps(group, "CanvasGroup_IgnoreParentGroups", true);

        CanvasRenderer renderer = Add<CanvasRenderer>();
        Keeps(renderer, "CanvasRenderer_HasPopInstruction", true);
        // The two counts get different numbers, so a getter that read the wrong one would not
        // return the value just written.
        Keeps(renderer, "CanvasRenderer_MaterialCount", 2);
        Keeps(renderer, "CanvasRenderer_PopMaterialCount", 3);
        Keeps(renderer, "CanvasRenderer_CullTransparentMesh", false);
        Keeps(renderer, "CanvasRenderer_Cull", true);
        Keeps(renderer, "CanvasRenderer_ClippingSoftness", new Vector2(3, 4));
        // Four different channels, so a swapped or lost one is noticed. The floats must come back
        // exactly, without rounding to bytes.
        Keeps(renderer, "CanvasRenderer_Color", new Color(0.1f, 0.2f, 0.3f, 0.4f));
    }

    [Fact]
    public void Graphics_keep_their_settings()
    {
        // One Image serves the calls of all three areas: those for Graphic and MaskableGraphic
        // must accept a component derived from them.
        Image image = Add<Image>();
        Keeps(image, "Graphic_Color", new Color(0.1f, 0.2f, 0.3f, 0.4f));
        Keeps(image, "Graphic_RaycastTarget", false);
        Keeps(image, "Graphic_RaycastPadding", new Vector4(1, 2, 3, 4));
        Keeps(image, "MaskableGraphic_Maskable", false);
        Keeps(image, "MaskableGraphic_IsMaskingGraphic", true);
        // The three-part form, because the getter is called GetImageType.
        Keeps(image, "Image_Type_ImageType", ImageType.Tiled);
        Keeps(image, "Image_PreserveAspect", true);
        Keeps(image, "Image_FillCenter", false);
        Keeps(image, "Image_FillMethod", FillMethod.Radial90);
        Keeps(image, "Image_FillAmount", 0.5f);
        Keeps(image, "Image_FillClockwise", false);
        Keeps(image, "Image_FillOrigin", 1);
        Keeps(image, "Image_AlphaHitTestMinimumThreshold", 0.5f);
        Keeps(image, "Image_UseSpriteMesh", true);
        Keeps(image, "Image_PixelsPerUnitMultiplier", 2f);
        Keeps(Add<RawImage>(), "RawImage_UVRect", new Rect(0.1f, 0.2f, 0.3f, 0.4f));
        Keeps(Add<Mask>(), "Mask_ShowMaskGraphic", false);
        // Four different numbers again, so that sides in the wrong order are noticed.
        Keeps(Add<RectMask2D>(), "RectMask2D_Padding", new Vector4(1, 2, 3, 4));
    }

    [Fact]
    public void Texts_keep_their_settings()
    {
        Engine.UI.Text text = Add<Engine.UI.Text>();
        Keeps(text, "Text_SupportRichText", false);
        Keeps(text, "Text_ResizeTextForBestFit", true);
        // The smallest, largest and normal font size are 3, 77 and 33, so writing one into the
        // place of another cannot pass for the right one.
        Keeps(text, "Text_ResizeTextMinSize", 3);
        Keeps(text, "Text_ResizeTextMaxSize", 77);
        Keeps(text, "Text_Alignment", TextAnchor.LowerCenter);
        Keeps(text, "Text_AlignByGeometry", true);
        Keeps(text, "Text_FontSize", 33);
        Keeps(text, "Text_HorizontalOverflow", HorizontalWrapMode.Overflow);
        Keeps(text, "Text_VerticalOverflow", VerticalWrapMode.Overflow);
        Keeps(text, "Text_LineSpacing", 1.5f);
        Keeps(text, "Text_FontStyle", FontStyle.Italic);

        // Made without Add, so this text has no canvas above it.
        TextMesh mesh = new GameObject("text").AddComponent<TextMesh>()!;
        Keeps(mesh, "TextMesh_FontSize", 33);
        Keeps(mesh, "TextMesh_FontStyle", FontStyle.Bold);
        Keeps(mesh, "TextMesh_OffsetZ", 2f);
        Keeps(mesh, "TextMesh_Alignment", TextAlignment.Right);
        Keeps(mesh, "TextMesh_Anchor", TextAnchor.LowerCenter);
        Keeps(mesh, "TextMesh_CharacterSize", 3f);
        Keeps(mesh, "TextMesh_LineSpacing", 4f);
        Keeps(mesh, "TextMesh_TabSize", 5f);
        Keeps(mesh, "TextMesh_RichText", false);
        Keeps(mesh, "TextMesh_Color", new Color(0.1f, 0.2f, 0.3f, 0.4f));

        // Each line works on a new text of its own, so the size set in one is not present when the
        // colour is tested in the next.
        Keeps(Add<DistanceFieldSceneText>(), "TextMeshPro_FontSize", 12f);
        Keeps(Add<DistanceFieldSceneText>(), "TextMeshPro_Color", Color.Black);
        Keeps(Add<DistanceFieldUIText>(), "TextMeshProUGUI_FontSize", 12f);
        Keeps(Add<DistanceFieldUIText>(), "TextMeshProUGUI_Color", Color.Black);
    }

    /// <summary>
    /// The number of floats also states the length of the answer: four for a colour or a rectangle,
    /// one for a plain number. The root canvas is a reference of eight bytes, read here as two
    /// floats, and both are zero when there is none.
    /// </summary>
    [Theory]
    [InlineData(MethodSigCS.CanvasRenderer_GetColor, 1f, 1f, 1f, 1f)]
    [InlineData(MethodSigCS.CanvasRenderer_GetInheritedAlpha, 1f)]
    [InlineData(MethodSigCS.CanvasScaler_GetReferencePixelsPerUnit, 100f)]
    [InlineData(MethodSigCS.CanvasScaler_GetScaleFactor, 1f)]
    [InlineData(MethodSigCS.CanvasScaler_GetFallbackScreenDPI, 96f)]
    [InlineData(MethodSigCS.CanvasScaler_GetDefaultSpriteDPI, 96f)]
    [InlineData(MethodSigCS.CanvasScaler_GetDynamicPixelsPerUnit, 1f)]
    [InlineData(MethodSigCS.Canvas_GetRootCanvas, 0f, 0f)]
    [InlineData(MethodSigCS.Canvas_GetPixelRect, 0f, 0f, 0f, 0f)]
    [InlineData(MethodSigCS.Graphic_GetColor, 1f, 1f, 1f, 1f)]
    [InlineData(MethodSigCS.RawImage_GetUVRect, 0f, 0f, 0f, 0f)]
    [InlineData(MethodSigCS.TextMesh_GetColor, 1f, 1f, 1f, 1f)]
    [InlineData(MethodSigCS.TextMeshProUGUI_GetColor, 1f, 1f, 1f, 1f)]
    public void A_missing_component_reads_as_its_calls_say(MethodSigCS id, params float[] expected)
    {
        // None, and one of another kind.
        foreach (int handle in new[] { 0, HandleOf(_canvas.AddComponent<BoxCollider>()!) })
        {
            // A handle of the wrong kind must be answered just like no handle: with the default
            // value, not with silence, which would make Read throw.
            MessageReader answer = Call.To(id).With(handle).Send();
            foreach (float value in expected)
                Assert.Equal(value, answer.Read<float>());
            // Catches an answer that is longer than the list of expected floats.
            Assert.True(answer.IsAtEnd);
        }
    }

    [Fact]
    public void Missing_texts_are_empty_and_one_colour_has_no_answer()
    {
        // For text, a missing component gives an answer that is empty, so ReadText succeeds.
        foreach (MethodSigCS id in new[] { MethodSigCS.Canvas_GetSortingLayerName, MethodSigCS.Text_GetText, MethodSigCS.TextMesh_GetText, MethodSigCS.TextMeshPro_GetText })
            Assert.Equal("", Call.To(id).With(0).Send().ReadText());
        // This getter sends nothing back, so the Read throws, while TextMeshProUGUI_GetColor above
        // answers with four ones in the same case.
        Assert.Throws<InvalidOperationException>(() => Call.To(MethodSigCS.TextMeshPro_GetColor).With(0).Send().Read<Color>());
    }
}
