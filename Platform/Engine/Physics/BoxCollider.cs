/*
 * Describes a collision box by centre and size, and builds its shape for a given scale.
 */
using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

public sealed class BoxCollider : Collider
{
    [field: Serialized]
    public Vector3 Center { get; set => ChangeShape(ref field, value); }

    [field: Serialized]
    public Vector3 Size { get; set => ChangeShape(ref field, value); } = Vector3.One;

    private protected override bool TryMakeShape(Vector3 scale, out Shape shape)
    {
        // Abs keeps the half extents from going negative when mirrored: size 2 at scale -3 gives
        // 3, while the centre does change sides.
        shape = Shape.Box(Center * scale, Vector3.Abs(Size * scale) * 0.5f, Matrix3.Identity);
        return true;
    }
}
