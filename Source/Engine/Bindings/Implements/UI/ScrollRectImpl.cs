using System.Numerics;
using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.ScrollRect>;

namespace Tulk.Impl;

/// <summary>Scroll views.</summary>
public static partial class ScrollRectImpl
{
    public static partial void Bind();

    /// handle scroll view, int token that is called with the normalized position, a vector2, in each frame in which it has moved
    private static void ScrollRect_RegisterCallBack(MemoryStore store) => UICalls.Listen(store, static (ScrollRect view) => view.ValueChanged);

    /// handle scroll view -> twin, or 0
    private static void ScrollRect_GetContent(MemoryStore store) => Get(store, static view => view.Content.ToNativePointer());

    /// handle scroll view -> bool
    private static void ScrollRect_GetHorizontal(MemoryStore store) => Get(store, static view => view.Horizontal);

    /// handle scroll view -> bool
    private static void ScrollRect_GetVertical(MemoryStore store) => Get(store, static view => view.Vertical);

    /// handle scroll view -> int `ScrollMovement`
    private static void ScrollRect_GetMovementType(MemoryStore store) => Get(store, static view => view.MovementType);

    /// handle scroll view -> float
    private static void ScrollRect_GetElasticity(MemoryStore store) => Get(store, static view => view.Elasticity);

    /// handle scroll view -> bool
    private static void ScrollRect_GetInertia(MemoryStore store) => Get(store, static view => view.Inertia);

    /// handle scroll view -> float
    private static void ScrollRect_GetDecelerationRate(MemoryStore store) => Get(store, static view => view.DecelerationRate);

    /// handle scroll view -> float
    private static void ScrollRect_GetScrollSensitivity(MemoryStore store) => Get(store, static view => view.ScrollSensitivity);

    /// handle scroll view -> twin, or 0
    private static void ScrollRect_GetViewport(MemoryStore store) => Get(store, static view => view.Viewport.ToNativePointer());

    /// handle scroll view -> twin, or 0
    private static void ScrollRect_GetHorizontalScrollbar(MemoryStore store) => Get(store, static view => view.HorizontalScrollbar.ToNativePointer());

    /// handle scroll view -> twin, or 0
    private static void ScrollRect_GetVerticalScrollbar(MemoryStore store) => Get(store, static view => view.VerticalScrollbar.ToNativePointer());

    /// handle scroll view -> int `ScrollbarVisibility`
    private static void ScrollRect_GetHorizontalScrollbarVisibility(MemoryStore store) => Get(store, static view => view.HorizontalScrollbarVisibility);

    /// handle scroll view -> int `ScrollbarVisibility`
    private static void ScrollRect_GetVerticalScrollbarVisibility(MemoryStore store) => Get(store, static view => view.VerticalScrollbarVisibility);

    /// handle scroll view -> float
    private static void ScrollRect_GetHorizontalScrollbarSpacing(MemoryStore store) => Get(store, static view => view.HorizontalScrollbarSpacing);

    /// handle scroll view -> float
    private static void ScrollRect_GetVerticalScrollbarSpacing(MemoryStore store) => Get(store, static view => view.VerticalScrollbarSpacing);

    /// handle scroll view -> vector2
    private static void ScrollRect_GetVelocity(MemoryStore store) => Get(store, static view => view.Velocity);

    /// handle scroll view -> vector2
    private static void ScrollRect_GetNormalizedPosition(MemoryStore store) => Get(store, static view => view.NormalizedPosition);

    /// handle scroll view -> float
    private static void ScrollRect_GetHorizontalNormalizedPosition(MemoryStore store) => Get(store, static view => view.GetNormalizedPosition(0));

    /// handle scroll view -> float
    private static void ScrollRect_GetVerticalNormalizedPosition(MemoryStore store) => Get(store, static view => view.GetNormalizedPosition(1));

    /// handle scroll view, handle rect, which cannot be taken away
    private static void ScrollRect_SetContent(MemoryStore store) => UICalls.SetFound(store, static (ScrollRect view, RectTransform rect) => view.Content = rect);

    /// handle scroll view, bool
    private static void ScrollRect_SetHorizontal(MemoryStore store) => Set<bool>(store, static (view, value) => view.Horizontal = value);

