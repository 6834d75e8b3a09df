using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>
/// One move of a character's capsule: up, to the side, down. To the side it slides along what is in its way; what is low
/// enough it steps on, what is flat enough it walks up.
/// </summary>
internal ref struct CharacterMove
{
    private const int MaximumTurns = 5;
    private const int MaximumStrides = 32;

    /// <summary>In degrees, whatever the limit says: the way up a wall would have no end.</summary>
    private const float SteepestSlope = 89;

    /// <summary>Shorter rests of a move are not worth another search, in metres.</summary>
    private const float Rest = 1e-5f;

    /// <summary>How exactly heights are compared, in metres.</summary>
    private const float Touch = 1e-3f;

    /// <summary>Ground that is this close below the skin carries the character, however short its fall. In metres.</summary>
    private const float GroundReach = 0.002f;

    /// <summary>Two millimetres, at an angle that nobody builds along.</summary>
    private static readonly Vector3 Beside = new(0.0019f, 0, 0.0007f);

    private readonly CharacterController _controller;
    private readonly List<ControllerHit> _hits;
    private readonly float _walkable; // the height of the normal of the steepest slope that can be climbed
    private Shape _capsule;
    private float _skin;
    private Pressures? _pressures; // null while nothing has come into the capsule
    private Vector3 _side; // where the character walks, also when it falls in a move of its own
    private bool _isAtEdge; // whether the last slide was held up by something that the lower round end met

    public CharacterMove(CharacterController controller, List<ControllerHit> hits)
    {
        _controller = controller;
        _hits = hits;
        _capsule = controller.Shape;
        _skin = MathF.Max(controller.SkinWidth, 0.001f);
        _walkable = MathF.Cos(Math.Clamp(controller.SlopeLimit, 0, SteepestSlope) * (MathF.PI / 180)) - 1e-4f;
        Flags = CollisionFlags.None;
    }

    public CollisionFlags Flags { get; private set; }

    public readonly Vector3 Center => _capsule.Center;

    /// <summary>Also a move that is too short to be made leaves what has come into the capsule, and finds the ground.</summary>
    public void Run(Vector3 displacement)
    {
        _side = Flat(displacement) + _controller.Walk;
        if (_controller.EnableOverlapRecover)
            LeaveOverlaps();
        bool isMade = float.IsFinite(displacement.LengthSquared()) && !(displacement.Length() < _controller.MinMoveDistance);
        if (isMade)
        {
            if (displacement.Y > 0)
                Rise(displacement.Y);
            if (Flat(displacement) != Vector3.Zero)
                Walk(Flat(displacement), canStep: displacement.Y <= 0 && _controller.StepOffset > 0);
            if (displacement.Y < 0)
                Fall(-displacement.Y);
        }
        if (displacement.Y < 0 && (!isMade || displacement.Y > -GroundReach) && (Flags & CollisionFlags.Below) == 0)
            FeelGround();
        if (displacement.Y < 0 && _controller.HasFooting && (Flags & CollisionFlags.Below) == 0)
            FollowGround();
    }

    /// <summary>
    /// What has come into the capsule pushes it out, as far as there is room: the character walks, and overlaps what is left.
    /// </summary>
    private void LeaveOverlaps()
    {
        Pressures pressures = _controller.Pressures;
        if (!pressures.Begin(_capsule))
            return;
        _pressures = pressures;
        if (pressures.HasJustEntered && pressures.TryGrow(ref _capsule) && !pressures.Update(_capsule))
            _pressures = null;
        Shape start = _capsule;
        for (int i = 0; i < MaximumTurns && pressures.TryFindWay(out int deepest, out Vector3 way); i++)
        {
            Vector3 before = _capsule.Center;
            Push(way);
            if (Vector3.Distance(_capsule.Center, before) < 0.05f * way.Length())
                pressures.GiveUp(deepest);
            else if (!pressures.Update(_capsule))
                _pressures = null;
        }
        if (pressures.IsWalledIn && pressures.TryEscape(ref start))
        {
            _capsule = start;
            pressures.Update(_capsule);
        }
        Flags = CollisionFlags.None;
        _hits.Clear();
    }

    private void Push(Vector3 way)
    {
        if (way.Y > 0)
        {
            float skin = _skin;
            _skin = Touch; // rather close to the ceiling than in the ground
            Advance(Vector3.UnitY, way.Y, out _);
            _skin = skin;
        }
        if (Flat(way) != Vector3.Zero)
            Walk(Flat(way), canStep: _controller.StepOffset > 0);
        if (way.Y < 0)
            Advance(-Vector3.UnitY, -way.Y, out _);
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
        bool isFree = Slide(side);
        if ((isFree || !canStep) && _capsule.Center.Y <= start.Y)
            return;

        // Something is in the way or leads up. Short strides take one step after the other, and leap over nothing.
        int strides = Math.Clamp((int)MathF.Ceiling(side.Length() / (0.5f * _capsule.Radius)), 1, MaximumStrides);
        if (strides == 1)
        {
            EndStride(start, before, side, triesStep: !isFree && canStep);
            return;
        }
        Vector3 stride = side / strides;
        (_capsule.Center, Flags) = (start, before);
        for (int i = 0; i < strides; i++)
        {
            (start, before) = (_capsule.Center, Flags);
            EndStride(start, before, stride, triesStep: !Slide(stride) && canStep);
        }
    }

    private void EndStride(Vector3 start, CollisionFlags before, Vector3 stride, bool triesStep)
    {
        if (_capsule.Center.Y > start.Y)
            Advance(-Vector3.UnitY, _capsule.Center.Y - start.Y, out _); // an edge is no ramp to take off from
        if (triesStep)
            StepInstead(start, before, stride);
    }

    /// <summary>Makes a stride that was held up once more, from higher up. What ends nearer to its goal counts.</summary>
    private void StepInstead(Vector3 start, CollisionFlags before, Vector3 stride)
    {
        (Vector3 slid, CollisionFlags slidFlags, int slidHits) = (_capsule.Center, Flags, _hits.Count);
        float shortBy = Vector3.Distance(Flat(slid - start), stride) - Rest;
        bool isAtEdge = _isAtEdge;
        float lift = _controller.StepOffset + _skin;
        Vector3 way = stride;
        for (int i = 0; i < MaximumTurns && Vector3.Distance(way, stride) < shortBy; i++)
        {
            (_capsule.Center, Flags) = (start, way == stride ? before : before | CollisionFlags.Sides);
            lift = Advance(Vector3.UnitY, lift, out _);
            Slide(way);
            bool isNearer = Vector3.Distance(Flat(_capsule.Center - start), stride) < shortBy;
            if (isNearer)
            {
                if (TryStepDown(start, out Vector3 wall))
                    return;
                way -= wall * MathF.Min(Vector3.Dot(way, wall), 0); // too high or too steep, but there may be a step beside it
            }
            else
            {
                lift /= 2; // a lintel may leave less room than the highest step needs
            }
            _hits.RemoveRange(slidHits, _hits.Count - slidHits);
            if (!isNearer && !isAtEdge)
                break;
        }
        (_capsule.Center, Flags) = (slid, slidFlags);
    }

    /// <summary>
    /// Lowers the lifted capsule onto a step, or to the height at which it started. False when it comes down on something
    /// else, which then is a wall that faces some way.
    /// </summary>
    private bool TryStepDown(Vector3 start, out Vector3 wall)
    {
        float height = _capsule.Center.Y - start.Y;
        wall = default;
        if (Advance(-Vector3.UnitY, height, out CastHit ground) >= height - Rest)
            return true;
        wall = Directions.NormalizeOr(Flat(ground.Normal), default);
        Flags |= CollisionFlags.Below;
        return IsWalkable(ground) && IsWithinStep(ground.Point, start);
    }

    /// <summary>
    /// Whether a place is at most one step above the feet, or steps lead down from it to them. On stairs the round end of
    /// the capsule hangs below the edge that it rests on, so the feet alone do not tell how high the next step is.
    /// </summary>
    private readonly bool IsWithinStep(Vector3 place, Vector3 center)
    {
        const int probes = 10;
        float step = _controller.StepOffset + Touch;
        float reach = center.Y - _capsule.Bounds.Extents.Y + MathF.Max(step - _skin, Touch);
        Vector3 back = Directions.NormalizeOr(Flat(center - place), default) * (_capsule.Radius / probes);
        for (int i = 0; i < probes && place.Y > reach; i++)
        {
            place += back;
            if (TryFindFooting(place, step, out CastHit lower))
                place.Y = lower.Point.Y;
        }
        return place.Y <= reach;
    }

    /// <summary>Moves to the side as far as walls and steep slopes allow, along them. False when something was in the way.</summary>
    private bool Slide(Vector3 side)
    {
        bool isFree = true;
        _isAtEdge = false;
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
            if (normal.Y >= _walkable && !IsTooHigh(hit))
            {
                Flags |= CollisionFlags.Below;
                rest.Y = -(rest.X * normal.X + rest.Z * normal.Z) / normal.Y; // up the slope, as fast as on flat ground
                continue;
            }
            isFree = false;
            _isAtEdge |= normal.Y > 0.01f;
            Flags |= CollisionFlags.Sides;
            Vector3 newWall = Directions.NormalizeOr(Flat(normal), -direction);
            rest -= newWall * MathF.Min(Vector3.Dot(rest, newWall), 0);
            if (Vector3.Dot(rest, wall) < 0 || Vector3.Dot(rest, side) <= 0)
                return false; // a corner
            wall = newWall;
        }
        return isFree;
    }

    /// <summary>Whether what the round end takes for a slope is the upper edge of a wall that is higher than a step.</summary>
    private readonly bool IsTooHigh(in CastHit hit)
    {
        float step = MathF.Max(_controller.StepOffset, _skin) + 0.01f;
        float height = hit.Point.Y - (_capsule.Bounds.Min.Y - _skin);
        if (height <= step)
            return false;
        // Without ground before the edge the character hangs on it, and may come back up.
        Vector3 before = hit.Point + Directions.NormalizeOr(Flat(hit.Normal), default) * 0.002f;
        return PhysicsWorld.Default.TryFindSurface(_controller, before + new Vector3(0, step, 0), -Vector3.UnitY, height + 2 * step, out CastHit ground)
            && hit.Point.Y - ground.Point.Y > step;
    }

    private void Fall(float height)
    {
        Vector3 direction = -Vector3.UnitY;
        for (int i = 0; i < MaximumTurns && height > Rest; i++)
        {
            float moved = Advance(direction, height, out CastHit hit);
            if (moved >= height - Rest)
                return;
            // Who walks off an edge that is too steep to stand on slides down there, and does not land on it again and again.
            bool slidesOff = i == 0 && !_controller.HasFooting && hit.Normal.Y < _walkable && Vector3.Dot(_side, hit.Normal) > 0 && IsEdge(hit);
            if (!slidesOff)
                Flags |= CollisionFlags.Below;
            if (!slidesOff && IsWalkable(hit))
            {
                if (i == 0)
                    RegainSkin(hit);
                return;
            }
            // Down a steep slope, slower the flatter it is.
            Vector3 along = direction - hit.Normal * Vector3.Dot(direction, hit.Normal);
            height = (height - moved) * along.Length();
            if (along.Y >= 0 || height < Rest)
                return;
            direction = Vector3.Normalize(along);
        }
    }

    /// <summary>
    /// Ground that has come into the skin, as a lift or the next step does, lifts the character. So its height above the
    /// ground is the same however it got there, and on an edge no higher than that.
    /// </summary>
    private void RegainSkin(in CastHit ground)
    {
        float way = MathF.Min(-WayToSkin(-Vector3.UnitY, ground), ground.Point.Y + _skin - _capsule.Bounds.Min.Y);
        if (way < Rest || IsTooHigh(ground))
            return;
        int hits = _hits.Count;
        Advance(Vector3.UnitY, way, out _);
        _hits.RemoveRange(hits, _hits.Count - hits);
    }

    /// <summary>
    /// Who stood on the ground stays on it where it sinks by less than the skin in one move, as a lift, a bump or an edge
    /// below the round end does.
    /// </summary>
    private void FollowGround()
    {
        (Vector3 center, int hits) = (_capsule.Center, _hits.Count);
        if (Advance(-Vector3.UnitY, _skin + Touch, out CastHit ground) < _skin + Touch - Rest && ground.Normal.Y >= _walkable)
        {
            Flags |= CollisionFlags.Below;
            return;
        }
        _capsule.Center = center;
        _hits.RemoveRange(hits, _hits.Count - hits);
    }

    /// <summary>At high frame rates one frame's fall is next to nothing, yet it is the question whether there is ground.</summary>
    private void FeelGround()
    {
        (Vector3 center, int hits) = (_capsule.Center, _hits.Count);
        Fall(GroundReach);
        _capsule.Center.Y = MathF.Max(_capsule.Center.Y, center.Y);
        (_capsule.Center.X, _capsule.Center.Z) = (center.X, center.Z);
        _hits.RemoveRange(hits, _hits.Count - hits);
    }

    /// <summary>
    /// Whether the character can stand on what it has met from above. On an edge the round end of the capsule sees a steep
    /// slope: there the surface behind the edge decides. A steep face counts when it is the slanted front of a step.
    /// </summary>
    private readonly bool IsWalkable(in CastHit ground)
    {
        if (ground.Normal.Y >= _walkable || IsEdge(ground))
            return true;
        Vector3 behind = -Directions.NormalizeOr(Flat(ground.Normal), default);
        float step = _controller.StepOffset + Touch;
        Vector3 across = behind * (0.01f + step * MathF.Max(ground.Normal.Y, 0) / MathF.Max(Flat(ground.Normal).Length(), Touch));
        return TryFindFooting(ground.Point + across + new Vector3(0, step, 0), step, out CastHit top)
            && TryFindFooting(ground.Point - across, step, out CastHit bottom) && top.Point.Y - bottom.Point.Y <= step;
    }

    /// <summary>Whether there is something to stand on closely behind a place that the lower round end has met.</summary>
    private readonly bool IsEdge(in CastHit ground)
    {
        Vector3 behind = -Directions.NormalizeOr(Flat(ground.Normal), default);
        return TryFindFooting(ground.Point + behind * 0.01f + new Vector3(0, 0.05f, 0), 0.1f, out _);
    }

    /// <summary>
    /// Whether the first surface below a place, down to some depth, is flat enough to stand on. A second ray beside the
    /// first finds it where that one slips between two colliders.
    /// </summary>
    private readonly bool TryFindFooting(Vector3 place, float depth, out CastHit surface)
    {
        PhysicsWorld world = PhysicsWorld.Default;
        return world.TryFindSurface(_controller, place, -Vector3.UnitY, depth, out surface) && surface.Normal.Y >= _walkable
            || world.TryFindSurface(_controller, place + Beside, -Vector3.UnitY, depth, out surface) && surface.Normal.Y >= _walkable;
    }

    /// <summary>
    /// Moves the capsule until the skin touches something, and notes what. Gives how far it came. What it only grazes is kept
    /// two skins ahead, which is as far as it looks: long and short moves then end alike.
    /// </summary>
    private float Advance(Vector3 direction, float distance, out CastHit hit)
    {
        if (_pressures is null || !_pressures.Stop(_capsule.Center, direction, ref distance, out Collider? pressing, out CastHit stop))
            return Sweep(direction, distance, out hit);
        float moved = Sweep(direction, distance, out hit);
        if (moved < distance)
            return moved;
        hit = stop;
        Note(pressing, hit, direction, moved);
        return moved;
    }

    private float Sweep(Vector3 direction, float distance, out CastHit hit)
    {
        Collider? met = PhysicsWorld.Default.SweepFirst(
            new ColliderSweep { Mover = _controller, Shape = _capsule, Direction = direction }, distance + 2 * _skin, out hit);
        if (met is null)
        {
            _capsule.Center += direction * distance;
            return distance;
        }
        float free = MathF.Min(WayToSkin(direction, hit), distance);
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

    /// <summary>How far the capsule can go until its skin touches what it would hit. Negative when that is in the skin already.</summary>
    private readonly float WayToSkin(Vector3 direction, in CastHit hit) =>
        hit.Distance - _skin / MathF.Max(-Vector3.Dot(direction, hit.Normal), 0.5f);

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
