using Engine;

namespace Drovan;

/// <summary>What becomes of one particle system at one level of detail.</summary>
[Serializable]
public sealed class EffectLODItemData(bool enable)
{
    /// <summary>Its object is active.</summary>
    public bool Enable = enable;

    /// <summary>Scales rate, bursts and particle limit, unless the rate is a curve.</summary>
    public float RateOverTimeMultiplier = 1;

    // What the system had when its group began.
    public ParticleCurve DefaultRateOverTime = -1;
    public ParticleCurve[]? DefaultBurstCounts;
    public int DefaultMaxParticle;

    /// <summary>The one that is scaled; with none the item only switches.</summary>
    public ParticleSystem? ParticleSystem;

    public EffectLODItemData() : this(enable: true)
    {
    }

    public EffectLODItemData DeepCopy()
    {
        var copy = (EffectLODItemData)MemberwiseClone();
        copy.DefaultBurstCounts = DefaultBurstCounts?.ToArray();
        return copy;
    }

    internal void RecordDefaults(ParticleSystem system)
    {
        ParticleBurst[] bursts = system.Emission.Bursts;
        DefaultRateOverTime = system.Emission.RateOverTime;
        DefaultBurstCounts = ParticleBurstArrayPool.Instance.Allocation(bursts.Length);
        for (int i = 0; i < bursts.Length; i++)
            DefaultBurstCounts![i] = bursts[i].Count;
        DefaultMaxParticle = system.Main.MaxParticles;
    }

    /// <summary>Nothing that emitted is scaled down to nothing. Bursts that were added since the start stay as they are.</summary>
    internal void ScaleEmission(ref ParticleBurst[] bursts)
    {
        if (ParticleSystem == null)
            return;
        EmissionModule emission = ParticleSystem.Emission;
        float scale = RateOverTimeMultiplier;
        bool isWhole = MathF.Abs(1 - scale) < 0.000001f * MathF.Max(1, MathF.Abs(scale));
        bool scales = !isWhole && emission.RateOverTime.Mode == ParticleCurveMode.Constant;

        emission.RateOverTime = scales ? DefaultRateOverTime.ConstantMax * scale : DefaultRateOverTime;
        ParticleSystem.Main.MaxParticles = scales ? (int)AtLeastOne(DefaultMaxParticle, scale) : DefaultMaxParticle;
        ReadOnlySpan<ParticleCurve> counts = DefaultBurstCounts;
        if (bursts.Length < emission.BurstCount)
            bursts = new ParticleBurst[emission.BurstCount];
        emission.Bursts.CopyTo(bursts, 0);
        for (int i = 0; i < Math.Min(counts.Length, emission.BurstCount); i++)
        {
            ref ParticleCurve count = ref bursts[i].Count;
            if (!scales)
                count = counts[i];
            else if (count.Mode == ParticleCurveMode.Constant)
                count = AtLeastOne(counts[i].ConstantMax, scale);
            emission.SetBurst(i, bursts[i]);
        }
    }

    private static float AtLeastOne(float whole, float scale) => whole == 0 ? 0 : MathF.Max(1, whole * scale);
}

/// <summary>One level of detail of an effect. Code works with the dictionaries; content and copies with the lists.</summary>
[Serializable]
public sealed class EffectLODData : IStoredForm
{
    public readonly Dictionary<ParticleSystem, EffectLODItemData> EffectLODItemDataDict = new(8);

    /// <summary>Whether the objects of the effect's other renderers are active.</summary>
    public readonly Dictionary<Renderer, bool> NoParticleRendererDataDict = new(2);

    /// <summary>Where the level ends, as a share of the group's distance.</summary>
    public float distancePercent = 1;

    /// <summary>Worked out by the group.</summary>
    public float LODDistance;

    public List<ParticleSystem?> childrenList = [];
    public List<EffectLODItemData> childrenDataList = [];
    public List<Renderer?> noParticleRenderers = [];
    public List<bool> noParticleRendererDatas = [];

    public bool CheckEmpty() => childrenList.Count == 0 || childrenDataList.Count == 0;

    public EffectLODData DeepCopy()
    {
        var copy = new EffectLODData { distancePercent = distancePercent };
        foreach ((ParticleSystem system, EffectLODItemData item) in EffectLODItemDataDict)
            copy.EffectLODItemDataDict.Add(system, item.DeepCopy());
        foreach ((Renderer renderer, bool on) in NoParticleRendererDataDict)
            copy.NoParticleRendererDataDict.Add(renderer, on);
        return copy;
    }

    public void BeforeStoring()
    {
        (childrenList, childrenDataList) = ([.. EffectLODItemDataDict.Keys], [.. EffectLODItemDataDict.Values]);
        (noParticleRenderers, noParticleRendererDatas) = ([.. NoParticleRendererDataDict.Keys], [.. NoParticleRendererDataDict.Values]);
    }

    public void AfterLoading()
    {
        Fill(EffectLODItemDataDict, childrenList, childrenDataList);
        Fill(NoParticleRendererDataDict, noParticleRenderers, noParticleRendererDatas);
    }

    private static void Fill<TPart, TValue>(Dictionary<TPart, TValue> table, List<TPart?> parts, List<TValue> values) where TPart : Component
    {
        for (int i = 0; i < Math.Min(parts.Count, values.Count); i++)
        {
            if (parts[i] != null)
                table[parts[i]!] = values[i];
        }
    }
}
