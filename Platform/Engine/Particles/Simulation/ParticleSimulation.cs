using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine.Particles;

/// <summary>
/// The living particles of a system, oldest first, and their flight. Each is born at its own moment within a frame and flies
/// on an exact parabola, so the frame rate does not show in what they do.
/// </summary>
internal sealed class ParticleSimulation
{
    /// <summary>Longer times are taken in several steps, for the sake of curves, limits and collisions.</summary>
    private const float LongestStep = 0.1f;
    private const int MostSteps = 64;
    private const float LongestAdvance = 60;

    /// <summary>Where the steps are too few, so many last ones are still short: what is born in them is what will be seen.</summary>
    private const int ShortSteps = MostSteps / 2;

    private readonly ParticleSystem _system;
    private readonly ParticleCollisions _collisions;
    private Particle[] _particles = [];
    private int _count;
    private bool _isFresh;
    private bool _wasStopped;

    // Of the step under way: the pull on a particle of chance 0 and what one of chance 1 has more.
    private Vector3 _gravity;
    private Vector3 _gravityByChance;

    // Of all particles.
    private Vector3 _min;
    private Vector3 _max;
    private float _largestRadius;
    private float _largestSpeedSquared;

    internal ParticleSimulation(ParticleSystem system)
    {
        _system = system;
        _collisions = new ParticleCollisions(Space);
        Emitter = new ParticleEmitter(system, this);
    }

    internal ParticleEmitter Emitter { get; }

    internal ParticleSpace Space { get; } = new();

    internal ReadOnlySpan<Particle> Particles => _particles.AsSpan(0, _count);

    internal double TotalTime { get; private set; }

    /// <summary>How many more may be born in the step under way.</summary>
    internal int Room { get; private set; }

    /// <summary>Around the middles of the particles, in the simulation space. Means nothing without any.</summary>
    internal Bounds Bounds => Bounds.FromMinMax(_min, _max);

    internal float LargestRadius => _largestRadius;

    internal float LargestSpeed => MathF.Sqrt(_largestSpeedSquared);

    private bool HasRingBuffer =>
        _system.Main.RingBufferMode is ParticleRingBufferMode.PauseUntilReplaced or ParticleRingBufferMode.LoopUntilReplaced && !_wasStopped;

    internal void Start(uint seed)
    {
        (TotalTime, _isFresh, _wasStopped) = (0, true, false);
        Space.ForgetLastPlace();
        Emitter.Start(seed);
    }

    /// <summary>No more are born, and those of a ring buffer die like any other.</summary>
    internal void Stop()
    {
        _wasStopped = true;
        Emitter.IsOn = false;
    }

    internal void Clear() => _count = 0;

    /// <summary>Takes over where the objects stand now. Particles whose space is exchanged keep their places in the world.</summary>
    internal void Follow()
    {
        Matrix4x4 before = Space.ToWorld;
        if (!Space.Follow(_system.Transform, _system.Main) || _count == 0)
            return;
        Matrix4x4 change = before * Space.FromWorld;
        ForgetExtent();
        foreach (ref Particle particle in _particles.AsSpan(0, _count))
        {
            particle.Position = Vector3.Transform(particle.Position, change);
            particle.Velocity = Vector3.TransformNormal(particle.Velocity, change);
            Measure(particle);
        }
    }

    internal void Advance(float seconds)
    {
        _collisions.Prepare(_system.Collision);
        Emitter.Prepare();

        // Only now, so that what is set right after the start still counts.
        if (_isFresh && _system.Main is { Prewarm: true, Loop: true })
        {
            // It runs up to its start. A jump back there could repeat a burst that rounding has let in already.
            float warming = MathF.Min(Emitter.Duration, LongestAdvance);
            Emitter.JumpTo(Emitter.Time + Emitter.Duration - warming);
            Run(warming);
        }
        else if (_isFresh)
        {
            Emitter.BeginDelay();
        }
        _isFresh = false;
        TotalTime += Run(seconds);
    }

