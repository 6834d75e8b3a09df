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
        if (pair.MeetsAfter is not null || pair.ManifoldCount == 0)
            return false;
        float separation = pair.Separation();
        if (separation <= 0)
            return false;
        for (int i = 0; i < pair.ManifoldCount; i++)
        {
            if (pair[i].Count != 1)
                return false;
        }
        Vector3 way = WayOf(pair.BodyB, seconds) - WayOf(pair.BodyA, seconds);
        float length = way.Length();
        if (length <= ShortWay || !Collider.IsInReach(way))
            return false;
        float turning = (TurnOf(pair.BodyA, pair.A) + TurnOf(pair.BodyB, pair.B)) * seconds;
        if (turning >= separation)
            return false;
        bool isMeshB = pair.B.Shape.Kind == ShapeKind.Mesh;
        Shape moving = (isMeshB ? pair.A : pair.B).Shape;
        moving.Radius += turning;
        return !WillMeet(pair, moving, (isMeshB ? pair.B : pair.A).Shape, way / (isMeshB ? -length : length), length);

        static Vector3 WayOf(Rigidbody? body, float seconds) =>
            body is null ? default : body.WayIn(seconds) + body.AccelerationBefore * (seconds * seconds);

        // How fast the surface can come closer because the body turns.
        static float TurnOf(Rigidbody? body, Collider part) =>
            body is null || part.Shape.Kind == ShapeKind.Sphere ? 0 : body.AngularVelocity.Length() * part.Shape.Bounds.Extents.Length();
    }

    private static bool WillMeet(ContactPair pair, in Shape moving, in Shape still, Vector3 direction, float length)
    {
        if (ShapeCasts.Cast(moving, still, direction, length, out _))
            return true;
        // Such a movement meets a mesh from the front only, but the rim of an open one stops things from all sides.
        for (int i = 0; still.Kind == ShapeKind.Mesh && i < pair.ManifoldCount; i++)
        {
            if (ShapeCasts.CastConvex(moving, MeshContacts.FaceOf(still, pair[i].Triangle), direction, length, out _))
                return true;
        }
        return false;
    }
}
