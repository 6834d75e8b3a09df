/*
 * Takes a position into the shape's own axes, finds the nearest point there and turns it back into
 * world space. Kinds without a case of their own are measured by Gap against a sphere of radius
 * zero.
 */
using System.Numerics;

namespace Engine.PhysicsCore;

internal static class ClosestPoints
{
    /// <summary>The point of a shape that is closest to another; that point itself when it lies inside a solid.</summary>
    public static Vector3 On(in Shape shape, Vector3 position)
    {
        Vector3 local = shape.Axes.TransposedTimes(position - shape.Center);
        switch (shape.Kind)
        {
            case ShapeKind.Box:
            {
                Vector3 inside = Vector3.Clamp(local, -shape.Half, shape.Half);
                // Clamping leaves an inside point exactly as it was, so the caller gets its own
                // position back without rounding from the turn there and back.
                return inside == local ? position : shape.Center + shape.Axes.Times(inside);
            }
            case ShapeKind.Sphere or ShapeKind.Capsule:
            {
                Vector3 core = shape.Center + shape.Axes.Y * Math.Clamp(local.Y, -shape.Half.Y, shape.Half.Y);
                Vector3 outward = position - core;
                float distance = outward.Length();
                // With radius 0.5 and distance 2, outward shrinks to a quarter. Distance 0 returns
                // before the division.
                return distance <= shape.Radius ? position : core + outward * (shape.Radius / distance);
            }
            case ShapeKind.Mesh:
                return shape.Center + shape.Axes.Times(shape.Mesh.ClosestPoint(local));
            default:
            {
                Gap gap = Gap.Between(shape, Shape.Sphere(position, 0));
                return gap.Distance <= 0 ? position : gap.OnA;
            }
        }
    }
}
