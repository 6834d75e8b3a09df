using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.AspectRatioFitter>;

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
}
