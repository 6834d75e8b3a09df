using System.Numerics;
using Engine;
using Engine.UI;

namespace Tulk.Impl;

/// <summary>Rectangles against pixels and screen points.</summary>
public static partial class RectTransformUtilityImpl
{
    public static partial void Bind();

    /// vector2 point, handle object, handle canvas -> vector2 on whole pixels
    private static void RectTransformUtility_PixelAdjustPoint(MemoryStore store)
    {
        var point = store.Read<Vector2>();
        var element = store.ReadManagedObject<GameObjectWrapper>();
        var canvas = store.ReadUnityObject<Canvas>();
        SharedInvokeStack.Return(element != null && canvas != null ? RectTools.PixelAdjust(point, element.transform, canvas) : Vector2.Zero);
    }

    /// handle rect transform, handle canvas -> rectangle on whole pixels
    private static void RectTransformUtility_PixelAdjustRect(MemoryStore store)
    {
        var rect = store.ReadUnityObject<RectTransform>();
        var canvas = store.ReadUnityObject<Canvas>();
        SharedInvokeStack.Return(rect != null && canvas != null ? RectTools.PixelAdjust(rect, canvas) : default);
    }

    /// handle rect transform, vector2 screen point, handle camera or 0, vector4 offsets of the edges -> bool
    private static void RectTransformUtility_RectangleContainsScreenPoint(MemoryStore store)
    {
        var rect = store.ReadUnityObject<RectTransform>();
        var point = store.Read<Vector2>();
        var camera = store.ReadUnityObject<Camera>();
        var offset = store.Read<Vector4>();
        SharedInvokeStack.Return(rect != null && RectTools.Contains(rect, point, camera, offset));
    }
}
