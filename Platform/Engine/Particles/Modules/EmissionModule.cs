namespace Engine;

/// <summary>Particles that are born at once, at a time within each round of their system.</summary>
public record struct ParticleBurst()
{
    public float Time;
    public ParticleCurve Count = 0;

    /// <summary>How often in a round; 0 for as often as fits.</summary>
    public int CycleCount = 1;
    public float RepeatInterval = 0.01f;

    /// <summary>For each cycle by itself.</summary>
    public float Probability = 1;
}

/// <summary>When particles are born.</summary>
[Serializable]
public sealed class EmissionModule
{
    public const int MostBursts = 256;

    public bool Enabled = true;

    /// <summary>Particles a second.</summary>
    public ParticleCurve RateOverTime = 10;

    /// <summary>Particles for each metre that the object moves in the world.</summary>
    public ParticleCurve RateOverDistance = 0;

    [Serialized] private ParticleBurst[] _bursts = [];

    /// <summary>The module's own array.</summary>
    public ParticleBurst[] Bursts
    {
        get => _bursts;
        set
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThan(value.Length, MostBursts);
            _bursts = value;
        }
    }

    /// <summary>Bursts that are added emit nothing.</summary>
    public int BurstCount
    {
        get => _bursts.Length;
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            ArgumentOutOfRangeException.ThrowIfGreaterThan(value, MostBursts);
            int kept = Math.Min(value, _bursts.Length);
            Array.Resize(ref _bursts, value);
            _bursts.AsSpan(kept).Fill(new ParticleBurst());
        }
    }

    public ParticleBurst GetBurst(int index) => _bursts[Checked(index)];

    public void SetBurst(int index, ParticleBurst burst) => _bursts[Checked(index)] = burst;

    private int Checked(int index) =>
        (uint)index < (uint)_bursts.Length ? index : throw new ArgumentOutOfRangeException(nameof(index), index, $"The system has {_bursts.Length} bursts.");
}
