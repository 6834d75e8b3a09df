using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.PhysicsCore;

/// <summary>
/// What has come into a character's capsule. It stays known for as long as they overlap: only so does the character keep to
/// its side of what it has no room to leave, however thin that is.
/// </summary>
internal sealed class Pressures(CharacterController controller)
{
    /// <summary>The way out may turn by this cosine between two looks. One that turns further leads through to the other side.</summary>
    private const float SameSide = 0.5f;

    /// <summary>What has stood still for this many seconds stays there, as far as a character can tell.</summary>
    private const double TimeToSettle = 1;

    /// <summary>How fast a character leaves what it had no room to leave before, in metres a second.</summary>
    private const float ExitSpeed = 3;

    /// <summary>Out of a crack that opens slowly it takes many pushes, from one side to the other.</summary>
    private const int MaximumEscapes = 128;

    // Characters move on the main thread, one at a time.
    private static readonly List<Overlap> Found = [];

    private readonly List<Pressure> _all = [];
    private Vector3 _lookedFrom;
    private double _now;

    private struct Pressure(in Overlap overlap, double now)
    {
        public Collider Collider = overlap.Collider;

        /// <summary>Where the collider was when the last move began.</summary>
        public Shape Place = overlap.Collider.Shape;

        /// <summary>From the capsule to the collider, on the side from which it came.</summary>
        public Gap Gap = overlap.Gap;

        /// <summary>How deep the overlap is the shortest way, on whichever side.</summary>
        public float Depth = -overlap.Gap.Distance;

        /// <summary>So much of the overlap was there before, and stays for now: what is released does not leap.</summary>
        public float Rest;

        /// <summary>Whether it stands by itself, and has not moved since the move before.</summary>
        public bool IsStill;

        /// <summary>When it was last seen to move, in seconds.</summary>
        public double MovedAt = now;

        /// <summary>Whether the character was put into it, and not the other way round.</summary>
        public bool IsEntered;

        /// <summary>Whether the shortest way out leads through it, to its other side.</summary>
        public bool IsPassed;

        /// <summary>Whether this move has found no room to leave it.</summary>
        public bool IsStuck;
    }

    /// <summary>Whether the character was put into something since its last move.</summary>
    public bool HasJustEntered => _all.Exists(static pressure => pressure.IsEntered && !pressure.IsStill);

    /// <summary>Whether the character was put into something that stands still, and is still in it.</summary>
    public bool IsWalledIn => _all.Exists(static pressure => pressure.IsEntered && pressure.IsStill);

    /// <summary>Begins a move. False when nothing overlaps the capsule.</summary>
    public bool Begin(in Shape capsule)
    {
        (double now, float longest) = PhysicsWorld.Default.CharacterTime;
        float passed = Math.Clamp((float)(now - _now), 0, longest);
        _now = now;
        foreach (ref Pressure pressure in CollectionsMarshal.AsSpan(_all))
        {
            pressure.IsStill = StandsAlone(pressure.Collider) && pressure.Place.Equals(pressure.Collider.Shape, rounding: 0);
            if (!pressure.IsStill)
                pressure.MovedAt = now;
            pressure.Place = pressure.Collider.Shape;
            pressure.IsStuck = false;
            pressure.Rest = pressure.IsEntered ? 0 : MathF.Max(pressure.Depth - ExitSpeed * passed, 0);
        }
        if (!Update(capsule))
            return false;
        if (controller.PutBy == Vector3.Zero)
            return true;
        Shape before = capsule with { Center = capsule.Center - controller.PutBy };
        bool isFirst = !float.IsFinite(before.Center.X);
        foreach (ref Pressure pressure in CollectionsMarshal.AsSpan(_all)[^Found.Count..])
            pressure.IsEntered = StandsAlone(pressure.Collider) && (isFirst || !Overlaps.Between(before, pressure.Place));
        return true;
    }

    /// <summary>Looks what overlaps the capsule now. False when nothing does.</summary>
    public bool Update(in Shape capsule)
    {
        _lookedFrom = capsule.Center;
        PhysicsWorld.Default.FindOverlaps(controller, capsule, Found);
        for (int i = _all.Count - 1; i >= 0; i--)
        {
            if (!Follow(ref CollectionsMarshal.AsSpan(_all)[i], capsule))
                _all.RemoveAt(i);
        }
        foreach (Overlap overlap in Found)
            _all.Add(new Pressure(overlap, _now));
        return _all.Count > 0;
    }

    /// <summary>The way out of the deepest overlap that the character may still have room to leave.</summary>
    public bool TryFindWay(out int index, out Vector3 way)
    {
        index = -1;
        way = default;
        float longest = 0;
        for (int i = 0; i < _all.Count; i++)
        {
            ref readonly Pressure pressure = ref CollectionsMarshal.AsSpan(_all)[i];
            float length = pressure.Depth - pressure.Rest;
            if (pressure.IsPassed || pressure.IsStuck || length <= longest)
                continue;
            index = i;
            longest = length;
            way = pressure.Gap.Normal * -length;
        }
        return index >= 0;
    }

