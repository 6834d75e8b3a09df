namespace Tulk;

/// <summary>An engine curve. Each time the engine hands one to the script, it gets another twin.</summary>
public sealed class AnimationCurve : BindingObject
{
    public readonly Engine.AnimationCurve curve;

    /// <summary>An empty curve for a twin that the script has made.</summary>
    public AnimationCurve(LongPtr twin)
        : base(null)
    {
        curve = new Engine.AnimationCurve();
        SetupNewTwin(twin);
    }

    public AnimationCurve(Engine.AnimationCurve curve)
        : base(null)
    {
        this.curve = curve;
        SetupNewTwin(InvokerForScript.AnimationCurveAlloc);
    }
}
