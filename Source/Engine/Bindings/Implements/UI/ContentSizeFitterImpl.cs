using Engine.UI;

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
        ComponentCalls.Act<ContentSizeFitter>(store, static fitter => fitter.SetLayoutHorizontal());

    /// handle fitter
    private static void ContentSizeFitter_SetLayoutVertical(MemoryStore store) =>
        ComponentCalls.Act<ContentSizeFitter>(store, static fitter => fitter.SetLayoutVertical());

    private static void Get<T>(MemoryStore store, Func<ContentSizeFitter, T> get, T missing = default) where T : unmanaged =>
        ComponentCalls.Get(store, get, missing);

    private static void Set<T>(MemoryStore store, Action<ContentSizeFitter, T> set) where T : unmanaged => ComponentCalls.Set(store, set);
}
