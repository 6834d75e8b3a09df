using Engine;

namespace Drovan.Rendering;

/// <summary>Knows the batches of lens flares that are enabled. No pass reads it. Main thread only.</summary>
public sealed class ProFlareManager
{
    private readonly List<ProFlareBatch> _batches = [];

    private ProFlareManager()
    {
    }

    public static ProFlareManager Instance => field ??= new ProFlareManager();

    /// <summary>In the order of their enabling.</summary>
    public IReadOnlyList<ProFlareBatch> Batches => _batches;

    public void AddBatch(ProFlareBatch batch)
    {
        if (!_batches.Contains(batch))
            _batches.Add(batch);
    }

    public void Remove(ProFlareBatch batch) => _batches.Remove(batch);
}

/// <summary>Stands for the lens flares of a camera. It only registers: nothing is drawn.</summary>
public sealed class ProFlareBatch : SceneComponent
{
    protected override void OnEnable() => ProFlareManager.Instance.AddBatch(this);

    protected override void OnDisable() => ProFlareManager.Instance.Remove(this);
}