    /// handle scroll view, bool
    private static void ScrollRect_SetVertical(MemoryStore store) => Set<bool>(store, static (view, value) => view.Vertical = value);

    /// handle scroll view, int `ScrollMovement`
    private static void ScrollRect_SetMovementType(MemoryStore store) => Set<ScrollMovement>(store, static (view, value) => view.MovementType = value);

    /// handle scroll view, float
    private static void ScrollRect_SetElasticity(MemoryStore store) => Set<float>(store, static (view, value) => view.Elasticity = value);

    /// handle scroll view, bool
    private static void ScrollRect_SetInertia(MemoryStore store) => Set<bool>(store, static (view, value) => view.Inertia = value);

    /// handle scroll view, float
    private static void ScrollRect_SetDecelerationRate(MemoryStore store) => Set<float>(store, static (view, value) => view.DecelerationRate = value);

    /// handle scroll view, float
    private static void ScrollRect_SetScrollSensitivity(MemoryStore store) => Set<float>(store, static (view, value) => view.ScrollSensitivity = value);

    /// handle scroll view, handle rect, which cannot be taken away
    private static void ScrollRect_SetViewport(MemoryStore store) => UICalls.SetFound(store, static (ScrollRect view, RectTransform rect) => view.Viewport = rect);

    /// handle scroll view, handle scrollbar, which cannot be taken away
    private static void ScrollRect_SetHorizontalScrollbar(MemoryStore store) =>
        UICalls.SetFound(store, static (ScrollRect view, Scrollbar scrollbar) => view.HorizontalScrollbar = scrollbar);

    /// handle scroll view, handle scrollbar, which cannot be taken away
    private static void ScrollRect_SetVerticalScrollbar(MemoryStore store) =>
        UICalls.SetFound(store, static (ScrollRect view, Scrollbar scrollbar) => view.VerticalScrollbar = scrollbar);

    /// handle scroll view, int `ScrollbarVisibility`
    private static void ScrollRect_SetHorizontalScrollbarVisibility(MemoryStore store) =>
        Set<ScrollbarVisibility>(store, static (view, value) => view.HorizontalScrollbarVisibility = value);

    /// handle scroll view, int `ScrollbarVisibility`
    private static void ScrollRect_SetVerticalScrollbarVisibility(MemoryStore store) =>
        Set<ScrollbarVisibility>(store, static (view, value) => view.VerticalScrollbarVisibility = value);

    /// handle scroll view, float
    private static void ScrollRect_SetHorizontalScrollbarSpacing(MemoryStore store) =>
        Set<float>(store, static (view, value) => view.HorizontalScrollbarSpacing = value);

    /// handle scroll view, float
    private static void ScrollRect_SetVerticalScrollbarSpacing(MemoryStore store) =>
        Set<float>(store, static (view, value) => view.VerticalScrollbarSpacing = value);

    /// handle scroll view, vector2
    private static void ScrollRect_SetVelocity(MemoryStore store) => Set<Vector2>(store, static (view, value) => view.Velocity = value);

    /// handle scroll view, vector2
    private static void ScrollRect_SetNormalizedPosition(MemoryStore store) => Set<Vector2>(store, static (view, value) => view.NormalizedPosition = value);

    /// handle scroll view, float
    private static void ScrollRect_SetHorizontalNormalizedPosition(MemoryStore store) =>
        Set<float>(store, static (view, value) => view.SetNormalizedPosition(0, value));

    /// handle scroll view, float
    private static void ScrollRect_SetVerticalNormalizedPosition(MemoryStore store) =>
        Set<float>(store, static (view, value) => view.SetNormalizedPosition(1, value));

    /// handle scroll view -> bool
    private static void ScrollRect_IsActive(MemoryStore store) => Get(store, static view => view.IsActive);

    /// handle scroll view
    private static void ScrollRect_StopMovement(MemoryStore store) => Act(store, static view => view.StopMovement());

    /// handle scroll view
    private static void ScrollRect_SetLayoutHorizontal(MemoryStore store) => Act(store, static view => view.SetLayoutHorizontal());

    /// handle scroll view
    private static void ScrollRect_SetLayoutVertical(MemoryStore store) => Act(store, static view => view.SetLayoutVertical());
}
