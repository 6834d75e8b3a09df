using Engine;

namespace Drovan.Rendering;

public static class DynamicResolutionUtils
{
    /// <summary>Notes on a texture which share of it the pass at hand draws to.</summary>
    public static void SetAttachmentDynamicScale(TextureResource resource) =>
        resource.DynamicResScale = CustomDynamicResolutionHandler.instance.GetCurrentScale();

    /// <summary>The share in use of a target of this size; a negative size stands for the camera's viewport.</summary>
    public static void SetDynamicViewport(CommandBufferEx cmd, int width, int height)
    {
        CustomDynamicResolutionHandler handler = CustomDynamicResolutionHandler.instance;
        Vector2Int size = width < 0 || height < 0
            ? handler.GetCurrentViewportSize()
            : handler.ApplyScalesOnSize(new Vector2Int(width, height));
        cmd.SetViewport(new Rect(0, 0, size.X, size.Y));
    }
}