    /// <summary>Takes in a particle that was born some seconds ago.</summary>
    internal void Add(Particle particle, float seconds)
    {
        Room--;
        if (!Fly(ref particle, seconds))
            return;
        if (_count == _particles.Length)
            Array.Resize(ref _particles, Math.Max(16, _count * 2));
        _particles[_count++] = particle;
        Measure(particle);
    }

    private float Run(float seconds)
    {
        seconds = MathF.Min(seconds, LongestAdvance);
        int limit = Math.Clamp(_system.Main.MaxParticles, 0, ParticleSystem.MostParticles);
        float left = seconds;
        for (int steps = Math.Min((int)MathF.Ceiling(seconds / LongestStep), MostSteps); steps > 0; steps--)
        {
            float step = steps > ShortSteps ? (left - ShortSteps * LongestStep) / (steps - ShortSteps) : left / steps;
            left -= step;
            FindGravity();
            Move(step);
            Room = HasRingBuffer ? limit : limit - _count;
            Emitter.Emit(step, secondsAfter: left, wholeSeconds: seconds);
            if (!HasRingBuffer || _count <= limit)
                continue;
            _particles.AsSpan(_count - limit, limit).CopyTo(_particles);
            _count = limit;
        }
        return seconds;
    }

    private void FindGravity()
    {
        Vector3 gravity = Vector3.TransformNormal(Physics.Gravity, Space.FromWorld);
        _gravity = gravity * _system.Main.GravityModifier.Evaluate(Emitter.Progress, 0);
        _gravityByChance = gravity * _system.Main.GravityModifier.Evaluate(Emitter.Progress, 1) - _gravity;
    }

    private void Move(float seconds)
    {
        ForgetExtent();
        Span<Particle> particles = _particles.AsSpan(0, _count);
        int kept = 0;
        for (int i = 0; i < particles.Length; i++)
        {
            ref Particle particle = ref particles[i];
            if (!Fly(ref particle, seconds))
                continue;
            Measure(particle);
            if (kept != i)
                particles[kept] = particle;
            kept++;
        }
        _count = kept;
    }

    /// <returns>Whether it lives on.</returns>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private bool Fly(ref Particle particle, float seconds)
    {
        particle.Age += particle.AgePerSecond * seconds;
        if (HasRingBuffer)
            particle.Age = HoldAge(particle.Age);
        else if (particle.Age >= 1)
            return false;

        Vector3 gravity = _gravity + _gravityByChance * particle.Chance;
        if (_collisions.AreOn)
            return _collisions.Fly(ref particle, gravity, seconds) && Numbers.IsFinite(particle.Position);
        particle.Position += (particle.Velocity + gravity * (seconds / 2)) * seconds;
        particle.Velocity += gravity * seconds;
        return Numbers.IsFinite(particle.Position);
    }

    private float HoldAge(float age)
    {
        MainModule main = _system.Main;
        if (main.RingBufferMode == ParticleRingBufferMode.PauseUntilReplaced)
            return MathF.Min(age, 1);
        float from = Numbers.Within(main.RingBufferLoopRange.X, 0, 1), to = Numbers.Within(main.RingBufferLoopRange.Y, from, 1);
        return age < to ? age : to > from ? from + (age - from) % (to - from) : to;
    }

    private void ForgetExtent() => (_min, _max, _largestRadius, _largestSpeedSquared) = (new Vector3(float.MaxValue), new Vector3(float.MinValue), 0, 0);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void Measure(in Particle particle)
    {
        _min = Vector3.MinNative(_min, particle.Position);
        _max = Vector3.MaxNative(_max, particle.Position);
        _largestRadius = float.MaxNative(_largestRadius, particle.Radius);
        _largestSpeedSquared = float.MaxNative(_largestSpeedSquared, particle.Velocity.LengthSquared());
    }
}
