/*
 * Sends the shape's values to the script's part once, when the base class's Start calls in, so a
 * field changed later does not reach the script from here.
 */
using System.Numerics;
using Engine;

namespace Tulk;

/// <summary>A sphere for dynamic bones, or a capsule when it is higher than wide.</summary>
public sealed class DynamicBoneCollider : DynamicBoneColliderBase
{
    public float radius = 0.5f;
    public float height;

    protected override void OnCreateInternalComponent()
    {
        LongPtr part = InvokerForScript.CppComAlloc(GameObject.ToNativePointer(), "Tulk.DynamicBoneCollider");
        InvokerForScript.DynamicBoneColliderSetParams(part, store =>
        {
            WritePlace(store);
            store.Write(radius);
            store.Write(height);
        });
    }

    protected override void OnValuesEdited() => (radius, height) = (Math.Max(radius, 0), Math.Max(height, 0));

    protected override void OnDrawSelected()
    {
        Gizmos.Color = GizmoColor;
        // At scale 1, radius 0.5 and height 2 give a reach of 0.5 and two spheres; height 0 gives
        // -0.5, raised to 0, and one sphere.
        float worldRadius = radius * MathF.Abs(Transform.LossyScale.X), reach = Math.Max(height / 2 - worldRadius, 0);
        Vector3 toEnd = Axis * reach;
        Gizmos.DrawWireSphere(Transform.TransformPoint(center - toEnd), worldRadius);
        if (reach > 0)
            Gizmos.DrawWireSphere(Transform.TransformPoint(center + toEnd), worldRadius);
    }
}
