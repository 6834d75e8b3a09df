namespace Engine.UI;

/// <summary>
/// A method that content names for an event of a control: <c>"OnClick": [ { "Method": "PlayOnClickSound" } ]</c>. It
/// takes nothing, the event's value, or the text that is given here.
/// </summary>
[Serializable]
public sealed class MethodCall
{
    /// <summary>A component, or an object for each of its components that has the method. Without one: the control's object.</summary>
    public EngineObject? Target;
    public string Method = "";

    /// <summary>Passed in place of the event's value.</summary>
    public string? Text;

    internal static void InvokeAll<T>(List<MethodCall>? calls, Component control, T value)
    {
        for (int i = 0; calls is not null && i < calls.Count && control != null; i++)
            calls[i]?.Invoke(control, value);
    }

    private void Invoke(Component control, object? value)
    {
        // A target that was named and has been destroyed is not replaced by the control's object.
        EngineObject target = ReferenceEquals(Target, null) ? control.GameObject : Target;
        if (target == null)
            return;
        if (target is Component component)
            EngineMessages.Deliver(component, Method, Text ?? value);
        else if (target is GameObject holder)
            EngineMessages.Deliver(holder, Method, Text ?? value);
    }
}
