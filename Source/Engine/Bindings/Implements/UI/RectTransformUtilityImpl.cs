using System.Numerics;
using Engine;
using Engine.UI;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Rectangles against pixels and screen points.</summary>
public static partial class RectTransformUtilityImpl
{
    public static partial void Bind();

    // Point, object, canvas -> the point on whole pixels; 0, 0 when one is missing.
    private static void RectTransformUtility_PixelAdjustPoint(MemoryStore store)
    {
        var point = store.Read<Vector2>();
        var element = store.ReadManagedObject<GameObjectWrapper>();
        var canvas = store.ReadUnityObject<Canvas>();
        SharedInvokeStack.Return(element != null && canvas != null ? RectTools.PixelAdjust(point, element.transform, canvas) : Vector2.Zero);
    }

    // Rectangle, canvas -> the rectangle on whole pixels; an empty one when either is missing.
    private static void RectTransformUtility_PixelAdjustRect(MemoryStore store)
    {
        var rect = store.ReadUnityObject<RectTransform>();
        var canvas = store.ReadUnityObject<Canvas>();
        SharedInvokeStack.Return(rect != null && canvas != null ? RectTools.PixelAdjust(rect, canvas) : default);
    }

    // Rectangle, screen point, camera or none, offsets of the edges -> whether the point lies in it.
    private static void RectTransformUtility_RectangleContainsScreenPoint(MemoryStore store)
    {
        var rect = store.ReadUnityObject<RectTransform>();
        var point = store.Read<Vector2>();
        var camera = store.ReadUnityObject<Camera>();
        var offset = store.Read<Vector4>();
        SharedInvokeStack.Return(rect != null && RectTools.Contains(rect, point, camera, offset));
    }
}
