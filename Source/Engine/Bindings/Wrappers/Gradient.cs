namespace Tulk;

/// <summary>An engine gradient. Each time the engine hands one to the script, it gets another twin.</summary>
public sealed class Gradient(Engine.Gradient gradient, LongPtr? twin = null)
    : BindingObject(binder: null, twin, InvokerForScript.GradientAlloc)
{
    public readonly Engine.Gradient implement = gradient;

    public Gradient(LongPtr twin)
        : this(new Engine.Gradient(), twin)
    {
    }
}
