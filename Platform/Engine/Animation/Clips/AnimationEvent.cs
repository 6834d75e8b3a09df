using System.Reflection;

namespace Engine;

/// <summary>
/// A call by name at a time of a clip. It reaches every component of the animated object that has a method of this name
/// which takes the event or a text. Receivers share the event: they do not change it.
/// </summary>
[Serializable]
public sealed class AnimationEvent
{
    private static readonly Dictionary<(Type Component, string Method), Receiver?> Receivers = [];

    /// <summary>Seconds from the clip's start.</summary>
    public float Time;
    public string FunctionName = "";
    public string StringParameter = "";
    public int IntParameter;
    public float FloatParameter;
    public EngineObject? ObjectParameter;

    private bool _wasMissed;

    private sealed record Receiver(MethodInvoker Method, bool TakesText);

    internal void Deliver(GameObject target)
    {
        bool received = false;
        using var components = Snapshot<Component>.Of(target.ComponentList);
        foreach (Component component in components.Items)
        {
            if (component is not SceneComponent || component.IsDestroyed || ReceiverOf(component.GetType()) is not { } receiver)
                continue;
            received = true;
            try
            {
                receiver.Method.Invoke(component, receiver.TakesText ? StringParameter : this);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
        if (received || _wasMissed)
            return;
        _wasMissed = true; // said once, not in every round of every figure
        Log.Warning($"No component of {target.Name} receives the animation event '{FunctionName}'.", target);
    }

    private Receiver? ReceiverOf(Type type)
    {
        if (!Receivers.TryGetValue((type, FunctionName), out Receiver? receiver))
            Receivers.Add((type, FunctionName), receiver = Find(type, typeof(AnimationEvent)) ?? Find(type, typeof(string)));
        return receiver;
    }

    private Receiver? Find(Type type, Type argument)
    {
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.ExactBinding;
        return type.GetMethod(FunctionName ?? "", all, [argument]) is { } method
            ? new Receiver(MethodInvoker.Create(method), argument == typeof(string))
            : null;
    }
}
