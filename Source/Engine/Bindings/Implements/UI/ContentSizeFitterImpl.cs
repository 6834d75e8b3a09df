using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.ContentSizeFitter>;

namespace Tulk.Impl;

/// <summary>Rectangles that take the size of what they hold.</summary>
public static partial class ContentSizeFitterImpl
{
    public static partial void Bind();

    /// handle fitter -> int `FitMode`
    private static void ContentSizeFitter_GetHorizontalFit(MemoryStore store) => Get(store, static fitter => fitter.HorizontalFit);

    /// handle fitter -> int `FitMode`
    private static void ContentSizeFitter_GetVerticalFit(MemoryStore store) => Get(store, static fitter => fitter.VerticalFit);

    /// handle fitter, int `FitMode`
    private static void ContentSizeFitter_SetHorizontalFit(MemoryStore store) => Set<FitMode>(store, static (fitter, value) => fitter.HorizontalFit = value);

    /// handle fitter, int `FitMode`
    private static void ContentSizeFitter_SetVerticalFit(MemoryStore store) => Set<FitMode>(store, static (fitter, value) => fitter.VerticalFit = value);

    /// handle fitter
    private static void ContentSizeFitter_SetLayoutHorizontal(MemoryStore store) =>
        Act(store, static fitter => fitter.SetLayoutHorizontal());

    /// handle fitter
    private static void ContentSizeFitter_SetLayoutVertical(MemoryStore store) =>
        Act(store, static fitter => fitter.SetLayoutVertical());
}
