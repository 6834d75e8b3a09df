using Engine.UI;

namespace Tulk.Impl;

/// <summary>Rectangles that keep their shape.</summary>
public static partial class AspectRatioFitterImpl
{
    public static partial void Bind();

    /// handle fitter -> int `AspectMode`
    private static void AspectRatioFitter_GetAspectMode(MemoryStore store) => Get(store, static fitter => fitter.AspectMode);

    /// handle fitter -> float
    private static void AspectRatioFitter_GetAspectRatio(MemoryStore store) => Get(store, static fitter => fitter.AspectRatio);

    /// handle fitter, int `AspectMode`
    private static void AspectRatioFitter_SetAspectMode(MemoryStore store) => Set<AspectMode>(store, static (fitter, value) => fitter.AspectMode = value);

    /// handle fitter, float width by height
    private static void AspectRatioFitter_SetAspectRatio(MemoryStore store) => Set<float>(store, static (fitter, value) => fitter.AspectRatio = value);

    /// handle fitter -> bool
    private static void AspectRatioFitter_IsAspectModeValid(MemoryStore store) => Get(store, static fitter => fitter.IsAspectModeValid);

    private static void Get<T>(MemoryStore store, Func<AspectRatioFitter, T> get, T missing = default) where T : unmanaged =>
        ComponentCalls.Get(store, get, missing);

    private static void Set<T>(MemoryStore store, Action<AspectRatioFitter, T> set) where T : unmanaged => ComponentCalls.Set(store, set);
}
