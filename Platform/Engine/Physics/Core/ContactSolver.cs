using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.PhysicsCore;

/// <summary>
/// Finds the impulses that keep touching bodies apart and make them stick or slide. A step is cut into short parts; in each
/// part every contact is solved once against the velocities that the others have left, bodies move, and the velocities
/// that only served to push overlapping bodies apart are taken out again. What is struck is solved until the blow has gone
/// through. The ground comes last: whatever else presses, nothing moves into it.
/// </summary>
internal sealed class ContactSolver
{
    private const int PartsPerStep = 8;
    public const float Friction = 0.6f;

    /// <summary>Each part moves bodies at the speed of its end: by so much of a step an acceleration is ahead of its time.</summary>
    public const float Lead = 0.5f / PartsPerStep;

    /// <summary>What is struck turns no farther in the step, in radians: its contact is only known for where it stands.</summary>
    private const float FarTurn = 0.5f;

    /// <summary>How far through the step a turning body is whose velocities count for the last part.</summary>
    public static readonly float LastMiddle = MiddleOf(PartsPerStep - 1);

    /// <summary>
    /// Contacts are very stiff, well damped springs: the number of their swings a second, and in one part of a step at
    /// most. Stiffer ones make high piles tremble.
    /// </summary>
    private const float Stiffness = 60;
    private const float MaximumSwing = 0.15f;
    private const float Damping = 10;

    /// <summary>
    /// Things rest on each other with this overlap, in metres. Without it the smallest error in a gap would part them again
    /// and again.
    /// </summary>
    private const float RestingOverlap = 0.001f;

    /// <summary>
    /// A contact that resists this many times more than the heavier body weighs lies along frozen axes, and does not push:
    /// what little freedom is left would shoot a body sideways.
    /// </summary>
    private const float Jammed = 100;

    /// <summary>
    /// A contact that takes on more than this at once is struck, in metres a second: it did not bear that before, and will not
    /// have to in the next part.
    /// </summary>
    private const float LeastBlow = 0.2f;

    /// <summary>
    /// A blow gets so many passes to reach the ground through lighter things. What is moved by hand has its say in the first
    /// ones only: where there is no room it would go on for ever, and the others, which it squeezes, have to come to rest without it.
    /// </summary>
    private const int PassesForBlow = 256;
    private const int PassesForSqueezed = 48;
    private const int PassesForMover = 8;

    /// <summary>What is struck is solved so often at least: it may be quiet until the others have passed the blow on.</summary>
    private const int LeastPasses = 2;

    /// <summary>
    /// So many contacts of an island may be solved once more in a step, and an eighth of those that were solved anyway: hundreds
    /// that are pressed together share the time that a few have for themselves.
    /// </summary>
    private const int LeastPatience = 4000;

    /// <summary>
    /// And so many in all islands together: where hundreds are struck at once, the step would take longer than it lasts. It ends
    /// between two passes, so that none comes before the others.
    /// </summary>
    private const int MostPatience = 60000;

    /// <summary>In metres or radians a second, whatever a body's own limits say: products with it still fit a float.</summary>
    private const float Fastest = 1e9f;

    private BodyState[] _states = new BodyState[64];
    private BodyDrive[] _drives = new BodyDrive[64];
    private readonly List<Constraint> _constraints = [];
    private readonly List<int> _struck = [];
    private Island[] _islands = [];
    private int _patienceForAll;
    private bool _hasTurntables;
    private int _firstGround;

    public int BodyCount { get; private set; }

    public int ContactCount => _constraints.Count;

    /// <summary>What a pass over the contacts is for. As types these leave two copies of the hot code, without its branches.</summary>
    private interface IPass
    {
        static abstract bool IsRelaxing { get; }
    }

    /// <summary>Also pushes overlapping bodies apart.</summary>
    private readonly struct Pushing : IPass
    {
        public static bool IsRelaxing => false;
    }

    /// <summary>Takes the velocities out again that only served for that.</summary>
    private readonly struct Relaxing : IPass
    {
        public static bool IsRelaxing => true;
    }

    /// <summary>Bodies that touch each other, directly or through others.</summary>
    private struct Island
    {
        /// <summary>How many of its contacts may still be solved once more.</summary>
        public int Patience;

