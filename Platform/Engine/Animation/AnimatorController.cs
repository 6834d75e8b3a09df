namespace Engine;

/// <summary>The states of an animator and the ways between them.</summary>
public class AnimatorController : SettingsAsset;

/// <summary>Another controller's states with other clips.</summary>
public sealed class AnimatorOverrideController : AnimatorController
{
    /// <summary>The controller whose states are used.</summary>
    public AnimatorController? Controller;
}
