using System.Numerics;

namespace Engine.PhysicsCore;

internal sealed partial class PhysicsWorld
{
    /// <summary>What moves by less in a step, in metres, is not thrown far by a gap that it does not close.</summary>
    private const float ShortWay = 0.01f;

    /// <summary>
    /// Leaves out the contacts of two things that do not touch there yet and pass each other in this step. All that the solver
    /// knows of such a contact is the plane between them, which reaches beyond both and would throw the faster one aside.
    /// </summary>
    private void LeaveOutPassing(ContactPair pair, float seconds)
    {
        if (pair.MeetsAfter is not null)
            return;
        float gap = float.MaxValue;
        for (int i = 0; i < pair.ManifoldCount; i++)
        {
            float separation = pair[i].Separation();
            if (separation > 0)
                gap = MathF.Min(gap, separation);
        }
        if (gap == float.MaxValue)
            return;
        float turning = (TurnOf(pair.BodyA, pair.A) + TurnOf(pair.BodyB, pair.B)) * seconds;
        if (turning >= gap || WillMeet(pair, seconds, turning, isCarried: false))
            return;
        if (pair is not { BodyA: null or { Pace: 1 }, BodyB: null or { Pace: 1 } } && WillMeet(pair, seconds, turning, isCarried: true))
            return;
        int kept = 0;
        for (int i = 0; i < pair.ManifoldCount; i++)
        {
            if (pair[i].Separation() <= 0)
                pair[kept++] = pair[i];
        }
        pair.ManifoldCount = kept;

        // How fast the surface can come closer because the body turns.
        static float TurnOf(Rigidbody? body, Collider part) => (body, part.Shape.Kind) switch
        {
            (null, _) or (_, ShapeKind.Sphere) => 0,
            (_, ShapeKind.Capsule) => Vector3.Cross(body.AngularVelocity, part.Shape.Axes.Y).Length() * part.Shape.Half.Y,
            _ => body.AngularVelocity.Length() * part.Shape.Bounds.Extents.Length(),
        };
    }

    /// <param name="pair">The two.</param>
    /// <param name="seconds">The length of the step.</param>
    /// <param name="turning">How much closer they may come because they turn.</param>
    /// <param name="isCarried">Whether one of them goes on with the other, which then is no faster for it than its speed says.</param>
    private bool WillMeet(ContactPair pair, float seconds, float turning, bool isCarried)
    {
        Vector3 way = WayOf(pair.BodyB, pair.B, seconds, isCarried) - WayOf(pair.BodyA, pair.A, seconds, isCarried);
        float length = way.Length();
        if (length <= ShortWay || !Collider.IsInReach(way))
            return true;
        bool isMeshB = pair.B.Shape.Kind == ShapeKind.Mesh;
        Shape moving = (isMeshB ? pair.A : pair.B).Shape;
        moving.Radius += turning;
        return WillMeet(pair, moving, (isMeshB ? pair.B : pair.A).Shape, way / (isMeshB ? -length : length), length);
    }

    /// <summary>The way of something through this step, as far as the ground that it touches lets it.</summary>
    private Vector3 WayOf(Rigidbody? body, Collider part, float seconds, bool isCarried)
    {
        if (body is null)
            return default;
        Vector3 way = (isCarried ? body.Velocity * seconds : body.WayIn(seconds)) + body.AccelerationBefore * (seconds * seconds);
        for (ContactPair? pair = part.GroundRound == _groundRound ? part.Ground : null; pair is not null; pair = NextOf(pair, part))
            way = WayAlong(pair, part, way);
        return way;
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
