using Engine;

namespace Drovan;

/// <summary>Collections under a tag. The tag is only stored: a warm-up takes all of them.</summary>
[Serializable]
public sealed class TaggedVariantCollections
{
    public string tag = "";
    public List<ShaderVariantCollection?> collections = [];
}

/// <summary>Warms shader variant collections up, in their stored order. A run always ends, whatever happens to a collection.</summary>
public sealed class ShaderWarmupSVC : ShaderWarmupBase
{
    public List<TaggedVariantCollections> shaderVariantCollections = [];
    public int variantsPerFrame = 50;

    private readonly Queue<ShaderVariantCollection> shaderVariantCollectionQueue = new();
    private ProgressiveShaderWarmup? warmuper;

    private IEnumerable<ShaderVariantCollection> ColdCollections => shaderVariantCollections
        .SelectMany(static tagged => tagged.collections).Where(static svc => svc != null && !svc.IsWarmedUp).Distinct()!;

    public override bool Warmup()
    {
        foreach (ShaderVariantCollection collection in ColdCollections)
        {
            Log.Info("ShaderWarmup SVC: " + collection.Name);
            try
            {
                collection.WarmUp();
            }
            catch (Exception error)
            {
                Log.Exception(error, collection);
            }
        }
        return true;
    }

    /// <summary>Replaces a run that is going on; what that one has done stays done.</summary>
    public override bool WarmupAsync()
    {
        CancelWarmup();
        foreach (ShaderVariantCollection collection in ColdCollections)
            shaderVariantCollectionQueue.Enqueue(collection);
        if (shaderVariantCollectionQueue.Count == 0)
            return true;
        Initialize();
        isExecutingWarmup = true; // before the first step, which may be the last
        OnWarmupFinished();
        return true;
    }

    public override bool CancelWarmup()
    {
        if (warmuper != null)
            warmuper.CancelWarmup();
        OnQueueWarmupFinished();
        return true;
    }

    private void Initialize()
    {
        var holder = new GameObject("ProgressiveShaderWarmup") { HideFlags = HideFlags.DontSave };
        DontDestroyOnLoad(holder);
        warmuper = holder.AddComponent<ProgressiveShaderWarmup>()!;
        warmuper.onFinished += OnWarmupFinished;
        warmuper.onFailed += OnWarmupFinished;
        warmuper.onCanceled += OnQueueWarmupFinished; // also when somebody else ends the worker
    }

    /// <summary>Goes on with the next collection that still exists.</summary>
    private void OnWarmupFinished()
    {
        while (shaderVariantCollectionQueue.TryDequeue(out ShaderVariantCollection? next))
        {
            if (next == null)
                continue;
            warmuper!.StartWarmup(next, variantsPerFrame);
            return;
        }
        OnQueueWarmupFinished();
    }

    private void OnQueueWarmupFinished()
    {
        if (warmuper != null)
            Destroy(warmuper.GameObject);
        warmuper = null;
        shaderVariantCollectionQueue.Clear();
        isExecutingWarmup = false;
    }
}
