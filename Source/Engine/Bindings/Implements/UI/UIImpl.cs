/*
 * Binds the user interface calls in one go by running the Bind of each listed class in turn. It
 * holds no state and does no binding work of its own, so a new binding class takes part in this
 * call only once its Bind is added to the list.
 */
namespace Tulk.Impl;

/// <summary>All bindings of the user interface.</summary>
public static class UIImpl
{
    /// <summary>
    /// Keeps no record of having run, so a second call runs each Bind again. An exception from one
    /// Bind leaves those after it unrun.
    /// </summary>
    public static void Bind()
    {
        AxisEventDataImpl.Bind();
        BaseEventDataImpl.Bind();
        ButtonImpl.Bind();
        CanvasImpl.Bind();
        CanvasGroupImpl.Bind();
        CanvasRendererImpl.Bind();
        CanvasScalerImpl.Bind();
        GridLayoutGroupImpl.Bind();
        HorizontalLayoutGroupImpl.Bind();
        HorizontalOrVerticalLayoutGroupImpl.Bind();
        ImageImpl.Bind();
        LayoutGroupImpl.Bind();
        PointerEventDataImpl.Bind();
        RawImageImpl.Bind();
        RectTransformImpl.Bind();
        RectTransformUtilityImpl.Bind();
        ScrollbarImpl.Bind();
        ScrollRectImpl.Bind();
        SliderImpl.Bind();
        TextImpl.Bind();
        TextGeneratorImpl.Bind();
        ToggleImpl.Bind();
        ToggleGroupImpl.Bind();
        VerticalLayoutGroupImpl.Bind();
        MaskImpl.Bind();
        RectMask2DImpl.Bind();
        ContentSizeFitterImpl.Bind();
        AspectRatioFitterImpl.Bind();
        DropdownImpl.Bind();
        LayoutElementImpl.Bind();
        GraphicRaycasterImpl.Bind();
        InputFieldImpl.Bind();
        RectOffsetImpl.Bind();
        GUIUtilityImpl.Bind();
        NavigationImpl.Bind();
        AnimationTriggersImpl.Bind();
        ColorBlockImpl.Bind();
        GraphicImpl.Bind();
        MaskableGraphicImpl.Bind();
        SelectableImpl.Bind();
        SpriteStateImpl.Bind();
        TextMeshImpl.Bind();
        TextMeshProImpl.Bind();
        TextMeshProUGUIImpl.Bind();
        DropDownTMPImpl.Bind();
        InputFieldTMPImpl.Bind();
        // Serves the vertex helper that a text hands to the callback registered through TextImpl:
        // scripts read and replace vertices with these calls.
        VertexHelperImpl.Bind();
        EventSystemImpl.Bind();
        ExecuteEventsImpl.Bind();
    }
}