        /// <summary>Whether something that is moved by hand presses on it.</summary>
        public bool HasMover;
    }

    /// <summary>One row of the equations: how a direction of movement at a contact shows in both bodies' turning.</summary>
    private struct Row
    {
        public Vector3 LeverA;
        public Vector3 LeverB;

        /// <summary>What a unit impulse changes in the angular velocities.</summary>
        public Vector3 TurnA;
        public Vector3 TurnB;
        public float Mass;
        public float Impulse;
    }

    private struct NormalRow
    {
        public Row Row;
        public float Separation;
        public float StepImpulse;
    }

    [InlineArray(Manifold.MaximumSpots)]
    private struct NormalRows
    {
        private NormalRow _first;
    }

    private struct Constraint
    {
        public int A;
        public int B;
        public int Island;
        public int Count;
        public Vector3 Normal;
        public Vector3 Tangent1;
        public Vector3 Tangent2;
        public Vector3 InverseMassA;
        public Vector3 InverseMassB;
        public Row Slide1;
        public Row Slide2;
        public Row Twist;

        /// <summary>Whether one of the bodies is turned by hand, and from there to the middle of the spots when the step begins.</summary>
        public bool Turns;
        public Vector3 TurningLever;

        /// <summary>The mean distance of the spots from their middle: how well friction holds against twisting.</summary>
        public float TwistLever;

        /// <summary>How fast an overlap is undone, and how far the contact gives in.</summary>
        public float PushRate;
        public float MassScale;
        public float ImpulseScale;
        public float MaximumPush;

        /// <summary>The sum of the spots' impulses.</summary>
        public float Pressure;

        /// <summary>What the pressure was when the part began.</summary>
        public float Lasting;

        /// <summary>How much the last pass has changed the impulses, and how much that is at least where something is struck.</summary>
        public float Change;
        public float LeastBlow;

        /// <summary>Whether both bodies can be pushed.</summary>
        public bool IsLoose;

        /// <summary>Whether one of the bodies cannot be pushed, and is not the ground.</summary>
        public bool IsMover;
        public NormalRows Spots;
    }

    public Span<BodyState> States => _states.AsSpan(0, BodyCount);

    public ref BodyState StateOf(int body) => ref _states[body];

    /// <summary>Starts a step. Body 0 is there already: it never moves.</summary>
    /// <param name="islands">The numbers of all islands are below this.</param>
    public void Begin(int islands)
    {
        if (_islands.Length < islands)
            _islands = new Island[islands * 2];
        Array.Fill(_islands, new Island { Patience = LeastPatience }, 0, islands);
        _patienceForAll = MostPatience;
        _drives[0].MaximumPush = float.MaxValue;
        BodyCount = 1;
        _constraints.Clear();
        _firstGround = int.MaxValue;
        _hasTurntables = false;
    }

    /// <summary>All contacts that are added from here on are those of the ground.</summary>
    public void BeginGround() => _firstGround = _constraints.Count;

    public int AddBody(in BodyState state, in BodyDrive drive)
    {
        if (BodyCount == _states.Length)
        {
            Array.Resize(ref _states, BodyCount * 2);
            Array.Resize(ref _drives, BodyCount * 2);
        }
        _states[BodyCount] = state;
        _drives[BodyCount] = drive;
        return BodyCount++;
    }

