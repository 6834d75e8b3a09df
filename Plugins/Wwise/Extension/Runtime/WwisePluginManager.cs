namespace Tulk.Audio;

/// <summary>The place for the sound engine's plug-ins. None of them needs managing.</summary>
public sealed class WwisePluginManager
{
    public static WwisePluginManager Instance { get; } = new();
}
