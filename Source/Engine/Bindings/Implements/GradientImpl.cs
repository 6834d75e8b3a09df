using Engine;
using static Tulk.Impl.AnimationCurveImpl;

namespace Tulk.Impl;

/// <summary>Gradients. A handle that names none is an error, and the call gets no answer.</summary>
public static partial class GradientImpl
{
    public static partial void Bind();

    /// twin -> handle of a white gradient
    private static void Gradient_Alloc(MemoryStore store) => SharedInvokeStack.Return(new Gradient(ReadNewTwin(store)).managed_token);

    /// handle gradient -> array of `GradientColorKey`
    private static void Gradient_GetColorKeys(MemoryStore store) => SharedInvokeStack.Return(ReadGradient(store).ColorKeys);

    /// handle gradient -> array of `GradientAlphaKey`
    private static void Gradient_GetAlphaKeys(MemoryStore store) => SharedInvokeStack.Return(ReadGradient(store).AlphaKeys);

    /// handle gradient -> byte `GradientMode`
    private static void Gradient_GetMode(MemoryStore store) => SharedInvokeStack.Return((byte)ReadGradient(store).Mode);

    /// handle gradient, block of `GradientColorKey`
    private static void Gradient_SetColorKeys(MemoryStore store) => ReadGradient(store).ColorKeys = ReadKeys<GradientColorKey>(store);

    /// handle gradient, block of `GradientAlphaKey`
    private static void Gradient_SetAlphaKeys(MemoryStore store) => ReadGradient(store).AlphaKeys = ReadKeys<GradientAlphaKey>(store);

    /// handle gradient, byte `GradientMode`
    private static void Gradient_SetMode(MemoryStore store) => ReadGradient(store).Mode = (GradientMode)store.Read<byte>();

    /// handle gradient, float time -> colour
    private static void Gradient_Evaluate(MemoryStore store) => SharedInvokeStack.Return(ReadGradient(store).Evaluate(store.Read<float>()));

    /// handle gradient, block of `GradientColorKey`, block of `GradientAlphaKey`
    private static void Gradient_SetKeys(MemoryStore store)
    {
        Engine.Gradient gradient = ReadGradient(store);
        GradientColorKey[] colors = ReadKeys<GradientColorKey>(store);
        GradientAlphaKey[] alphas = ReadKeys<GradientAlphaKey>(store);
        (gradient.ColorKeys, gradient.AlphaKeys) = (colors, alphas);
    }

    private static Engine.Gradient ReadGradient(MemoryStore store) =>
        store.ReadManagedObject<Gradient>() is var wrapper && wrapper != null ? wrapper.implement : throw new NullReferenceException("The handle names no gradient.");
}