    /// <param name="a">The first body.</param>
    /// <param name="b">The second body.</param>
    /// <param name="island">Of those that touch each other, directly or through others.</param>
    /// <param name="manifold">Where they touch, with the impulses to start from.</param>
    /// <param name="step">The length of the step.</param>
    /// <param name="isPush">Whether one is moved by hand and pushes the other ahead; see <see cref="ContactPair.MeetsAfter"/>.</param>
    /// <param name="isFirm">Contacts are springs; this one does not give in at all.</param>
    public void AddContact(int a, int b, int island, in Manifold manifold, float step, bool isPush, bool isFirm)
    {
        CollectionsMarshal.SetCount(_constraints, _constraints.Count + 1);
        ref Constraint c = ref CollectionsMarshal.AsSpan(_constraints)[^1];
        ref readonly BodyDrive driveA = ref _drives[a];
        ref readonly BodyDrive driveB = ref _drives[b];
        Vector3 normal = manifold.Normal;
        c.A = a;
        c.B = b;
        c.Island = island;
        c.Count = manifold.Count;
        c.Normal = normal;
        c.Pressure = 0;
        c.LeastBlow = 0;
        c.Tangent1 = Directions.Perpendicular(normal);
        c.Tangent2 = Vector3.Cross(normal, c.Tangent1);
        c.InverseMassA = driveA.InverseMass;
        c.InverseMassB = driveB.InverseMass;

        Vector3 middle = default, toMiddleA = default, toMiddleB = default;
        for (int i = 0; i < manifold.Count; i++)
        {
            ref readonly Spot spot = ref manifold.Spots[i];
            ref NormalRow row = ref c.Spots[i];
            Vector3 fromA = isPush ? spot.FromA : spot.Point - driveA.CenterOfMass;
            Vector3 fromB = isPush ? spot.FromB : spot.Point - driveB.CenterOfMass;
            if (a != 0 && driveA.Mass == 0)
                ShortenLever(ref fromB, normal, SpeedAlong(normal, Vector3.Cross(fromA, normal), _states[a]), _states[b], driveB, step);
            else if (b != 0 && driveB.Mass == 0)
                ShortenLever(ref fromA, normal, SpeedAlong(normal, Vector3.Cross(fromB, normal), _states[b]), _states[a], driveA, step);
            Prepare(ref row.Row, Vector3.Cross(fromA, normal), Vector3.Cross(fromB, normal), normal, driveA, driveB);
            row.Row.Impulse = spot.Impulse;
            if (row.Row.Mass > Jammed * MathF.Max(driveA.Mass, driveB.Mass))
                row.Row = default;
            row.Separation = spot.Separation;
            if (isPush)
            {
                float speed = driveA.Mass == 0 ? SpeedAlong(normal, row.Row.LeverA, _states[a]) : -SpeedAlong(normal, row.Row.LeverB, _states[b]);
                row.Separation = MathF.Max(row.Separation + speed * step, 0);
            }
            row.StepImpulse = 0;
            c.Pressure += row.Row.Impulse;
            c.LeastBlow += LeastBlow * row.Row.Mass;
            middle += spot.Point / manifold.Count;
            toMiddleA += fromA / manifold.Count;
            toMiddleB += fromB / manifold.Count;
        }
        c.TwistLever = 0;
        for (int i = 0; i < manifold.Count; i++)
            c.TwistLever += Vector3.Distance(manifold.Spots[i].Point, middle) / manifold.Count;

        c.Turns = !isPush && (driveA.Turn != default || driveB.Turn != default);
        c.TurningLever = driveA.Turn != default ? toMiddleA : toMiddleB;
        _hasTurntables |= c.Turns;
        Prepare(ref c.Slide1, Vector3.Cross(toMiddleA, c.Tangent1), Vector3.Cross(toMiddleB, c.Tangent1), c.Tangent1, driveA, driveB);
        Prepare(ref c.Slide2, Vector3.Cross(toMiddleA, c.Tangent2), Vector3.Cross(toMiddleB, c.Tangent2), c.Tangent2, driveA, driveB);
        Prepare(ref c.Twist, normal, normal, Vector3.Zero, driveA, driveB);
        if (c.Slide1.Mass > 0 && c.Slide2.Mass > 0)
            c.Slide1.Mass = c.Slide2.Mass = MathF.Min(c.Slide1.Mass, c.Slide2.Mass); // or what slides would be turned aside
        c.Slide1.Impulse = Vector3.Dot(manifold.Friction, c.Tangent1);
        c.Slide2.Impulse = Vector3.Dot(manifold.Friction, c.Tangent2);
        c.Twist.Impulse = manifold.Twist;

        float part = step / PartsPerStep;
        float omega = 2 * MathF.PI * MathF.Min(Stiffness, MaximumSwing / part);
        float a1 = 2 * Damping + part * omega, a2 = part * omega * a1;
        c.PushRate = omega / a1;
        c.MassScale = isFirm ? 1 : a2 / (1 + a2);
        c.ImpulseScale = isFirm ? 0 : 1 / (1 + a2);
        c.MaximumPush = MathF.Min(driveA.MaximumPush, driveB.MaximumPush);
        c.IsLoose = driveA.Mass > 0 && driveB.Mass > 0;
        c.IsMover = _constraints.Count <= _firstGround && !c.IsLoose;
        _islands[island].Patience += PartsPerStep / 4;
        _islands[island].HasMover |= c.IsMover;
    }

