using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>
/// One move of a character's capsule: up, to the side, down. To the side it slides along what is in its way; what is low
/// enough it steps on, what is flat enough it walks up.
/// </summary>
internal ref struct CharacterMove
{
    private const int MaximumTurns = 5;

    /// <summary>Shorter rests of a move are not worth another search, in metres.</summary>
    private const float Rest = 1e-5f;

    /// <summary>How exactly heights are compared, in metres.</summary>
    private const float Touch = 1e-3f;

    private readonly CharacterController _controller;
    private readonly List<ControllerHit> _hits;
    private readonly float _skin;
    private readonly float _walkable; // the height of the normal of the steepest slope that can be climbed
    private Shape _capsule;

    public CharacterMove(CharacterController controller, List<ControllerHit> hits)
    {
        _controller = controller;
        _hits = hits;
        _capsule = controller.Shape;
        _skin = MathF.Max(controller.SkinWidth, 0.001f);
        _walkable = MathF.Cos(Math.Clamp(controller.SlopeLimit, 0, 90) * (MathF.PI / 180)) - 1e-4f;
        Flags = CollisionFlags.None;
    }

    public CollisionFlags Flags { get; private set; }

    public readonly Vector3 Center => _capsule.Center;

    public void Run(Vector3 displacement)
    {
        if (_controller.EnableOverlapRecover)
            LeaveOverlaps();
        if (displacement.Y > 0)
            Rise(displacement.Y);
        var side = new Vector3(displacement.X, 0, displacement.Z);
        if (side != Vector3.Zero)
            Walk(side, canStep: displacement.Y <= 0);
        if (displacement.Y < 0)
            Fall(-displacement.Y);
    }

    private void LeaveOverlaps()
    {
        for (int i = 0; i < MaximumTurns; i++)
        {
            if (!PhysicsWorld.Default.TryFindDeepest(_controller, _capsule, out Gap gap))
                return;
            _capsule.Center += gap.Normal * gap.Distance; // the distance is negative
        }
    }

    private void Rise(float height)
    {
        if (Advance(Vector3.UnitY, height, out _) < height - Rest)
            Flags |= CollisionFlags.Above;
    }

    private void Walk(Vector3 side, bool canStep)
    {
        Vector3 start = _capsule.Center;
        CollisionFlags before = Flags;
        if (Slide(side) || !canStep || _controller.StepOffset <= 0)
            return;

        // Something is in the way. From higher up it may be a step: what leads farther counts.
        Vector3 slid = _capsule.Center;
        CollisionFlags slidFlags = Flags;
        int slidHits = _hits.Count;
        Flags = before;
        _capsule.Center = start;
        float rise = Advance(Vector3.UnitY, _controller.StepOffset + _skin, out _);
        Slide(side);
        float drop = Advance(-Vector3.UnitY, rise, out CastHit ground);
        float feet = start.Y - _capsule.Bounds.Extents.Y - _skin;
        bool stands = drop >= rise - Rest || ground.Point.Y <= feet + _controller.StepOffset + Touch && IsWalkable(ground, side);
        if (stands && Flat(_capsule.Center - start).LengthSquared() > Flat(slid - start).LengthSquared() + Rest)
        {
            Flags |= CollisionFlags.Below;
            return;
        }
        _capsule.Center = slid;
        Flags = slidFlags;
        _hits.RemoveRange(slidHits, _hits.Count - slidHits);
    }

    /// <summary>Moves to the side as far as walls and steep slopes allow, along them. False when something was in the way.</summary>
    private bool Slide(Vector3 side)
    {
        bool isFree = true;
        Vector3 rest = side;
        Vector3 wall = default;
        for (int i = 0; i < MaximumTurns; i++)
        {
            float length = rest.Length();
            if (length < Rest)
                return isFree;
            Vector3 direction = rest / length;
            float moved = Advance(direction, length, out CastHit hit);
            if (moved >= length - Rest)
                return isFree;

            rest = Flat(direction * (length - moved));
            Vector3 normal = hit.Normal;
            if (normal.Y >= _walkable)
            {
                Flags |= CollisionFlags.Below;
                rest.Y = -(rest.X * normal.X + rest.Z * normal.Z) / normal.Y; // up the slope, as fast as on flat ground
                continue;
            }
            isFree = false;
            Flags |= CollisionFlags.Sides;
            Vector3 newWall = Directions.NormalizeOr(Flat(normal), -direction);
            rest -= newWall * MathF.Min(Vector3.Dot(rest, newWall), 0);
            if (Vector3.Dot(rest, wall) < 0 || Vector3.Dot(rest, side) <= 0)
                return false; // a corner
            wall = newWall;
        }
        return isFree;
    }

    private void Fall(float height)
    {
        Vector3 direction = -Vector3.UnitY;
        for (int i = 0; i < MaximumTurns && height > Rest; i++)
        {
            float moved = Advance(direction, height, out CastHit hit);
            if (moved >= height - Rest)
                return;
            Flags |= CollisionFlags.Below;
            if (IsWalkable(hit, default))
                return;
            // Down a steep slope, slower the flatter it is.
            Vector3 along = direction - hit.Normal * Vector3.Dot(direction, hit.Normal);
            height = (height - moved) * along.Length();
            if (along.Y >= 0 || height < Rest)
                return;
            direction = Vector3.Normalize(along);
        }
    }

    /// <summary>
    /// Whether the character can stand on what it has met from above. On an edge the round end of the capsule sees a steep
    /// slope: there the surface behind the edge decides.
    /// </summary>
    private readonly bool IsWalkable(in CastHit ground, Vector3 ahead)
    {
        if (ground.Normal.Y >= _walkable)
            return true;
        Vector3 behind = ahead != default ? Vector3.Normalize(ahead) : -Directions.NormalizeOr(Flat(ground.Normal), default);
        Vector3 above = ground.Point + behind * 0.01f + new Vector3(0, 0.05f, 0);
        return PhysicsWorld.Default.TryFindSurface(_controller, above, -Vector3.UnitY, 0.1f, out Vector3 normal) && normal.Y >= _walkable;
    }

    /// <summary>
    /// Moves the capsule until the skin touches something, and notes what. Gives how far it came.
    /// </summary>
    private float Advance(Vector3 direction, float distance, out CastHit hit)
    {
        Collider? met = PhysicsWorld.Default.SweepFirst(
            new ColliderSweep { Mover = _controller, Shape = _capsule, Direction = direction }, distance + 2 * _skin, out hit);
        if (met is null)
        {
            _capsule.Center += direction * distance;
            return distance;
        }
        float approach = -Vector3.Dot(direction, hit.Normal);
        float free = MathF.Min(hit.Distance - _skin / MathF.Max(approach, 0.1f), distance);
        if (free >= distance - Rest)
        {
            _capsule.Center += direction * distance;
            return distance;
        }
        free = MathF.Max(free, 0);
        _capsule.Center += direction * free;
        Note(met, hit, direction, free);
        return free;
    }

    private readonly void Note(Collider met, in CastHit hit, Vector3 direction, float length)
    {
        foreach (ControllerHit known in _hits)
        {
            if (ReferenceEquals(known.Collider, met) && Vector3.Dot(known.Normal, hit.Normal) > 0.999f)
                return;
        }
        _hits.Add(new ControllerHit
        {
            Controller = _controller,
            Collider = met,
            MoveLength = length,
            Point = hit.Point,
            Normal = hit.Normal,
            MoveDirection = direction,
        });
    }

    private static Vector3 Flat(Vector3 vector) => new(vector.X, 0, vector.Z);
}
