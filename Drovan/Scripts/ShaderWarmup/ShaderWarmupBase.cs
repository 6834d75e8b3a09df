using Engine;

namespace Drovan;

/// <summary>Prepares the shaders of a quality level before play, so that no frame has to wait for the driver's compiler.</summary>
public abstract class ShaderWarmupBase : SettingsAsset
{
    protected bool isExecutingWarmup;

    /// <summary>A run over several frames is going on.</summary>
    public bool IsExecutingWarmup => isExecutingWarmup;

    public virtual bool Warmup(string tag) => true;

    public virtual bool Warmup(List<string> tags) => true;

    /// <summary>Everything, within the call.</summary>
    public virtual bool Warmup() => true;

    /// <summary>Everything, a little in each frame.</summary>
    public virtual bool WarmupAsync() => true;

    public virtual bool CancelWarmup() => true;
}
