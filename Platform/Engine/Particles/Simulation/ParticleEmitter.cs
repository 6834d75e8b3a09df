using System.Numerics;

namespace Engine.Particles;

/// <summary>The clock of a system, the moments of its births and what each particle begins with.</summary>
internal sealed class ParticleEmitter(ParticleSystem system, ParticleSimulation simulation)
{
    /// <summary>Of rounds and between the cycles of a burst, so that a frame holds a bounded number of them.</summary>
    private const float ShortestTime = 0.01f;
    private const float LongestRound = 1e6f;
    private const float ShortestLife = 1e-6f;

    private readonly ShapeSampler _shape = new(system, simulation.Space);
    private ParticleRandom _random;
    private float _delay;

    /// <summary>The part of a particle that the rates have earned so far.</summary>
    private double _earned;

    // Of the stretch of time under way: from its beginning to the end of the step, from there to the end of the frame, and
    // the whole frame.
    private float _secondsLeft;
    private float _secondsAfter;
    private float _wholeSeconds;

    internal bool IsOn { get; set; }

    /// <summary>Seconds within the round.</summary>
    internal double Time { get; private set; }

    internal float Duration => Numbers.Within(system.Main.Duration, ShortestTime, LongestRound);

    /// <summary>From 0 to 1 in each round.</summary>
    internal float Progress => (float)Time / Duration;

    internal void Start(uint seed)
    {
        (IsOn, _earned, _delay) = (true, 0, 0);
        _shape.Restart();
        Seed(seed);
    }

    internal void Seed(uint seed) => _random = new ParticleRandom(seed);

    /// <summary>A system that begins within its round has its delay behind it.</summary>
    internal void BeginDelay() => _delay = Time > 0 ? 0 : float.MaxNumber(system.Main.StartDelay.Draw(0, ref _random), 0);

    internal void JumpTo(double time)
    {
        Time = !double.IsFinite(time) || time < 0 ? 0 : system.Main.Loop ? time % Duration : Math.Min(time, Duration);
        _delay = 0;
    }

    /// <summary>About how far from the object, in the world, particles can get.</summary>
    /// <param name="stretch">The seconds of its way by which each is drawn out.</param>
    internal float Reach(float stretch)
    {
        MainModule main = system.Main;
        float scale = simulation.Space.SizeScale, life = main.StartLifetime.Largest, speed = main.StartSpeed.Largest * scale;
        float gain = main.GravityModifier.Largest * Physics.Gravity.Length() * life;
        float size = MathF.Max(main.StartSizeX.Largest, main.StartSize3D ? main.StartSizeY.Largest : 0) * system.OverLifetime.LargestSize;
        return _shape.Reach + (speed + gain / 2) * life + (speed + gain) * MathF.Abs(stretch) + size * scale;
    }

    /// <summary>Once a frame, before the steps.</summary>
    internal void Prepare() => _shape.MarkStale();

    internal void Emit(float seconds, float secondsAfter, float wholeSeconds)
    {
        (_secondsAfter, _wholeSeconds) = (secondsAfter, wholeSeconds);
        double left = seconds - MathF.Min(_delay, seconds);
        _delay = MathF.Max(_delay - seconds, 0);
        while (left > 0 && IsOn)
        {
            double stretch = Math.Clamp(Duration - Time, 0, left);
            _secondsLeft = (float)left;
            _shape.Sweep((float)stretch, Progress);
            if (system.Emission.Enabled)
            {
                EmitByRates(stretch);
                foreach (ref readonly ParticleBurst burst in system.Emission.Bursts.AsSpan())
                    EmitBurst(burst, stretch);
            }
            Time += stretch;
            left -= stretch;
            if (Time < Duration)
                continue;
            IsOn = system.Main.Loop;
            Time = IsOn ? 0 : Duration;
        }
    }

