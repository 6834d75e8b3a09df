using Engine;
using Engine.UI;
using Tulk.Events;

namespace Tulk.Impl;

/// <summary>The pointer event that is being delivered. Outside of one these calls fail.</summary>
public static partial class PointerEventDataImpl
{
    public static partial void Bind();

    /// nothing -> int
    private static void PointerEventData_getDisplayIndex(MemoryStore store) => SharedInvokeStack.Return(Data.DisplayIndex);

    /// nothing -> int
    private static void PointerEventData_getPointerID(MemoryStore store) => SharedInvokeStack.Return(Data.PointerId);

    /// nothing -> int
    private static void PointerEventData_getClickCount(MemoryStore store) => SharedInvokeStack.Return(Data.ClickCount);

    /// nothing -> float
    private static void PointerEventData_getClickTime(MemoryStore store) => SharedInvokeStack.Return(Data.ClickTime);

    /// nothing -> float
    private static void PointerEventData_getPressure(MemoryStore store) => SharedInvokeStack.Return(Data.Pressure);

    /// nothing -> float
    private static void PointerEventData_getTangentialPressure(MemoryStore store) => SharedInvokeStack.Return(Data.TangentialPressure);

    /// nothing -> float
    private static void PointerEventData_getAltitudeAngle(MemoryStore store) => SharedInvokeStack.Return(Data.AltitudeAngle);

    /// nothing -> float
    private static void PointerEventData_getAzimuthAngle(MemoryStore store) => SharedInvokeStack.Return(Data.AzimuthAngle);

    /// nothing -> float
    private static void PointerEventData_getTwist(MemoryStore store) => SharedInvokeStack.Return(Data.Twist);

    /// nothing -> bool
    private static void PointerEventData_getIsEligibleForClick(MemoryStore store) => SharedInvokeStack.Return(Data.IsEligibleForClick);

    /// nothing -> bool
    private static void PointerEventData_getIsUseDragThreshold(MemoryStore store) => SharedInvokeStack.Return(Data.UsesDragThreshold);

    /// nothing -> bool
    private static void PointerEventData_getIsDragging(MemoryStore store) => SharedInvokeStack.Return(Data.IsDragging);

    /// nothing -> bool
    private static void PointerEventData_getIsFullyExited(MemoryStore store) => SharedInvokeStack.Return(Data.IsFullyExited);

    /// nothing -> bool
    private static void PointerEventData_getIsReentered(MemoryStore store) => SharedInvokeStack.Return(Data.IsReentered);

    /// nothing -> vector2
    private static void PointerEventData_getPoistion(MemoryStore store) => SharedInvokeStack.Return(Data.Position);

    /// nothing -> vector2
    private static void PointerEventData_getDelta(MemoryStore store) => SharedInvokeStack.Return(Data.Delta);

    /// nothing -> vector2
    private static void PointerEventData_getScrollDelta(MemoryStore store) => SharedInvokeStack.Return(Data.ScrollDelta);

    /// nothing -> vector2
    private static void PointerEventData_getPressPosition(MemoryStore store) => SharedInvokeStack.Return(Data.PressPosition);

    /// nothing -> vector2
    private static void PointerEventData_getTilt(MemoryStore store) => SharedInvokeStack.Return(Data.Tilt);

    /// nothing -> vector2
    private static void PointerEventData_getRadius(MemoryStore store) => SharedInvokeStack.Return(Data.Radius);

    /// nothing -> vector2
    private static void PointerEventData_getRadiusVariance(MemoryStore store) => SharedInvokeStack.Return(Data.RadiusVariance);

    /// nothing -> int `PenStatus`
    private static void PointerEventData_getStatus(MemoryStore store) => SharedInvokeStack.Return(Data.PenStatus);

    /// nothing -> int `PointerButton`
    private static void PointerEventData_getButton(MemoryStore store) => SharedInvokeStack.Return(Data.Button);

    /// nothing -> twin, or 0
    private static void PointerEventData_getPointerPress(MemoryStore store) => SharedInvokeStack.Return(Data.PointerPress.ToNativePointer());

    /// nothing -> twin, or 0
    private static void PointerEventData_getPointerEnter(MemoryStore store) => SharedInvokeStack.Return(Data.PointerEnter.ToNativePointer());

    /// nothing -> twin, or 0
    private static void PointerEventData_getLastPress(MemoryStore store) => SharedInvokeStack.Return(Data.LastPress.ToNativePointer());

    /// nothing -> twin, or 0
    private static void PointerEventData_getRawPointerPress(MemoryStore store) => SharedInvokeStack.Return(Data.RawPointerPress.ToNativePointer());

    /// nothing -> twin, or 0
    private static void PointerEventData_getPointerDrag(MemoryStore store) => SharedInvokeStack.Return(Data.PointerDrag.ToNativePointer());

    /// nothing -> twin, or 0
    private static void PointerEventData_getPointerClick(MemoryStore store) => SharedInvokeStack.Return(Data.PointerClick.ToNativePointer());

    /// nothing -> `RaycastResultData`
    private static void PointerEventData_getPointerCurrentRaycast(MemoryStore store) => EventSystemImpl.Return(Data.CurrentRaycast);

    /// nothing -> `RaycastResultData`
    private static void PointerEventData_getPointerPressRaycast(MemoryStore store) => EventSystemImpl.Return(Data.PressRaycast);

    /// nothing -> twin, or 0
    private static void PointerEventData_getEnterEventCamera(MemoryStore store) => SharedInvokeStack.Return(Data.EnterEventCamera.ToNativePointer());

    /// nothing -> twin, or 0
    private static void PointerEventData_getPressEventCamera(MemoryStore store) => SharedInvokeStack.Return(Data.PressEventCamera.ToNativePointer());

    // The script may move the pointer on while it makes a twin: hence the copy.
    /// nothing -> array of twin, innermost first
    private static void PointerEventData_getHovered(MemoryStore store)
    {
        GameObject[] hovered = [.. Data.Hovered];
        SharedInvokeStack.Return(Array.ConvertAll(hovered, static go => go.ToNativePointer()));
    }

    /// nothing -> bool
    private static void PointerEventData_IsPointerMoving(MemoryStore store) => SharedInvokeStack.Return(Data.IsPointerMoving);

    /// nothing -> bool
    private static void PointerEventData_IsScrolling(MemoryStore store) => SharedInvokeStack.Return(Data.IsScrolling);

    private static PointerEventData Data => UIEH.Delivered<PointerEventData>();
}
