using Engine;

namespace Drovan;

/// <summary>Brings a level of detail to bear on the effect's parts. Parts that were destroyed are skipped.</summary>
public sealed partial class ParticleLODGroup
{
    /// <summary>Holds a system's bursts while they are scaled. It grows for a system that has more.</summary>
    private static ParticleBurst[] s_BurstsCache = new ParticleBurst[10];

    /// <summary>The particle system or renderer of every object that an entry names.</summary>
    private Dictionary<Transform, Component>? particleDict;

    /// <summary>What was switched off in place of the group's own object.</summary>
    private readonly List<Component> _silencedParts = [];

    /// <summary>Works out the distances; the first time it also records what the systems emit, and drops empty entries.</summary>
    /// <param name="replay">For the authoring tool; the game does nothing with it, here and below.</param>
    public void InitLODData(bool replay = false)
    {
        foreach (EffectLODData? entry in LODDataList)
            entry?.LODDistance = maxDistance * entry.distancePercent;
        if (!_isInited)
        {
            particleDict = ParticleDictionaryPool.Instance.Allocation(
                LODDataList.Sum(static entry => entry is null ? 0 : entry.EffectLODItemDataDict.Count + entry.NoParticleRendererDataDict.Count));
            for (int i = 0; i < LODDataList.Count; i++)
            {
                if (LODDataList[i] is not { } entry || !CollectParts(entry, particleDict))
                    LODDataList.RemoveAt(i--);
            }
        }
        ApplyLODLevel(_curLODLevel, replay);
        _isInited = true;
    }

    public void ApplyLODLevel(int newLodLevel, bool replay = false, bool preview = false)
    {
        _curLODLevel = newLodLevel;
        if (!_renderVisible)
            return;
        ShowAll(newLodLevel > CULLED_LEVEL);
        if (newLodLevel <= CULLED_LEVEL)
            return;
        if (newLodLevel >= LODDataList.Count)
            Log.Warning($"Fail to apply effect lod level.{newLodLevel} >= {LODDataList.Count} {Name}", this);
        else if (LODDataList[newLodLevel] is { } entry)
            Apply(entry);
        else
            Log.Warning("Fail to apply effect lod level.", this);
    }

    /// <summary>A hidden group keeps its level and is not looked at.</summary>
    public void SetRenderVisible(bool vis)
    {
        _renderVisible = vis;
        if (vis)
            ApplyLODLevel(_curLODLevel);
        else
            ShowAll(false);
    }

    public void ApplyParticleLevel(ParticleLevel level, bool replay = false)
    {
        particleLevel = level;
        ApplyLODLevel(_curLODLevel, replay);
    }

    public void PreviewLOD(int level, GameObject? origin, bool replay = false)
    {
        _curLODLevel = level;
        InitLODData(replay);
    }

    protected override void OnDestroy()
    {
        if (particleDict is null)
            return;
        ParticleDictionaryPool.Instance.Deallocation(particleDict);
        particleDict = null;
        foreach (EffectLODData? entry in LODDataList)
        {
            if (entry is null)
                continue;
            foreach (EffectLODItemData item in entry.EffectLODItemDataDict.Values)
            {
                ParticleBurstArrayPool.Instance.Deallocation(item.DefaultBurstCounts);
                item.DefaultBurstCounts = null; // it is another effect's now
            }
        }
    }

    /// <summary>False when the entry has none.</summary>
    private bool CollectParts(EffectLODData entry, Dictionary<Transform, Component> parts)
    {
        bool hasContent = false;
        foreach ((ParticleSystem system, EffectLODItemData item) in entry.EffectLODItemDataDict)
        {
            if (system == null)
                continue;
            if (!DontForceCullingModePause)
                system.Main.CullingMode = ParticleCullingMode.Pause;
            item.RecordDefaults(system);
            parts.TryAdd(system.Transform, system);
            hasContent = true;
        }
        foreach (Renderer renderer in entry.NoParticleRendererDataDict.Keys)
        {
            if (renderer == null)
                continue;
            parts.TryAdd(renderer.Transform, renderer);
            hasContent = true;
        }
        return hasContent;
    }

    private void Apply(EffectLODData entry)
    {
        foreach ((ParticleSystem system, EffectLODItemData item) in entry.EffectLODItemDataDict)
        {
            Show(system, item.Enable);
            if (system != null && item.Enable)
                item.ScaleEmission(ref s_BurstsCache);
        }
        foreach ((Renderer renderer, bool on) in entry.NoParticleRendererDataDict)
            Show(renderer, on);
    }

    private void ShowAll(bool shown)
    {
        if (particleDict is null)
            return;
        foreach (Component part in particleDict.Values)
            Show(part, shown);
    }

    private void Show(Component part, bool shown)
    {
        if (part == null)
            return;
        if (part.GameObject != GameObject)
            part.GameObject.SetActive(shown);
        else if (shown)
            RestoreOwnParts();
        else
            SilenceOwnParts();
    }

    /// <summary>With its own object inactive the group would never be looked at again. Like an object's, its parts go together.</summary>
    private void SilenceOwnParts()
    {
        foreach (EffectLODData? entry in LODDataList)
        {
            if (entry is null)
                continue;
            foreach (ParticleSystem system in entry.EffectLODItemDataDict.Keys)
                SilenceIfOwn(system);
            foreach (Renderer renderer in entry.NoParticleRendererDataDict.Keys)
                SilenceIfOwn(renderer);
        }
    }

    private void SilenceIfOwn(Component part)
    {
        if (part == null || part.GameObject != GameObject)
            return;
        switch (part)
        {
            case ParticleSystem { Emission.Enabled: true } system:
                system.Emission.Enabled = false;
                system.Clear(withChildren: false);
                _silencedParts.Add(part);
                break;
            case Renderer { ForceRenderingOff: false } renderer:
                renderer.ForceRenderingOff = true;
                _silencedParts.Add(part);
                break;
        }
    }

    private void RestoreOwnParts()
    {
        foreach (Component part in _silencedParts)
        {
            if (part == null)
                continue;
            if (part is ParticleSystem system)
                system.Emission.Enabled = true;
            else if (part is Renderer renderer)
                renderer.ForceRenderingOff = false;
        }
        _silencedParts.Clear();
    }
}
