namespace Engine;

/// <summary>What an animator can play.</summary>
public abstract class Motion : SettingsAsset;

/// <summary>Values that change over time. A new one is empty.</summary>
public sealed class AnimationClip : Motion;
