using Engine.UI;

namespace Engine;

/// <summary>Alpha and input settings for an element and all that is below it.</summary>
[SingleComponent]
public sealed class CanvasGroup : Behaviour
{
    [Serialized] private float _alpha = 1;
    [Serialized] private bool _interactable = true;
    [Serialized] private bool _blocksRaycasts = true;
    [Serialized] private bool _ignoreParentGroups;

    public float Alpha
    {
        get => _alpha;
        set => Change(ref _alpha, Math.Clamp(value, 0, 1));
    }

    /// <summary>Widgets below take input.</summary>
    public bool Interactable
    {
        get => _interactable;
        set => Change(ref _interactable, value);
    }

    /// <summary>Graphics below are found by pointers.</summary>
    public bool BlocksRaycasts
    {
        get => _blocksRaycasts;
        set => Change(ref _blocksRaycasts, value);
    }

    public bool IgnoreParentGroups
    {
        get => _ignoreParentGroups;
        set => Change(ref _ignoreParentGroups, value);
    }

    internal static float InheritedAlpha(Transform element)
    {
        float alpha = 1;
        for (Transform? level = element; level != null; level = level.Parent)
        {
            if (On(level) is not { } group)
                continue;
            alpha *= group.Alpha;
            if (group.IgnoreParentGroups)
                break;
        }
        return alpha;
    }

    /// <summary>Whether the groups above let an element take input.</summary>
    internal static bool AllowsInput(Transform element)
    {
        for (Transform? level = element; level != null; level = level.Parent)
        {
            if (On(level) is not { } group)
                continue;
            if (!group.Interactable)
                return false;
            if (group.IgnoreParentGroups)
                break;
        }
        return true;
    }

    /// <summary>Whether the groups above let pointers find an element. Those beyond a canvas that sorts itself have no say, unless that is the root.</summary>
    internal static bool LetsPointersFind(Transform element)
    {
        for (Transform? level = element; level != null; level = level.Parent)
        {
            CanvasGroup? group = On(level);
            if (group is { BlocksRaycasts: false })
                return false;
            if (group is { IgnoreParentGroups: true } || level.GameObject.GetComponent<Canvas>() is { IsActiveAndEnabled: true, OverrideSorting: true, IsRootCanvas: false })
                break;
        }
        return true;
    }

    protected override void OnEnable() => Tell();

    protected override void OnDisable() => Tell();

    /// <summary>A hidden group counts. One that is being destroyed does not, though it is still attached when it tells of its end.</summary>
    private static CanvasGroup? On(Transform level) =>
        level.GameObject.GetComponent<CanvasGroup>() is { Enabled: true, HasEnded: false } group ? group : null;

    private void Change<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        if (IsActiveAndEnabled)
            Tell();
    }

    private void Tell()
    {
        Canvas.MarkStructureChanged(Transform);
        UIComponent.TellAll(GameObject, static element => element.CallOnCanvasGroupChanged());
    }
}
