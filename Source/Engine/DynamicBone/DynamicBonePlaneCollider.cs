/*
 * Hands the script's part the plane's place once, at start, and shows the plane when selected as a
 * line along its normal.
 */
using System.Numerics;
using Engine;

namespace Tulk;

/// <summary>A plane for dynamic bones, across its direction.</summary>
public sealed class DynamicBonePlaneCollider : DynamicBoneColliderBase
{
    protected override void OnCreateInternalComponent()
    {
        LongPtr part = InvokerForScript.CppComAlloc(GameObject.ToNativePointer(), "Tulk.DynamicBonePlaneCollider");
        // WritePlace serves as the whole callback, since a plane adds no values of its own.
        InvokerForScript.DynamicBonePlaneColliderSetParams(part, WritePlace);
    }

    protected override void OnDrawSelected()
    {
        Gizmos.Color = GizmoColor;
        Vector3 start = Transform.TransformPoint(center);
        Gizmos.DrawLine(start, start + Transform.TransformDirection(Axis));
    }
}
