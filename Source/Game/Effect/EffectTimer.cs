using Engine;

namespace Game;

/// <summary>Starts the particles on and below its object anew at even times, until it is disabled for the first time.</summary>
public sealed class EffectTimer : SceneComponent
{
    /// <summary>Seconds of game time, read at the start. 0 or less: no repetition.</summary>
    public float interval = 5;
    public bool playOnStart;

    private readonly List<ParticleSystem> particleSystems = [];
    private double _period;
    private double _nextRestart = double.PositiveInfinity;

    public void PlayEffects()
    {
        foreach (ParticleSystem system in particleSystems)
        {
            if (system == null)
                continue;
            system.Stop(withChildren: true, ParticleStopBehaviour.StopAndClear);
            system.Play();
        }
    }

    protected override void Start()
    {
        GameObject.GetComponentsInChildren(particleSystems);
        if (playOnStart)
            PlayEffects();
        _period = interval;
        if (_period > 0)
            _nextRestart = Time.Now + _period;
    }

    protected override void Update()
    {
        if (Time.Now < _nextRestart)
            return;

        // A late frame does not shift the beat, and beats that it has missed are not made up for.
        _nextRestart = Time.Now + _period - (Time.Now - _nextRestart) % _period;
        PlayEffects();
    }

    protected override void OnDisable() => _nextRestart = double.PositiveInfinity;
}
