using System.Numerics;

namespace Engine.PhysicsCore;

internal sealed partial class PhysicsWorld
{
    /// <summary>What moves by less in a step, in metres, is not thrown far by a gap that it does not close.</summary>
    private const float ShortWay = 0.01f;

    /// <summary>
    /// Whether two things that do not touch yet pass each other in this step. All that the solver knows of them is the plane
    /// between them, which reaches beyond both and would throw the faster one aside.
    /// </summary>
    private static bool ArePassing(ContactPair pair, float seconds)
    {
        if (pair.MeetsAfter is not null || pair.ManifoldCount != 1 || pair.First.Count != 1 || pair.First.Spots[0].Separation <= 0
            || pair.A.Shape.Kind == ShapeKind.Mesh || pair.B.Shape.Kind == ShapeKind.Mesh)
            return false;
        Vector3 way = WayOf(pair.BodyB, seconds) - WayOf(pair.BodyA, seconds);
        float length = way.Length();
        if (length <= ShortWay || !Collider.IsInReach(way))
            return false;
        float turning = (TurnOf(pair.BodyA, pair.A) + TurnOf(pair.BodyB, pair.B)) * seconds;
        if (turning >= pair.First.Spots[0].Separation)
            return false;
        Shape moving = pair.B.Shape;
        moving.Radius += turning;
        return !ShapeCasts.CastConvex(moving, pair.A.Shape, way / length, length, out _);

        static Vector3 WayOf(Rigidbody? body, float seconds) =>
            body is null ? default : body.WayIn(seconds) + body.AccelerationBefore * (seconds * seconds);

        // How fast the surface can come closer because the body turns.
        static float TurnOf(Rigidbody? body, Collider part) =>
            body is null || part.Shape.Kind == ShapeKind.Sphere ? 0 : body.AngularVelocity.Length() * part.Shape.Bounds.Extents.Length();
    }
}
