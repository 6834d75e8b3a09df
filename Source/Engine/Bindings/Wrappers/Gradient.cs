namespace Tulk;

/// <summary>An engine gradient. Each time the engine hands one to the script, it gets another twin.</summary>
public sealed class Gradient : BindingObject
{
    public readonly Engine.Gradient implement;

    /// <summary>A new gradient for a twin that the script has made.</summary>
    public Gradient(LongPtr twin)
        : base(null)
    {
        implement = new Engine.Gradient();
        SetupNewTwin(twin);
    }

    public Gradient(Engine.Gradient gradient)
        : base(null)
    {
        implement = gradient;
        SetupNewTwin(InvokerForScript.GradientAlloc);
    }
}
