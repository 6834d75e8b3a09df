using Engine;

namespace Drovan;

/// <summary>The shader warm-up of the applied level.</summary>
public sealed partial class ScalabilitySettings
{
    [NonSerialized] public ShaderWarmupBase? shaderWarmup;

    public bool IsExecutingWarmup() => shaderWarmup != null && shaderWarmup.IsExecutingWarmup;

    public void WarmupShaderAsync() => UseWarmup("ShaderWarmupAsync", static warmup => warmup.WarmupAsync());

    public void WarmupShaderSync() => UseWarmup("ShaderWarmup", static warmup => warmup.Warmup());

    public void CancelWarmupShader() => UseWarmup("CancelWarmupShader", static warmup => warmup.CancelWarmup());

    /// <summary>A run of the level before ends: nobody could see or cancel it any more.</summary>
    private void UseWarmupOf(QualityLevel? level)
    {
        if (IsExecutingWarmup() && !ReferenceEquals(shaderWarmup, level?.shaderWarmup))
            shaderWarmup!.CancelWarmup();
        shaderWarmup = level?.shaderWarmup;
    }

    private void UseWarmup(string logLine, Action<ShaderWarmupBase> use)
    {
        Log.Info(logLine);
        if (shaderWarmup != null)
            use(shaderWarmup);
        else
            Log.Warning("ShaderWarmup is null");
    }
}
