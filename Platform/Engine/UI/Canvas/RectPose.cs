/*
 * A snapshot of a rectangle's placement: Of reads it, ApplyTo writes it back, and Undo merges
 * three snapshots so that a change can be reverted without losing later edits.
 */
using System.Numerics;

namespace Engine.UI;

/// <summary>All that places a rectangle in its parent.</summary>
internal readonly record struct RectPose(
    Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 SizeDelta, Vector3 AnchoredPosition, Quaternion Rotation, Vector3 Scale)
{
    internal static RectPose Of(RectTransform rect) =>
        new(rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.SizeDelta, rect.AnchoredPosition3D, rect.LocalRotation, rect.LocalScale);

    internal void ApplyTo(RectTransform rect)
    {
        (rect.LocalRotation, rect.LocalScale, rect.AnchoredPosition3D) = (Rotation, Scale, AnchoredPosition);
        rect.SetShape(AnchorMin, AnchorMax, Pivot, SizeDelta);
    }

    /// <summary>Takes back what led from one pose to another, but not what has been changed since.</summary>
    internal RectPose Undo(in RectPose before, in RectPose after)
    {
        // With before 10 and after 20, a present 20 goes back to 10, while a present 25 stays.
        // Anchors are compared as a pair: from 0.8–1 to 0–0.2 and then 0–0.5, separate picks would
        // give a minimum of 0.8 above a maximum of 0.5.
        static T Pick<T>(T now, T before, T after) => EqualityComparer<T>.Default.Equals(now, after) ? before : now;
        (Vector2 min, Vector2 max) = Pick((AnchorMin, AnchorMax), (before.AnchorMin, before.AnchorMax), (after.AnchorMin, after.AnchorMax));
        return new RectPose(
            min,
            max,
            Pick(Pivot, before.Pivot, after.Pivot),
            Pick(SizeDelta, before.SizeDelta, after.SizeDelta),
            Pick(AnchoredPosition, before.AnchoredPosition, after.AnchoredPosition),
            Pick(Rotation, before.Rotation, after.Rotation),
            Pick(Scale, before.Scale, after.Scale));
    }
}
