/*
 * Registers the calls that read and change the rectangles of the user interface. Nearly everything
 * goes through the ObjectCalls helpers, which read the RectTransform by its id and then at most
 * one value. Calls with several arguments or results therefore pack them into the small structs
 * below, whose field order is the order in which the values travel.
 */
using System.Numerics;
using Tulk;
using static Engine.ObjectCalls<Engine.RectTransform>;

namespace Engine;

/// <summary>The geometry of rectangles of the user interface, by their own instance id.</summary>
internal static class RectTransformCalls
{
    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    private record struct Corners(Vector3 A, Vector3 B, Vector3 C, Vector3 D);

    /// <summary>
    /// The three arguments of SetInsetAndSizeFromParentEdge as one value, since Set reads just one.
    /// </summary>
    private record struct EdgeInset(RectEdge Edge, float Inset, float Size);

    /// <summary>
    /// The axis is a plain number that goes on to SetSize as it was sent.
    /// </summary>
    private record struct AxisSize(int Axis, float Size);

    internal static void Add()
    {
        Get(MethodSigCS.RectTransform_GetRect, static r => r.Rect);
        Get(MethodSigCS.RectTransform_GetAnchorMin, static r => r.AnchorMin);
        Get(MethodSigCS.RectTransform_GetAnchorMax, static r => r.AnchorMax);
        Get(MethodSigCS.RectTransform_GetAnchoredPosition, static r => r.AnchoredPosition);
        Get(MethodSigCS.RectTransform_GetSizeDelta, static r => r.SizeDelta);
        Get(MethodSigCS.RectTransform_GetPivot, static r => r.Pivot);
        Get(MethodSigCS.RectTransform_GetAnchoredPosition3D, static r => r.AnchoredPosition3D);
        Get(MethodSigCS.RectTransform_GetOffsetMin, static r => r.OffsetMin);
        Get(MethodSigCS.RectTransform_GetOffsetMax, static r => r.OffsetMax);
        // Both corner calls share ReadCorners and differ only in the flag.
        Get(MethodSigCS.RectTransform_GetLocalCorners, static r => ReadCorners(r, inWorld: false));
        Get(MethodSigCS.RectTransform_GetWorldCorners, static r => ReadCorners(r, inWorld: true));

        Set<Vector2>(MethodSigCS.RectTransform_SetAnchorMin, static (r, value) => r.AnchorMin = value);
        Set<Vector2>(MethodSigCS.RectTransform_SetAnchorMax, static (r, value) => r.AnchorMax = value);
        Set<Vector2>(MethodSigCS.RectTransform_SetAnchoredPosition, static (r, value) => r.AnchoredPosition = value);
        Set<Vector2>(MethodSigCS.RectTransform_SetSizeDelta, static (r, value) => r.SizeDelta = value);
        Set<Vector2>(MethodSigCS.RectTransform_SetPivot, static (r, value) => r.Pivot = value);
        Set<Vector3>(MethodSigCS.RectTransform_SetAnchoredPosition3D, static (r, value) => r.AnchoredPosition3D = value);
        Set<Vector2>(MethodSigCS.RectTransform_SetOffsetMin, static (r, value) => r.OffsetMin = value);
        Set<Vector2>(MethodSigCS.RectTransform_SetOffsetMax, static (r, value) => r.OffsetMax = value);
        Set<EdgeInset>(MethodSigCS.RectTransform_SetInsetAndSizeFromParentEdge, static (r, value) => r.SetInsetAndSize(value.Edge, value.Inset, value.Size));
        Set<AxisSize>(MethodSigCS.RectTransform_SetSizeWithAnchors, static (r, value) => r.SetSize(value.Axis, value.Size));

        // Rectangles are up to date at any time: there is nothing to bring about.
        Act(MethodSigCS.RectTransform_ForceUpdate, static _ => { });
    }

    /// <summary>
    /// Gathers the four corners into one struct, because Get can answer only a single unmanaged
    /// value and not a span.
    /// </summary>
    private static Corners ReadCorners(RectTransform rect, bool inWorld)
    {
        // Four places on the stack, one per field of Corners, so reading corners allocates nothing
        // here.
        Span<Vector3> corners = stackalloc Vector3[4];
        if (inWorld)
            rect.GetWorldCorners(corners);
        else
            rect.GetLocalCorners(corners);
        // The positions map to A to D in turn, so the order in which RectTransform fills the span
        // is the order that the script receives.
        return new Corners(corners[0], corners[1], corners[2], corners[3]);
    }
}