    public void GiveUp(int index) => CollectionsMarshal.AsSpan(_all)[index].IsStuck = true;

    /// <summary>
    /// Shortens a movement that would lead further into something than the capsule was at the last look. What the character
    /// was put into lets it go, and so does what has passed it, unless it stands on that.
    /// </summary>
    public bool Stop(Vector3 center, Vector3 direction, ref float distance, [NotNullWhen(true)] out Collider? collider, out CastHit hit)
    {
        collider = null;
        hit = default;
        foreach (ref readonly Pressure pressure in CollectionsMarshal.AsSpan(_all))
        {
            bool isLetGo = pressure.IsEntered || pressure.IsPassed && pressure.Gap.Normal.Y > -SameSide;
            float approach = Vector3.Dot(direction, pressure.Gap.Normal);
            if (isLetGo || approach < 0.01f)
                continue;
            float free = MathF.Max(Vector3.Dot(_lookedFrom - center, pressure.Gap.Normal) / approach, 0);
            if (free >= distance)
                continue;
            distance = free;
            collider = pressure.Collider;
            hit = new CastHit { Distance = float.PositiveInfinity, Point = pressure.Gap.OnB, Normal = -pressure.Gap.Normal };
        }
        return collider is not null;
    }

    /// <summary>
    /// The way out for a character whose middle is free: from there it grows to its size, and is pushed aside as it meets
    /// things. So it never gets behind them, however thin they are.
    /// </summary>
    public bool TryGrow(ref Shape capsule)
    {
        Shape growing = capsule with { Radius = 0.01f };
        PhysicsWorld.Default.FindOverlaps(controller, growing, Found);
        if (Found.Count > 0)
            return false;
        while (growing.Radius < capsule.Radius)
        {
            growing.Radius = MathF.Min(growing.Radius * 1.5f, capsule.Radius);
            if (!TryEscape(ref growing))
                return false;
        }
        capsule = growing;
        return true;
    }

    /// <summary>
    /// The way out of things that stand still: always the shortest out of the deepest, also through what adjoins it. False
    /// when that leads nowhere, to and fro between two of them, or through free space into something else.
    /// </summary>
    public bool TryEscape(ref Shape capsule)
    {
        Shape escaping = capsule;
        (Vector3 last, Vector3 beforeLast) = (capsule.Center, new Vector3(float.NaN));
        for (int i = 0; i < MaximumEscapes; i++)
        {
            PhysicsWorld.Default.FindOverlaps(controller, escaping, Found);
            Overlap deepest = default;
            foreach (Overlap overlap in Found)
            {
                if (overlap.Gap.Distance < deepest.Gap.Distance && StandsAlone(overlap.Collider))
                    deepest = overlap;
            }
            if (deepest.Collider is null)
            {
                capsule = escaping;
                return true;
            }
            var way = new ColliderSweep { Mover = controller, Shape = escaping with { Radius = 0.01f }, Direction = -deepest.Gap.Normal };
            if (PhysicsWorld.Default.SweepFirst(way, -deepest.Gap.Distance, out CastHit hit) is not null
                && Vector3.Distance(ClosestPoints.On(deepest.Collider.Shape, hit.Point), hit.Point) > 0.01f)
                return false;
            escaping.Center += deepest.Gap.Normal * deepest.Gap.Distance;
            if (Vector3.Distance(escaping.Center, beforeLast) < 1e-5f)
                return false;
            (beforeLast, last) = (last, escaping.Center);
        }
        return false;
    }

    /// <summary>Brings a known pressure up to date and takes it from the found ones. False when it is over.</summary>
    private bool Follow(ref Pressure pressure, in Shape capsule)
    {
        Collider collider = pressure.Collider;
        int found = Found.Count - 1;
        while (found >= 0 && !ReferenceEquals(Found[found].Collider, collider))
            found--;
        if (found < 0)
        {
            // Between its two sides a thin mesh cuts through the capsule without holding its centre.
            pressure.IsPassed = true;
            pressure.Depth = float.MaxValue;
            return collider.Leaf != 0 && collider.Shape.Kind == ShapeKind.Mesh
                && Overlaps.Between(capsule with { Radius = capsule.Radius * 0.99f }, collider.Shape);
        }
        Gap gap = Found[found].Gap;
        Found.RemoveAt(found);
        pressure.Depth = -gap.Distance;
        // A door that was closed on the character can be left on its far side. A lift that came down on him never is.
        pressure.IsPassed = !pressure.IsEntered && Vector3.Dot(pressure.Gap.Normal, gap.Normal) < SameSide
            && !(pressure.IsStill && _now - pressure.MovedAt > TimeToSettle && MathF.Abs(pressure.Gap.Normal.Y) < SameSide);
        if (!pressure.IsPassed)
            pressure.Gap = gap;
        return true;
    }

    private static bool StandsAlone(Collider collider) => collider.Body is null && collider is not CharacterController;
}
