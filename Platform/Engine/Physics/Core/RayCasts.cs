/*
 * Finds where a ray enters a shape and which way the surface faces there. Cast picks the method
 * for the shape's kind, then checks the range and sets the hit point in one place. Spheres and
 * capsules are solved in world space; boxes, hulls and meshes take the ray into the shape's own
 * axes and turn the normal back.
 */
using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>
/// Rays of unit direction against single shapes. A ray that starts inside a solid does not hit it. One that misses an edge
/// by no more than rounding does: else it would slip through the seams of a closed floor.
/// </summary>
internal static class RayCasts
{
    /// <summary>
    /// Go by the result: a miss can leave a distance and a normal in the hit. Triangle shapes must
    /// not come here, as the last arm takes them for meshes.
    /// </summary>
    public static bool Cast(in Shape shape, Vector3 origin, Vector3 direction, float maximum, bool backFaces, out CastHit hit)
    {
        hit = default;
        // A box is tried at its true size first and grown by the margin only after a miss, so
        // plain hits keep their distance.
        bool met = shape.Kind switch
        {
            ShapeKind.Sphere => Sphere(shape.Center, shape.Radius, origin, direction, out hit.Distance, out hit.Normal),
            ShapeKind.Capsule => Capsule(shape, origin, direction, out hit.Distance, out hit.Normal),
            ShapeKind.Box => Box(shape, 0, origin, direction, out hit.Distance, out hit.Normal)
                || Box(shape, Rounding(shape, origin), origin, direction, out hit.Distance, out hit.Normal),
            ShapeKind.Hull => Hull(shape, origin, direction, maximum, out hit.Distance, out hit.Normal),
            _ => Mesh(shape, origin, direction, maximum, backFaces, ref hit),
        };
        // Sphere, Capsule and Box do not know the maximum, so it is applied here.
        if (!met || hit.Distance > maximum)
            return false;
        hit.Point = origin + direction * hit.Distance;
        return true;
    }

    private static float Rounding(in Shape shape, Vector3 origin) => BoxRay.RoundingAt(origin.Length() + shape.Center.Length() + shape.Half.Length());

    private static bool Sphere(Vector3 center, float radius, Vector3 origin, Vector3 direction, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;
        Vector3 toCenter = center - origin;
        float along = Vector3.Dot(toCenter, direction);
        if (along <= 0 || toCenter.LengthSquared() < radius * radius)
            return false;
        // From the nearest point of the ray, which keeps far spheres exact.
        Vector3 nearest = direction * along - toCenter;
        // With the centre at (5, 0.6, 0), radius 1 and a ray from zero along x, along is 5, inside
        // is 0.64 and the distance is 5 - 0.8 = 4.2.
        float inside = radius * radius - nearest.LengthSquared();
        if (inside < 0)
            return false;
        distance = along - MathF.Sqrt(inside);
        normal = Directions.NormalizeOr(direction * distance - toCenter, -direction);
        return true;
    }

    private static bool Capsule(in Shape shape, Vector3 origin, Vector3 direction, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;
        Vector3 axis = shape.Axes.Y;
        Vector3 from = origin - shape.Center;
        float height = Vector3.Dot(from, axis);
        float slope = Vector3.Dot(direction, axis);
        Vector3 across = from - axis * height;
        Vector3 flat = direction - axis * slope;
        // Negative when the origin lies within the endless cylinder, which may still be beyond an
        // end of the capsule.
        float c = across.LengthSquared() - shape.Radius * shape.Radius;
        float nearestHeight = Math.Clamp(height, -shape.Half.Y, shape.Half.Y);
        if (Vector3.DistanceSquared(from, axis * nearestHeight) < shape.Radius * shape.Radius)
            return false;

        // First the endless cylinder; beyond its ends the spheres count.
        float a = flat.LengthSquared();
        float b = Vector3.Dot(across, flat);
        // Below 0 the ray misses the endless cylinder, and with it the end spheres, which lie
        // within.
        float root = b * b - a * c;
        if (root < 0)
            return false;
        float enter = a > 1e-12f ? (-b - MathF.Sqrt(root)) / a : 0;
        float at = height + slope * enter;
        if (a > 1e-12f && c > 0 && MathF.Abs(at) <= shape.Half.Y)
        {
            // With c above 0 both crossings have the same sign, so the whole cylinder lies behind.
            if (enter < 0)
                return false;
            distance = enter;
            normal = (across + flat * enter) / shape.Radius;
            return true;
        }
        // A ray that enters the cylinder beyond the segment can only meet the sphere at that end
        // first. From within the cylinder, or parallel to it, the origin's height picks the end.
        float end = c > 0 && a > 1e-12f ? at : height;
        return Sphere(shape.Center + axis * MathF.CopySign(shape.Half.Y, end), shape.Radius, origin, direction, out distance, out normal);
    }

