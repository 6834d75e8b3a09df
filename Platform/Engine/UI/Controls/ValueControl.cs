namespace Engine.UI;

/// <summary>A control that holds a value and tells of each change, inside the call that makes it.</summary>
[RequireComponent(typeof(RectTransform))]
public abstract class ValueControl<T> : Selectable
{
    /// <summary>What content has a change do, before the listeners hear of it.</summary>
    public List<MethodCall> OnValueChanged = [];

    public UIEvent<T> ValueChanged { get; } = new();

    /// <summary>Content sets fields in any order: meanwhile they are only stored, and put in order on waking.</summary>
    private protected bool IsBeingLoaded => GameObject.IsTemplate;

    /// <summary>
    /// Listeners may do anything, also destroy the control: so this comes last. The value that content gives is no change.
    /// </summary>
    private protected void Report(T value)
    {
        if (this != null && IsBeingLoaded)
            return;
        MethodCall.InvokeAll(OnValueChanged, this, value);
        ValueChanged.Invoke(value);
    }
}
