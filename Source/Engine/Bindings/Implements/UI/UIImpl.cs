namespace Tulk.Impl;

/// <summary>All bindings of the user interface.</summary>
public static class UIImpl
{
    public static void Bind()
    {
        AxisEventDataImpl.Bind();
        BaseEventDataImpl.Bind();
        CanvasImpl.Bind();
        CanvasGroupImpl.Bind();
        CanvasRendererImpl.Bind();
        CanvasScalerImpl.Bind();
        ImageImpl.Bind();
        PointerEventDataImpl.Bind();
        RawImageImpl.Bind();
        RectTransformImpl.Bind();
        RectTransformUtilityImpl.Bind();
        TextImpl.Bind();
        TextGeneratorImpl.Bind();
        MaskImpl.Bind();
        RectMask2DImpl.Bind();
        GraphicRaycasterImpl.Bind();
        GUIUtilityImpl.Bind();
        GraphicImpl.Bind();
        MaskableGraphicImpl.Bind();
        TextMeshImpl.Bind();
        TextMeshProImpl.Bind();
        TextMeshProUGUIImpl.Bind();
        VertexHelperImpl.Bind();
        EventSystemImpl.Bind();
        ExecuteEventsImpl.Bind();
    }
}