    public void Solve(float step)
    {
        float part = step / PartsPerStep;
        Span<Constraint> constraints = CollectionsMarshal.AsSpan(_constraints);
        for (int i = 0; i < PartsPerStep; i++)
        {
            if (_hasTurntables)
                TurnLevers(constraints, MiddleOf(i));
            Accelerate(part);
            Continue(constraints);
            SolvePass<Pushing>(constraints, 1 / part);
            foreach (ref BodyState state in States)
            {
                state.Moved += state.Velocity * part;
                state.Turned += state.AngularVelocity * part;
            }
            SolvePass<Relaxing>(constraints, 1 / part);
        }
    }

    /// <summary>
    /// A turntable takes its load round a circle. Friction that held against its movement at the begin of the step would
    /// let the load spiral outwards.
    /// </summary>
    private void TurnLevers(Span<Constraint> constraints, float share)
    {
        foreach (ref Constraint c in constraints)
        {
            if (!c.Turns)
                continue;
            bool isA = _drives[c.A].Turn != default;
            Vector3 lever = Vector3.Transform(c.TurningLever, Rigidbody.FromRotationVector(_drives[isA ? c.A : c.B].Turn * share));
            (isA ? ref c.Slide1.LeverA : ref c.Slide1.LeverB) = Vector3.Cross(lever, c.Tangent1);
            (isA ? ref c.Slide2.LeverA : ref c.Slide2.LeverB) = Vector3.Cross(lever, c.Tangent2);
        }
    }

    /// <summary>Writes the impulses of a contact, in order of adding, back to its manifold.</summary>
    public void Read(int contact, ref Manifold manifold, bool hasMet)
    {
        ref readonly Constraint c = ref CollectionsMarshal.AsSpan(_constraints)[contact];
        for (int i = 0; i < c.Count; i++)
        {
            manifold.Spots[i].Impulse = c.Spots[i].Row.Impulse;
            manifold.Spots[i].StepImpulse = c.Spots[i].StepImpulse;
            if (hasMet)
                manifold.Spots[i].Separation = 0;
        }
        manifold.Friction = c.Tangent1 * c.Slide1.Impulse + c.Tangent2 * c.Slide2.Impulse;
        manifold.Twist = c.Twist.Impulse;
    }

    /// <summary>
    /// What is struck beside its middle turns aside, but only so fast. From there on the blow has to move all of it, or the
    /// striker would pass: it is felt nearer to the middle.
    /// </summary>
    private static void ShortenLever(ref Vector3 from, Vector3 normal, float speed, in BodyState state, in BodyDrive drive, float step)
    {
        Vector3 lever = Vector3.Cross(from, normal), turn = drive.InverseInertia.Times(lever);
        float fastest = MathF.Min(MathF.Abs(drive.MaximumAngularSpeed), FarTurn / step);
        float blow = MathF.Abs(speed - SpeedAlong(normal, lever, state)) * turn.Length();
        float yielding = Vector3.Dot(normal * normal, drive.InverseMass), turning = Vector3.Dot(lever, turn);
        if (yielding == 0 || !(blow > fastest * (yielding + turning)))
            return;
        float share = 2 * fastest * yielding / (blow + MathF.Sqrt(MathF.Max(blow * blow - 4 * fastest * fastest * yielding * turning, 0)));
        Vector3 ahead = normal * Vector3.Dot(from, normal);
        from = ahead + (from - ahead) * share;
    }

    private static float SpeedAlong(Vector3 direction, Vector3 lever, in BodyState state) =>
        Vector3.Dot(state.Velocity, direction) + Vector3.Dot(state.AngularVelocity, lever);

    private static float MiddleOf(int part) => (part + 0.5f) / PartsPerStep;

    private static void Prepare(ref Row row, Vector3 leverA, Vector3 leverB, Vector3 direction, in BodyDrive a, in BodyDrive b)
    {
        row.LeverA = leverA;
        row.LeverB = leverB;
        row.TurnA = a.InverseInertia.Times(leverA);
        row.TurnB = b.InverseInertia.Times(leverB);
        float resistance = Vector3.Dot(direction * direction, a.InverseMass + b.InverseMass)
            + Vector3.Dot(leverA, row.TurnA) + Vector3.Dot(leverB, row.TurnB);
        row.Mass = resistance > 0 ? 1 / resistance : 0;
    }

