namespace Tulk;

/// <summary>An engine curve. Each time the engine hands one to the script, it gets another twin.</summary>
public sealed class AnimationCurve(Engine.AnimationCurve curve, LongPtr? twin = null)
    : BindingObject(binder: null, twin, InvokerForScript.AnimationCurveAlloc)
{
    public readonly Engine.AnimationCurve curve = curve;

    /// <summary>Starts without keys.</summary>
    public AnimationCurve(LongPtr twin)
        : this(new Engine.AnimationCurve(), twin)
    {
    }
}