    private static bool Box(in Shape shape, float margin, Vector3 origin, Vector3 direction, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;
        Vector3 from = shape.Axes.TransposedTimes(origin - shape.Center);
        Vector3 along = shape.Axes.TransposedTimes(direction);
        float enter = float.MinValue, leave = float.MaxValue;
        int side = 0;
        for (int axis = 0; axis < 3; axis++)
        {
            float position = from[axis], speed = along[axis], half = shape.Half[axis] + margin;
            // A parallel ray never crosses these two faces, so it must already lie between them;
            // dividing by its speed would give nothing usable.
            if (MathF.Abs(speed) < 1e-12f)
            {
                if (MathF.Abs(position) > half)
                    return false;
                continue;
            }
            // From -3 at speed 1 towards a half of 1, near is 2 and far is 4.
            float near = (MathF.CopySign(half, -speed) - position) / speed;
            float far = (MathF.CopySign(half, speed) - position) / speed;
            leave = MathF.Min(leave, far);
            if (near <= enter)
                continue;
            enter = near;
            side = axis;
        }
        // The ray is in the box from the last near face to the first far one. A negative enter
        // means a start inside or past it.
        if (enter < 0 || enter > leave)
            return false;
        distance = enter;
        Vector3 outward = side == 0 ? shape.Axes.X : side == 1 ? shape.Axes.Y : shape.Axes.Z;
        normal = along[side] > 0 ? -outward : outward;
        return true;
    }

    private static bool Hull(in Shape shape, Vector3 origin, Vector3 direction, float maximum, out float distance, out Vector3 normal)
    {
        // The transpose undoes the axes only while they have unit length; those of a hull made
        // smaller by Inset do not.
        Vector3 from = shape.Axes.TransposedTimes(origin - shape.Center);
        Vector3 along = shape.Axes.TransposedTimes(direction);
        bool met = shape.Hull.Raycast(from, along, maximum, 0, out distance, out normal)
            || shape.Hull.Raycast(from, along, maximum, Rounding(shape, origin), out distance, out normal);
        normal = shape.Axes.Times(normal);
        return met;
    }

    private static bool Mesh(in Shape shape, Vector3 origin, Vector3 direction, float maximum, bool backFaces, ref CastHit hit)
    {
        Vector3 along = shape.Axes.TransposedTimes(direction);
        TriangleMesh mesh = shape.Mesh;
        Vector3 from = shape.Axes.TransposedTimes(origin - shape.Center);
        if (!mesh.Raycast(from, along, maximum, Rounding(shape, origin), backFaces, out hit.Distance, out int triangle, out hit.Surface))
            return false;
        Vector3 normal = mesh.NormalOf(triangle);
        // Both vectors are in the mesh's axes here. The flip turns the normal of a back face
        // against the ray too.
        hit.Normal = shape.Axes.Times(Vector3.Dot(normal, along) > 0 ? -normal : normal);
        hit.Face = mesh.SourceOf(triangle);
        return true;
    }
}