    private void Accelerate(float part)
    {
        for (int i = 1; i < BodyCount; i++)
        {
            ref BodyState state = ref _states[i];
            ref readonly BodyDrive drive = ref _drives[i];
            state.Velocity = (state.Velocity + drive.Acceleration * part) * (1 / (1 + drive.Drag * part));
            state.AngularVelocity = (state.AngularVelocity + drive.AngularAcceleration * part) * (1 / (1 + drive.AngularDrag * part));
            state.Velocity = Limit(state.Velocity, drive.MaximumSpeed);
            state.AngularVelocity = Limit(state.AngularVelocity, drive.MaximumAngularSpeed);
        }
    }

    private static Vector3 Limit(Vector3 velocity, float maximum)
    {
        maximum = MathF.Min(MathF.Abs(maximum), Fastest);
        float square = velocity.LengthSquared();
        if (square <= maximum * maximum)
            return velocity;
        return float.IsFinite(square) ? velocity * (maximum / MathF.Sqrt(square)) : default;
    }

    /// <summary>Begins with the impulses of the part before: at rest they are nearly the right ones.</summary>
    private void Continue(Span<Constraint> constraints)
    {
        foreach (ref Constraint c in constraints)
        {
            ref BodyState a = ref _states[c.A];
            ref BodyState b = ref _states[c.B];
            Vector3 push = c.Tangent1 * c.Slide1.Impulse + c.Tangent2 * c.Slide2.Impulse;
            Vector3 turnA = c.Slide1.TurnA * c.Slide1.Impulse + c.Slide2.TurnA * c.Slide2.Impulse + c.Twist.TurnA * c.Twist.Impulse;
            Vector3 turnB = c.Slide1.TurnB * c.Slide1.Impulse + c.Slide2.TurnB * c.Slide2.Impulse + c.Twist.TurnB * c.Twist.Impulse;
            for (int i = 0; i < c.Count; i++)
            {
                ref readonly Row row = ref c.Spots[i].Row;
                push += c.Normal * row.Impulse;
                turnA += row.TurnA * row.Impulse;
                turnB += row.TurnB * row.Impulse;
            }
            Commit(ref c, ref a, a.Velocity - c.InverseMassA * push, a.AngularVelocity - turnA,
                ref b, b.Velocity + c.InverseMassB * push, b.AngularVelocity + turnB);
        }
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private void SolvePass<TPass>(Span<Constraint> constraints, float partsPerSecond)
        where TPass : struct, IPass
    {
        for (int i = 0; i < constraints.Length; i++)
        {
            // There and back: what one end of a pile has learned reaches the other within two passes.
            int index = TPass.IsRelaxing || i >= _firstGround ? i : _firstGround - 1 - i;
            ref Constraint c = ref constraints[index];
            if (!TPass.IsRelaxing)
                c.Lasting = c.Pressure;
            Solve<TPass>(ref c, partsPerSecond);
            if (c.Change > c.LeastBlow || TPass.IsRelaxing && c.Pressure > LastingMost(c))
                _struck.Add(index);
        }
        if (_struck.Count > 0)
            Settle<TPass>(constraints, partsPerSecond);
    }

    /// <summary>
    /// Solves the contacts that are struck until they hardly change: in each pass a heavy thing loses only as much speed as the
    /// light one below it can take on. What something moved by hand squeezes keeps less of a blow, or it would shoot out of the gap.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private void Settle<TPass>(Span<Constraint> constraints, float partsPerSecond)
        where TPass : struct, IPass
    {
        for (int pass = 1; _struck.Count > 0; pass++)
        {
            int left = 0, most = _patienceForAll > 0 ? PassesForBlow : 0;
            _patienceForAll -= _struck.Count;
            foreach (int index in CollectionsMarshal.AsSpan(_struck))
            {
                ref Constraint c = ref constraints[index];
                ref Island island = ref _islands[c.Island];
                int passes = island.Patience-- <= 0 ? 0 : island.HasMover ? Math.Min(most, PassesForSqueezed) : most;
                for (int i = 0; TPass.IsRelaxing && i < c.Count; i++)
                    c.Spots[i].StepImpulse -= c.Spots[i].Row.Impulse; // it counts once
                // The spring is made for the light one and would hardly stop the heavy one, but a load that lasts comes to rest on it.
                if (!c.IsMover && c.Pressure > 2 * c.Lasting)
                    (c.MassScale, c.ImpulseScale) = (1, 0);
                Solve<TPass>(ref c, partsPerSecond);
                bool isSettled = c.Change <= c.LeastBlow / 4 && (c.IsMover || pass >= Math.Min(passes, LeastPasses));
                if (!isSettled && pass < (c.IsMover ? Math.Min(passes, PassesForMover) : passes))
                    _struck[left++] = index;
                else if (TPass.IsRelaxing && !isSettled && c.IsMover)
                    Weaken(ref c, 0);
                else if (TPass.IsRelaxing && c.Pressure > LastingMost(c))
                    Weaken(ref c, (c.Lasting + (island.HasMover ? c.LeastBlow / 8 : c.LeastBlow)) / c.Pressure);
            }
            CollectionsMarshal.SetCount(_struck, left);
        }
    }

    /// <summary>If the next part began with the impulses of a blow, it would throw things up again.</summary>
    private static float LastingMost(in Constraint c) => c.Lasting + c.LeastBlow;

    /// <summary>Leaves the next part only a share of the impulses to begin with.</summary>
    private static void Weaken(ref Constraint c, float share)
    {
        c.Pressure *= share;
        c.Slide1.Impulse *= share;
        c.Slide2.Impulse *= share;
        c.Twist.Impulse *= share;
        for (int i = 0; i < c.Count; i++)
            c.Spots[i].Row.Impulse *= share;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void Solve<TPass>(ref Constraint c, float partsPerSecond)
        where TPass : struct, IPass
    {
        ref BodyState stateA = ref _states[c.A];
        ref BodyState stateB = ref _states[c.B];
        Vector3 velocityA = stateA.Velocity, angularA = stateA.AngularVelocity;
        Vector3 velocityB = stateB.Velocity, angularB = stateB.AngularVelocity;
        float pressure = 0, changes = 0;

        Vector3 moved = stateB.Moved - stateA.Moved;
        float approach = Vector3.Dot(moved, c.Normal);
        for (int i = 0; i < c.Count; i++)
        {
            ref NormalRow spot = ref c.Spots[i];
            ref Row row = ref spot.Row;
            float separation = spot.Separation + approach
                + Vector3.Dot(stateB.Turned, row.LeverB) - Vector3.Dot(stateA.Turned, row.LeverA);
            float bias = 0, massScale = 1, impulseScale = 0;
            if (separation > 0)
            {
                bias = separation * partsPerSecond; // it may close the gap, no more
            }
            else if (!TPass.IsRelaxing)
            {
                bias = MathF.Max(c.PushRate * MathF.Min(separation + RestingOverlap, 0), -c.MaximumPush);
                massScale = c.MassScale;
                impulseScale = c.ImpulseScale;
            }
            float velocity = Vector3.Dot(velocityB - velocityA, c.Normal)
                + Vector3.Dot(angularB, row.LeverB) - Vector3.Dot(angularA, row.LeverA);
            float impulse = MathF.Max(row.Impulse - row.Mass * massScale * (velocity + bias) - impulseScale * row.Impulse, 0);
            float change = impulse - row.Impulse;
            row.Impulse = impulse;
            if (TPass.IsRelaxing)
                spot.StepImpulse += impulse;
            pressure += impulse;
            changes += MathF.Abs(change);
            velocityA -= c.InverseMassA * c.Normal * change;
            velocityB += c.InverseMassB * c.Normal * change;
            angularA -= row.TurnA * change;
            angularB += row.TurnB * change;
        }

        if (!c.IsLoose || changes <= c.LeastBlow / 4 || Glide(c, velocityB - velocityA, angularA, angularB))
            changes += Hold(ref c, TPass.IsRelaxing ? pressure : c.Lasting, ref velocityA, ref angularA, ref velocityB, ref angularB);
        c.Pressure = pressure;
        c.Change = changes;
        Commit(ref c, ref stateA, velocityA, angularA, ref stateB, velocityB, angularB);
    }

    /// <summary>
    /// Whether two bodies move along each other faster than their surfaces turn. While a blow goes through, a light thing turns to
    /// and fro between what presses it, and friction that held against that would drag a heavy one up the light one. The turning
    /// of the heavier one does not count: a wheel that spins holds to a light board at once, while the ground holds the board.
    /// </summary>
    private static bool Glide(in Constraint c, Vector3 speed, Vector3 angularA, Vector3 angularB)
    {
        float easeA = c.InverseMassA.LengthSquared(), easeB = c.InverseMassB.LengthSquared();
        if (easeA < easeB / 2)
            angularA = default;
        else if (easeB < easeA / 2)
            angularB = default;
        float turning1 = Vector3.Dot(angularB, c.Slide1.LeverB) - Vector3.Dot(angularA, c.Slide1.LeverA);
        float turning2 = Vector3.Dot(angularB, c.Slide2.LeverB) - Vector3.Dot(angularA, c.Slide2.LeverA);
        speed -= c.Normal * Vector3.Dot(speed, c.Normal);
        return speed.LengthSquared() > turning1 * turning1 + turning2 * turning2;
    }

    /// <summary>
    /// Friction takes its share of what presses in this very part, no more. What only pushes overlapping things apart holds
    /// nothing. Gives how much it has changed.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Hold(ref Constraint c, float pressure, ref Vector3 velocityA, ref Vector3 angularA, ref Vector3 velocityB, ref Vector3 angularB)
    {
        float grip = Friction * pressure;

        float twist = -c.Twist.Mass * (Vector3.Dot(angularB, c.Twist.LeverB) - Vector3.Dot(angularA, c.Twist.LeverA));
        twist = Math.Clamp(c.Twist.Impulse + twist, -grip * c.TwistLever, grip * c.TwistLever) - c.Twist.Impulse;
        c.Twist.Impulse += twist;
        angularA -= c.Twist.TurnA * twist;
        angularB += c.Twist.TurnB * twist;

        Vector3 sliding = velocityB - velocityA;
        float slide1 = c.Slide1.Impulse - c.Slide1.Mass * (Vector3.Dot(sliding, c.Tangent1)
            + Vector3.Dot(angularB, c.Slide1.LeverB) - Vector3.Dot(angularA, c.Slide1.LeverA));
        float slide2 = c.Slide2.Impulse - c.Slide2.Mass * (Vector3.Dot(sliding, c.Tangent2)
            + Vector3.Dot(angularB, c.Slide2.LeverB) - Vector3.Dot(angularA, c.Slide2.LeverA));
        float length = slide1 * slide1 + slide2 * slide2;
        if (length > grip * grip)
        {
            float scale = grip / MathF.Sqrt(length);
            slide1 *= scale;
            slide2 *= scale;
        }
        float change1 = slide1 - c.Slide1.Impulse, change2 = slide2 - c.Slide2.Impulse;
        c.Slide1.Impulse = slide1;
        c.Slide2.Impulse = slide2;
        Vector3 push = c.Tangent1 * change1 + c.Tangent2 * change2;
        velocityA -= c.InverseMassA * push;
        velocityB += c.InverseMassB * push;
        angularA -= c.Slide1.TurnA * change1 + c.Slide2.TurnA * change2;
        angularB += c.Slide1.TurnB * change1 + c.Slide2.TurnB * change2;
        return MathF.Abs(change1) + MathF.Abs(change2);
    }

    /// <summary>
    /// Gives both bodies their new velocities. A contact whose numbers overflow does nothing for the rest of the step: even
    /// what cannot be moved would take on what is no number, and hand it to all that stands on it.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Commit(ref Constraint c, ref BodyState a, Vector3 velocityA, Vector3 angularA,
        ref BodyState b, Vector3 velocityB, Vector3 angularB)
    {
        if (!float.IsFinite(Vector3.Sum(velocityA * velocityA + angularA * angularA + velocityB * velocityB + angularB * angularB)))
        {
            Drop(ref c);
            return;
        }
        a.Velocity = velocityA;
        a.AngularVelocity = angularA;
        b.Velocity = velocityB;
        b.AngularVelocity = angularB;
    }

    private static void Drop(ref Constraint c) => c = new Constraint { A = c.A, B = c.B, Count = c.Count };
}
