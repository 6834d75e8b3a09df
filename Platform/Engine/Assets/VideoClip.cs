namespace Engine;

/// <summary>A film that a video player shows.</summary>
public sealed class VideoClip : SettingsAsset
{
    /// <summary>The film's file below the content folder.</summary>
    public string File = "";
}
