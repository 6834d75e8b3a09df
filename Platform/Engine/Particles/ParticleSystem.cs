using Engine.Particles;

namespace Engine;

/// <summary>
/// Makes and moves particles, which the <see cref="ParticleSystemRenderer"/> beside it draws. It plays only while its
/// object is active, and loses its particles with that.
/// </summary>
[SingleComponent]
[RequireComponent(typeof(ParticleSystemRenderer))]
public sealed class ParticleSystem : Component, IEffect
{
    public const int MostParticles = 100_000;

    /// <summary>Gives the seeds that systems choose by themselves: the same in every run of the program.</summary>
    private static ParticleRandom s_seeds = new(1);

    [Serialized] private uint _randomSeed;
    private State _state;
    private bool _awaitsStopAction;
    private float _missedSeconds;
    private ParticleSystemRenderer? _renderer;

    public ParticleSystem() => Simulation = new ParticleSimulation(this);

    private enum State { Stopped, Playing, Paused }

    [field: Serialized]
    public MainModule Main { get; set => field = value ?? new(); } = new();

    [field: Serialized]
    public EmissionModule Emission { get; set => field = value ?? new(); } = new();

    [field: Serialized]
    public ShapeModule Shape { get; set => field = value ?? new(); } = new();

    [field: Serialized]
    public CollisionModule Collision { get; set => field = value ?? new(); } = new();

    [field: Serialized]
    public LifetimeModule OverLifetime { get; set => field = value ?? new(); } = new();

    /// <summary>Also after its last birth, until its last particle has died.</summary>
    public bool IsPlaying => _state == State.Playing;

    public bool IsEmitting => IsPlaying && Simulation.Emitter.IsOn;

    public bool IsPaused => _state == State.Paused;

    public bool IsStopped => _state == State.Stopped;

    public int ParticleCount => Simulation.Particles.Length;

    /// <summary>
    /// Seconds within the round. Setting it moves the emission there and leaves the particles; a stopped system begins there
    /// when it is played.
    /// </summary>
    public float Time
    {
        get => (float)Simulation.Emitter.Time;
        set => Simulation.Emitter.JumpTo(value);
    }

    /// <summary>Seconds since it was started, over all rounds.</summary>
    public float TotalTime => (float)Simulation.TotalTime;

    /// <summary>The same seed gives the same particles each time it is played. Setting it ends the automatic choice.</summary>
    public uint RandomSeed
    {
        get => _randomSeed;
        set
        {
            (_randomSeed, UseAutoRandomSeed) = (value, false);
            Simulation.Emitter.Seed(value);
        }
    }

    /// <summary>Each start takes another seed.</summary>
    [field: Serialized]
    public bool UseAutoRandomSeed { get; set; } = true;

    /// <summary>The particles follow from time and seed alone, whatever happens in the scene.</summary>
    public bool ProceduralSimulationSupported =>
        Main.SimulationSpace == ParticleSimulationSpace.Local && !Collision.Enabled && Emission.RateOverDistance.Largest == 0;

    public bool Has3DParticleRotations => Main.StartRotation3D || Shape is { Enabled: true, AlignToDirection: true };

    public bool HasNonUniformParticleSizes => Main.StartSize3D;

    int IEffect.Slot { get; set; } = -1;

    internal ParticleSimulation Simulation { get; }

    /// <summary>It goes on only while it is seen.</summary>
    internal bool WaitsForView => IsPlaying && Main.CullingMode is ParticleCullingMode.Pause or ParticleCullingMode.PauseAndCatchUp;

    /// <summary>Goes on after a pause. Otherwise the emission begins, unless it is under way; living particles stay.</summary>
    public void Play(bool withChildren = true) => Visit(withChildren, static system => system.PlayAlone());

    public void Pause(bool withChildren = true) => Visit(withChildren, static system =>
    {
        if (system.IsPlaying)
            system._state = State.Paused;
    });

