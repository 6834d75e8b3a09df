using Engine;
using Engine.UI;
using Tulk.Events;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>The pointer event that is being delivered. Outside of one these calls fail.</summary>
public static partial class PointerEventDataImpl
{
    public static partial void Bind();

    private static void PointerEventData_getDisplayIndex(MemoryStore store) => SharedInvokeStack.Return(Data.DisplayIndex);
    private static void PointerEventData_getPointerID(MemoryStore store) => SharedInvokeStack.Return(Data.PointerId);
    private static void PointerEventData_getClickCount(MemoryStore store) => SharedInvokeStack.Return(Data.ClickCount);
    private static void PointerEventData_getClickTime(MemoryStore store) => SharedInvokeStack.Return(Data.ClickTime);
    private static void PointerEventData_getPressure(MemoryStore store) => SharedInvokeStack.Return(Data.Pressure);
    private static void PointerEventData_getTangentialPressure(MemoryStore store) => SharedInvokeStack.Return(Data.TangentialPressure);
    private static void PointerEventData_getAltitudeAngle(MemoryStore store) => SharedInvokeStack.Return(Data.AltitudeAngle);
    private static void PointerEventData_getAzimuthAngle(MemoryStore store) => SharedInvokeStack.Return(Data.AzimuthAngle);
    private static void PointerEventData_getTwist(MemoryStore store) => SharedInvokeStack.Return(Data.Twist);
    private static void PointerEventData_getIsEligibleForClick(MemoryStore store) => SharedInvokeStack.Return(Data.IsEligibleForClick);
    private static void PointerEventData_getIsUseDragThreshold(MemoryStore store) => SharedInvokeStack.Return(Data.UsesDragThreshold);
    private static void PointerEventData_getIsDragging(MemoryStore store) => SharedInvokeStack.Return(Data.IsDragging);
    private static void PointerEventData_getIsFullyExited(MemoryStore store) => SharedInvokeStack.Return(Data.IsFullyExited);
    private static void PointerEventData_getIsReentered(MemoryStore store) => SharedInvokeStack.Return(Data.IsReentered);
    private static void PointerEventData_getPoistion(MemoryStore store) => SharedInvokeStack.Return(Data.Position);
    private static void PointerEventData_getDelta(MemoryStore store) => SharedInvokeStack.Return(Data.Delta);
    private static void PointerEventData_getScrollDelta(MemoryStore store) => SharedInvokeStack.Return(Data.ScrollDelta);
    private static void PointerEventData_getPressPosition(MemoryStore store) => SharedInvokeStack.Return(Data.PressPosition);
    private static void PointerEventData_getTilt(MemoryStore store) => SharedInvokeStack.Return(Data.Tilt);
    private static void PointerEventData_getRadius(MemoryStore store) => SharedInvokeStack.Return(Data.Radius);
    private static void PointerEventData_getRadiusVariance(MemoryStore store) => SharedInvokeStack.Return(Data.RadiusVariance);
    private static void PointerEventData_getStatus(MemoryStore store) => SharedInvokeStack.Return(Data.PenStatus);
    private static void PointerEventData_getButton(MemoryStore store) => SharedInvokeStack.Return(Data.Button);
    private static void PointerEventData_getPointerPress(MemoryStore store) => SharedInvokeStack.Return(Data.PointerPress.ToNativePointer());
    private static void PointerEventData_getPointerEnter(MemoryStore store) => SharedInvokeStack.Return(Data.PointerEnter.ToNativePointer());
    private static void PointerEventData_getLastPress(MemoryStore store) => SharedInvokeStack.Return(Data.LastPress.ToNativePointer());
    private static void PointerEventData_getRawPointerPress(MemoryStore store) => SharedInvokeStack.Return(Data.RawPointerPress.ToNativePointer());
    private static void PointerEventData_getPointerDrag(MemoryStore store) => SharedInvokeStack.Return(Data.PointerDrag.ToNativePointer());
    private static void PointerEventData_getPointerClick(MemoryStore store) => SharedInvokeStack.Return(Data.PointerClick.ToNativePointer());
    private static void PointerEventData_getPointerCurrentRaycast(MemoryStore store) => EventSystemImpl.Return(Data.CurrentRaycast);
    private static void PointerEventData_getPointerPressRaycast(MemoryStore store) => EventSystemImpl.Return(Data.PressRaycast);
    private static void PointerEventData_getEnterEventCamera(MemoryStore store) => SharedInvokeStack.Return(Data.EnterEventCamera.ToNativePointer());
    private static void PointerEventData_getPressEventCamera(MemoryStore store) => SharedInvokeStack.Return(Data.PressEventCamera.ToNativePointer());

    // -> count, pointers, innermost first. The script may move the pointer on while it makes a twin: hence the copy.
    private static void PointerEventData_getHovered(MemoryStore store)
    {
        GameObject[] hovered = [.. Data.Hovered];
        SharedInvokeStack.Return(Array.ConvertAll(hovered, static go => go.ToNativePointer()));
    }

    private static void PointerEventData_IsPointerMoving(MemoryStore store) => SharedInvokeStack.Return(Data.IsPointerMoving);
    private static void PointerEventData_IsScrolling(MemoryStore store) => SharedInvokeStack.Return(Data.IsScrolling);

    private static PointerEventData Data => (UIEH.data_inst as PointerEventData)!;
}
