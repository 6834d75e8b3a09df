using System.Numerics;
using Engine;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>
/// A rectangle of the user interface, by its own instance id. It hangs between two anchors, which are fractions of its
/// parent's rectangle; (0, 0) is the lower left corner.
/// </summary>
internal readonly record struct RectTransform(int Id)
{
    /// <summary>In its own space, with the pivot at (0, 0): left, bottom, width, height.</summary>
    public Vector4 Rect => Get<Vector4>(MethodSigCS.RectTransform_GetRect);

    public Vector2 AnchorMin
    {
        get => Get<Vector2>(MethodSigCS.RectTransform_GetAnchorMin);
        set => Set(MethodSigCS.RectTransform_SetAnchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => Get<Vector2>(MethodSigCS.RectTransform_GetAnchorMax);
        set => Set(MethodSigCS.RectTransform_SetAnchorMax, value);
    }

    /// <summary>A fraction of the own rectangle.</summary>
    public Vector2 Pivot
    {
        get => Get<Vector2>(MethodSigCS.RectTransform_GetPivot);
        set => Set(MethodSigCS.RectTransform_SetPivot, value);
    }

    /// <summary>The pivot's place, seen from the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => Get<Vector2>(MethodSigCS.RectTransform_GetAnchoredPosition);
        set => Set(MethodSigCS.RectTransform_SetAnchoredPosition, value);
    }

    public Vector3 AnchoredPosition3D
    {
        get => Get<Vector3>(MethodSigCS.RectTransform_GetAnchoredPosition3D);
        set => Set(MethodSigCS.RectTransform_SetAnchoredPosition3D, value);
    }

    /// <summary>The size beyond the distance of the anchors.</summary>
    public Vector2 SizeDelta
    {
        get => Get<Vector2>(MethodSigCS.RectTransform_GetSizeDelta);
        set => Set(MethodSigCS.RectTransform_SetSizeDelta, value);
    }

    /// <summary>The lower left corner, seen from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => Get<Vector2>(MethodSigCS.RectTransform_GetOffsetMin);
        set => Set(MethodSigCS.RectTransform_SetOffsetMin, value);
    }

    /// <summary>The upper right corner, seen from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => Get<Vector2>(MethodSigCS.RectTransform_GetOffsetMax);
        set => Set(MethodSigCS.RectTransform_SetOffsetMax, value);
    }

    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    public Vector3[] LocalCorners => ReadCorners(MethodSigCS.RectTransform_GetLocalCorners);

    /// <inheritdoc cref="LocalCorners"/>
    public Vector3[] WorldCorners => ReadCorners(MethodSigCS.RectTransform_GetWorldCorners);

    /// <summary>Ties the rectangle to one edge of its parent, at a distance and with a size.</summary>
    public void SetInsetAndSize(RectEdge edge, float inset, float size) =>
        Call.To(MethodSigCS.RectTransform_SetInsetAndSizeFromParentEdge).With(Id).With(edge).With(inset).With(size).Send();

    /// <summary>Sets the size of one axis (0 x, 1 y) whatever the anchors are.</summary>
    public void SetSize(int axis, float size) => Call.To(MethodSigCS.RectTransform_SetSizeWithAnchors).With(Id).With(axis).With(size).Send();

    private T Get<T>(MethodSigCS id) where T : unmanaged => Call.To(id).With(Id).Send().Read<T>();

    private void Set<T>(MethodSigCS id, T value) where T : unmanaged => Call.To(id).With(Id).With(value).Send();

    private Vector3[] ReadCorners(MethodSigCS id)
    {
        MessageReader answer = Call.To(id).With(Id).Send();
        return [answer.Read<Vector3>(), answer.Read<Vector3>(), answer.Read<Vector3>(), answer.Read<Vector3>()];
    }
}