    private void EmitByRates(double stretch)
    {
        EmissionModule emission = system.Emission;
        float middle = (float)(Time + stretch / 2) / Duration;
        double perSecond = double.MaxNumber(emission.RateOverTime.Draw(middle, ref _random), 0)
            + double.MaxNumber(emission.RateOverDistance.Draw(middle, ref _random) * simulation.Space.Distance / _wholeSeconds, 0);
        double due = double.MinNumber(perSecond * stretch, ParticleSystem.MostParticles), before = _earned;
        int count = (int)(before + due);
        _earned = before + due - count;
        for (int i = 1; i <= count && simulation.Room > 0; i++)
            Bear((float)((i - before) / due * stretch));
    }

    private void EmitBurst(in ParticleBurst burst, double stretch)
    {
        double first = Numbers.Within(burst.Time, 0, LongestRound), interval = Numbers.Within(burst.RepeatInterval, ShortestTime, LongestRound);

        // The cycles before a moment are counted in one way for both ends, so none falls between two stretches or into both.
        int CyclesBefore(double time) => (int)Math.Max(Math.Ceiling((time - first) / interval), 0);
        int end = Math.Min(CyclesBefore(Time + stretch), burst.CycleCount > 0 ? burst.CycleCount : int.MaxValue);
        for (int cycle = CyclesBefore(Time); cycle < end && simulation.Room > 0; cycle++)
        {
            if (!(_random.Next() < burst.Probability))
                continue;
            double time = first + cycle * interval;
            int count = (int)MathF.Round(Numbers.Within(burst.Count.Draw((float)time / Duration, ref _random), 0, ParticleSystem.MostParticles));
            for (int i = 0; i < count && simulation.Room > 0; i++)
                Bear((float)(time - Time), i, count);
        }
    }

    /// <param name="moment">Seconds into the stretch.</param>
    private void Bear(float moment, int indexInBurst = 0, int burstSize = 0)
    {
        MainModule main = system.Main;
        float progress = ((float)Time + moment) / Duration, age = MathF.Max(_secondsLeft - moment, 0);
        Birthplace place = _shape.Sample(ref _random, moment, indexInBurst, burstSize, back: (age + _secondsAfter) / _wholeSeconds);
        var particle = new Particle
        {
            Position = place.Position,
            Velocity = place.Direction * main.StartSpeed.Draw(progress, ref _random),
            AgePerSecond = 1 / float.MaxNumber(main.StartLifetime.Draw(progress, ref _random), ShortestLife),
            Color = main.StartColor.Evaluate(progress, _random.Next()).ToVector4() * place.Tint,
            Chance = _random.Next(),
            IsAligned = system.Shape is { Enabled: true, AlignToDirection: true },
        };

        Vector3 half = DrawSize(progress) / 2;
        Quaternion turn = DrawRotation(progress);
        if (particle.IsAligned)
            turn = Rotation.LookAlong(-place.Direction, Vector3.UnitY) * turn; // its front looks where it heads
        particle.Right = Vector3.Transform(new Vector3(half.X, 0, 0), turn);
        particle.Up = Vector3.Transform(new Vector3(0, half.Y, 0), turn);
        particle.Radius = Numbers.Largest(half);
        simulation.Add(particle, age);
    }

    private Vector3 DrawSize(float progress)
    {
        MainModule main = system.Main;
        float x = main.StartSizeX.Draw(progress, ref _random);
        Vector3 size = main.StartSize3D
            ? new Vector3(x, main.StartSizeY.Draw(progress, ref _random), main.StartSizeZ.Draw(progress, ref _random))
            : new Vector3(x);
        return Numbers.IsFinite(size) ? size : Vector3.Zero;
    }

    private Quaternion DrawRotation(float progress)
    {
        MainModule main = system.Main;
        var degrees = new Vector3(0, 0, -main.StartRotationZ.Draw(progress, ref _random));
        if (main.StartRotation3D)
            (degrees.X, degrees.Y) = (main.StartRotationX.Draw(progress, ref _random), main.StartRotationY.Draw(progress, ref _random));
        if (degrees == Vector3.Zero || !Numbers.IsFinite(degrees))
            return Quaternion.Identity;
        return Rotation.FromEuler(_random.Next() < main.FlipRotation ? -degrees : degrees);
    }
}
