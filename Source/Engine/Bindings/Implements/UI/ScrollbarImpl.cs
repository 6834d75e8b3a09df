using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.Scrollbar>;

namespace Tulk.Impl;

/// <summary>Scrollbars.</summary>
public static partial class ScrollbarImpl
{
    public static partial void Bind();

    /// handle scrollbar, int token that is called with each new position, a float
    private static void Scrollbar_RegisterCallBack(MemoryStore store) => UICalls.Listen(store, static (Scrollbar bar) => bar.ValueChanged);

    /// handle scrollbar -> twin, or 0
    private static void Scrollbar_GetHandleRect(MemoryStore store) => Get(store, static bar => bar.HandleRect.ToNativePointer());

    /// handle scrollbar -> int `TrackDirection`
    private static void Scrollbar_GetDirection(MemoryStore store) => Get(store, static bar => bar.Direction);

    /// handle scrollbar -> float
    private static void Scrollbar_GetValue(MemoryStore store) => Get(store, static bar => bar.Value);

    /// handle scrollbar -> float
    private static void Scrollbar_GetSize(MemoryStore store) => Get(store, static bar => bar.Size);

    /// handle scrollbar -> int
    private static void Scrollbar_GetNumberOfSteps(MemoryStore store) => Get(store, static bar => bar.NumberOfSteps);

    /// handle scrollbar, handle rect, which cannot be taken away
    private static void Scrollbar_SetHandleRect(MemoryStore store) => UICalls.SetFound(store, static (Scrollbar bar, RectTransform rect) => bar.HandleRect = rect);

    /// handle scrollbar, int `TrackDirection`
    private static void Scrollbar_SetDirection_Prop(MemoryStore store) => Set<TrackDirection>(store, static (bar, value) => bar.Direction = value);

    /// handle scrollbar, float; a change is reported at once
    private static void Scrollbar_SetValue(MemoryStore store) => Set<float>(store, static (bar, value) => bar.Value = value);

    /// handle scrollbar, float
    private static void Scrollbar_SetSize(MemoryStore store) => Set<float>(store, static (bar, value) => bar.Size = value);

    /// handle scrollbar, int
    private static void Scrollbar_SetNumberOfSteps(MemoryStore store) => Set<int>(store, static (bar, value) => bar.NumberOfSteps = value);

    /// handle scrollbar, float
    private static void Scrollbar_SetValueWithoutNotify(MemoryStore store) => Set<float>(store, static (bar, value) => bar.SetValueWithoutNotify(value));

    /// handle scrollbar, int `TrackDirection`, bool whether its rectangles turn as well
    private static void Scrollbar_SetDirection_Func(MemoryStore store) => UICalls.SetDirection<Scrollbar>(store);
}
