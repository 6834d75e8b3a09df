namespace Engine;

/// <summary>
/// Settings for loading large levels only when they are needed. All levels are always in memory here, so what is asked
/// for is there at once; apart from the limit the settings are only stored.
/// </summary>
public sealed partial class Texture2D
{
    private int? _requestedMipmapLevel;

    public bool IgnoreMipmapLimit
    {
        get;
        set
        {
            field = value;
            MarkSamplerChanged();
        }
    }

    public string MipmapLimitGroup { get; init; } = "";

    /// <summary>The largest level that is shown.</summary>
    public int ActiveMipmapLimit => IgnoreMipmapLimit ? 0 : Math.Min(GlobalMipmapLimit, MipCount - 1);

    public bool IsStreamingMipmaps => false;

    public int StreamingMipmapsPriority => 0;

    public int RequestedMipmapLevel
    {
        get => _requestedMipmapLevel ?? 0;
        set => _requestedMipmapLevel = Math.Clamp(value, 0, MipCount - 1);
    }

    public int MinimumMipmapLevel { get; set; }

    public int CalculatedMipmapLevel => 0;

    public int DesiredMipmapLevel => RequestedMipmapLevel;

    public int LoadingMipmapLevel => 0;

    public int LoadedMipmapLevel => 0;

    public bool IsRequestedMipmapLevelLoaded => true;

    public void ClearRequestedMipmapLevel() => _requestedMipmapLevel = null;

    public void ClearMinimumMipmapLevel() => MinimumMipmapLevel = 0;
}
