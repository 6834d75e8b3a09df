using System.Collections;
using System.Globalization;
using Engine;

namespace Drovan;

/// <summary>Warms one collection up, a few variants in each frame. Each run ends with one of its three last events.</summary>
public sealed class ProgressiveShaderWarmup : SceneComponent
{
    public ShaderVariantCollection? svc;
    public int variantsPerFrame;

    private Routine? routineHandle;
    private bool cancelRequested;

    /// <summary>0 to 1.</summary>
    public event Action<float>? onProgress;

    public event Action? onFinished = static () => Log.Info("Shader warmup finished!");

    public event Action? onCanceled = static () => Log.Info("Shader warmup canceled!");

    /// <summary>The rest of the collection is given up; the log says why.</summary>
    public event Action? onFailed;

    public bool isExecutingWarmup => routineHandle is not null;

    /// <summary>Replaces the listeners of the progress by one that logs it.</summary>
    public void StartWarmup(ShaderVariantCollection? collection, int inVariantsPerFrame)
    {
        svc = collection;
        variantsPerFrame = inVariantsPerFrame;
        onProgress = LogProgress;
        StartWarmup();
    }

    public void StartWarmup()
    {
        if (svc == null)
        {
            Log.Warning("ProgressiveShaderWarmup: svc is null");
            return;
        }
        CancelWarmup();
        cancelRequested = false;
        routineHandle = StartRoutine(WarmupRoutine(svc));
    }

    public void CancelWarmup()
    {
        cancelRequested = true;
        if (routineHandle is null)
            return;
        StopRoutine(routineHandle);
        routineHandle = null;
        onCanceled?.Invoke();
    }

    protected override void OnDisable() => CancelWarmup();

    /// <summary>
    /// Never ends within its first step, which runs before its handle is known: a listener that starts the next
    /// collection would have its own handle overwritten.
    /// </summary>
    private IEnumerator WarmupRoutine(ShaderVariantCollection collection)
    {
        Log.Info($"WarmupRoutine = total: {collection.VariantCount} / warmedTarget: {collection.WarmedUpVariantCount}");
        onProgress?.Invoke(0);
        bool works;
        do
        {
            works = TryStep(collection);
            yield return null;
        }
        while (works && !cancelRequested && !collection.IsWarmedUp);

        routineHandle = null;
        if (!cancelRequested)
            (works ? onFinished : onFailed)?.Invoke();
    }

    private bool TryStep(ShaderVariantCollection collection)
    {
        try
        {
            collection.WarmUpProgressively(Math.Max(1, variantsPerFrame));
        }
        catch (Exception error)
        {
            Log.Error("WarmUpProgressively exception: " + error);
            return false;
        }
        onProgress?.Invoke(collection.IsWarmedUp ? 1 : (float)collection.WarmedUpVariantCount / collection.VariantCount);
        return true;
    }

    private void LogProgress(float progress) => Log.Info(string.Create(CultureInfo.InvariantCulture,
        $"Shader warmup progress: {progress * 100:F1}%      warmedUpVariantCount: {svc!.WarmedUpVariantCount}"));
}
