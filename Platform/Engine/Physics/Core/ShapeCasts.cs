using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>Shapes that move along a direction of unit length until they meet another one.</summary>
internal static class ShapeCasts
{
    /// <summary>Shapes this close touch, in metres.</summary>
    public const float Touching = 1e-4f;

    /// <summary>
    /// A shape that overlaps another by more at its start does not meet it: casts from inside something get out. Less is
    /// how things rest on each other, and counts.
    /// </summary>
    private const float RestingOverlap = 0.01f;

    private const int MaximumSteps = 48;

    /// <summary>Touching shapes that come closer by no more than this part of the movement slide along.</summary>
    private const float Sliding = 1e-3f;

    public static bool Cast(in Shape moving, in Shape still, Vector3 direction, float maximum, out CastHit hit)
    {
        if (still.Kind == ShapeKind.Mesh)
        {
            hit = default;
            return moving.Kind != ShapeKind.Mesh && MeshContacts.Cast(moving, still, direction, maximum, out hit);
        }
        if (moving.Kind != ShapeKind.Mesh)
            return CastConvex(moving, still, direction, maximum, out hit);

        // A moving mesh meets a shape as the shape, moving the other way, meets the mesh.
        if (!MeshContacts.Cast(still, moving, -direction, maximum, out hit))
            return false;
        hit.Point += direction * hit.Distance;
        hit.Normal = -hit.Normal;
        return true;
    }

    /// <summary>
    /// Steps forward by what the gap allows without passing through: no step can be too long, and the gap shrinks to
    /// nothing where the shapes meet.
    /// </summary>
    public static bool CastConvex(in Shape moving, in Shape still, Vector3 direction, float maximum, out CastHit hit)
    {
        hit = default;
        Shape shape = moving;
        float distance = 0;
        for (int step = 0; step < MaximumSteps; step++)
        {
            Gap gap = Gap.Between(shape, still, maximum - distance + Touching);
            float approach = Vector3.Dot(direction, gap.Normal);
            bool isParting = approach <= (gap.Distance <= Touching ? Sliding : 1e-6f);
            if (isParting || gap.Distance > maximum - distance + Touching || step == 0 && gap.Distance < -RestingOverlap)
                return false;
            if (gap.Distance <= Touching || step == MaximumSteps - 1)
            {
                hit.Distance = distance;
                hit.Normal = -gap.Normal;
                hit.Point = PlaceOf(gap, shape, still);
                return true;
            }
            distance += gap.Distance / approach;
            if (distance > maximum)
                return false;
            shape.Center = moving.Center + direction * distance;
        }
        return false;
    }

    /// <summary>Cores that touch do not tell where. So they are taken apart a little, the way that they push each other.</summary>
    private static Vector3 PlaceOf(in Gap touch, Shape moving, in Shape still)
    {
        if (touch.Distance + moving.Radius + still.Radius > Gap.CloseCores)
            return touch.OnB;
        moving.Center -= touch.Normal * (2 * Gap.CloseCores - touch.Distance);
        return Gap.Between(moving, still).OnB;
    }
}