    public void Stop(bool withChildren = true, ParticleStopBehaviour behaviour = ParticleStopBehaviour.StopEmitting)
    {
        if (behaviour == ParticleStopBehaviour.StopAndClear)
            Clear(withChildren);
        Visit(withChildren, static system => system.StopAlone());
    }

    /// <summary>Removes the particles; the emission goes on.</summary>
    public void Clear(bool withChildren = true) => Visit(withChildren, static system => system.Simulation.Clear());

    /// <summary>It has particles, or more are to come.</summary>
    public bool IsAlive(bool withChildren = true) => withChildren ? IsAnyAlive(Transform) : ParticleCount > 0 || Simulation.Emitter.IsOn;

    void IEffect.Advance()
    {
        if (!IsStopped)
            Simulation.Follow();
        if (IsPlaying)
            Simulate();
        if (!_awaitsStopAction || Main.StopAction != ParticleStopAction.None && IsAlive())
            return;
        _awaitsStopAction = false;
        if (Main.StopAction == ParticleStopAction.Disable)
            GameObject.SetActive(false);
        else if (Main.StopAction == ParticleStopAction.Destroy)
            Destroy(GameObject);
    }

    protected override void OnEnable()
    {
        Effects.Add(this);
        if (Main.PlayOnAwake)
            PlayAlone();
    }

    protected override void OnDisable()
    {
        Effects.Remove(this);
        Simulation.Clear();
        StopAlone();
        _awaitsStopAction = false;
    }

    private static bool IsAnyAlive(Transform root)
    {
        if (root.GameObject.TryGetComponent(out ParticleSystem? system) && system.IsAlive(withChildren: false))
            return true;
        foreach (Transform child in root)
        {
            if (IsAnyAlive(child))
                return true;
        }
        return false;
    }

    private static void VisitBelow(Transform parent, Action<ParticleSystem> visit)
    {
        foreach (Transform child in parent)
        {
            if (child.GameObject.TryGetComponent(out ParticleSystem? system))
                visit(system);
            VisitBelow(child, visit);
        }
    }

    private void Visit(bool withChildren, Action<ParticleSystem> visit)
    {
        ThrowIfDestroyed();
        visit(this);
        if (withChildren)
            VisitBelow(Transform, visit);
    }

    private void PlayAlone()
    {
        if (!HasEnabled || IsEmitting)
            return;
        if (!IsPaused)
        {
            if (UseAutoRandomSeed)
                _randomSeed = s_seeds.NextBits();
            if (IsPlaying)
                Time = 0;
            Simulation.Start(_randomSeed);
        }
        (_state, _awaitsStopAction, _missedSeconds) = (State.Playing, false, 0);
    }

    private void StopAlone()
    {
        if (IsStopped)
            return;
        Simulation.Stop();
        _state = State.Playing; // a paused one lets its particles end, too
        EndIfDead();
    }

    private void Simulate()
    {
        float passed = Main.UseUnscaledTime ? MathF.Min(Engine.Time.UnscaledDeltaTime, Engine.Time.MaximumDeltaTime) : Engine.Time.DeltaTime;
        float seconds = float.MaxNumber(passed * Main.SimulationSpeed, 0);
        if (WaitsForView && IsUnseen())
        {
            if (Main.CullingMode == ParticleCullingMode.PauseAndCatchUp)
                _missedSeconds += seconds;
            return;
        }
        Simulation.Advance(seconds + _missedSeconds);
        _missedSeconds = 0;
        EndIfDead();
    }

    private bool IsUnseen()
    {
        if (_renderer == null)
            _renderer = GetComponent<ParticleSystemRenderer>();
        return _renderer != null && !_renderer.IsVisible;
    }

    /// <summary>The stop action waits for the frame's turn: whoever stops a system to play it anew does not mean it.</summary>
    private void EndIfDead()
    {
        if (IsAlive(withChildren: false))
            return;
        (_state, _awaitsStopAction) = (State.Stopped, true);
        Time = 0;
    }
}
