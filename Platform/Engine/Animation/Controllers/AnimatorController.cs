namespace Engine;

/// <summary>
/// The states of an animator and the ways between them. The fields are read once, when the controller is loaded or first
/// played.
/// </summary>
public class AnimatorController : SettingsAsset
{
    public AnimatorParameter[] Parameters = [];

    /// <summary>Later ones lie over earlier ones.</summary>
    public AnimatorLayer[] Layers = [];

    private ControllerPlan? _plan;

    internal ControllerPlan Plan => _plan ??= MakePlan();

    protected override void OnLoaded() => _ = Plan;

    private protected virtual ControllerPlan MakePlan() => new(Parameters, Layers, static clip => clip);
}

/// <summary>Another controller's states with other clips. Without that controller it plays nothing.</summary>
public sealed class AnimatorOverrideController : AnimatorController
{
    /// <summary>The controller whose states are used.</summary>
    public AnimatorController? Controller;
    public ClipOverride[] Overrides = [];

    public record struct ClipOverride(AnimationClip? Original, AnimationClip? Override);

    /// <summary>Where override controllers stand on one another, the uppermost that names a clip holds.</summary>
    private protected override ControllerPlan MakePlan()
    {
        var clips = new Dictionary<AnimationClip, AnimationClip>();
        var passed = new HashSet<AnimatorController>();
        AnimatorController? level = this;
        while (level != null && level is AnimatorOverrideController upper)
        {
            if (!passed.Add(upper))
                throw new InvalidDataException($"The controller '{Name}' overrides itself.");
            foreach (ClipOverride pair in upper.Overrides)
            {
                if (pair.Original != null && pair.Override != null)
                    clips.TryAdd(pair.Original, pair.Override);
            }
            level = upper.Controller;
        }
        return level == null
            ? ControllerPlan.Empty
            : new ControllerPlan(level.Parameters, level.Layers, clip => clips.GetValueOrDefault(clip, clip));
    }
}
