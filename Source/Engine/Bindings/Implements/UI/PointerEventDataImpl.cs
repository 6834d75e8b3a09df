using Engine;
using Engine.UI;
using Tulk.Events;

namespace Tulk.Impl;

/// <summary>The pointer event that is being delivered. Outside of one these calls fail.</summary>
public static class PointerEventDataImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getDisplayIndex, PointerEventData_getDisplayIndex);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getPointerID, PointerEventData_getPointerID);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getClickCount, PointerEventData_getClickCount);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getClickTime, PointerEventData_getClickTime);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getPressure, PointerEventData_getPressure);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getTangentialPressure, PointerEventData_getTangentialPressure);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getAltitudeAngle, PointerEventData_getAltitudeAngle);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getAzimuthAngle, PointerEventData_getAzimuthAngle);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getTwist, PointerEventData_getTwist);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getIsEligibleForClick, PointerEventData_getIsEligibleForClick);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getIsUseDragThreshold, PointerEventData_getIsUseDragThreshold);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getIsDragging, PointerEventData_getIsDragging);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getIsFullyExited, PointerEventData_getIsFullyExited);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getIsReentered, PointerEventData_getIsReentered);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getPoistion, PointerEventData_getPoistion);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getDelta, PointerEventData_getDelta);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getScrollDelta, PointerEventData_getScrollDelta);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getPressPosition, PointerEventData_getPressPosition);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getTilt, PointerEventData_getTilt);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getRadius, PointerEventData_getRadius);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getRadiusVariance, PointerEventData_getRadiusVariance);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getStatus, PointerEventData_getStatus);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getButton, PointerEventData_getButton);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getPointerPress, PointerEventData_getPointerPress);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getPointerEnter, PointerEventData_getPointerEnter);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getLastPress, PointerEventData_getLastPress);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getRawPointerPress, PointerEventData_getRawPointerPress);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getPointerDrag, PointerEventData_getPointerDrag);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getPointerClick, PointerEventData_getPointerClick);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getPointerCurrentRaycast, PointerEventData_getPointerCurrentRaycast);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getPointerPressRaycast, PointerEventData_getPointerPressRaycast);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getEnterEventCamera, PointerEventData_getEnterEventCamera);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getPressEventCamera, PointerEventData_getPressEventCamera);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_getHovered, PointerEventData_getHovered);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_IsPointerMoving, PointerEventData_IsPointerMoving);
        ManagedInvokeBridge.Bind(MethodSigCS.PointerEventData_IsScrolling, PointerEventData_IsScrolling);
    }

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
