using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.Slider>;

namespace Tulk.Impl;

/// <summary>Sliders.</summary>
public static partial class SliderImpl
{
    private const string NoFillRect = "Slider_SetFillRect Get RectTasnform Handle But No Wrapper !";
    private const string NoHandleRect = "Slider_SetHandleRect Get RectTasnform Handle But No Wrapper !";

    public static partial void Bind();

    /// handle slider, int token that is called with each new value, a float
    private static void Slider_RegisterSliderCallBack(MemoryStore store) => UICalls.Listen(store, static (Slider slider) => slider.ValueChanged);

    /// handle slider -> twin, or 0
    private static void Slider_GetFillRect(MemoryStore store) => Get(store, static slider => slider.FillRect.ToNativePointer());

    /// handle slider -> twin, or 0
    private static void Slider_GetHandleRect(MemoryStore store) => Get(store, static slider => slider.HandleRect.ToNativePointer());

    /// handle slider -> int `TrackDirection`
    private static void Slider_GetDirection(MemoryStore store) => Get(store, static slider => slider.Direction);

    /// handle slider -> float
    private static void Slider_GetMinValue(MemoryStore store) => Get(store, static slider => slider.MinValue);

    /// handle slider -> float
    private static void Slider_GetMaxValue(MemoryStore store) => Get(store, static slider => slider.MaxValue, 1);

    /// handle slider -> bool
    private static void Slider_GetWholeNumbers(MemoryStore store) => Get(store, static slider => slider.WholeNumbers);

    /// handle slider -> float
    private static void Slider_GetValue(MemoryStore store) => Get(store, static slider => slider.Value);

    /// handle slider, handle rect, or 0 for none
    private static void Slider_SetFillRect(MemoryStore store) =>
        UICalls.SetOrClear(store, static (Slider slider, RectTransform? rect) => slider.FillRect = rect, NoFillRect);

    /// handle slider, handle rect, or 0 for none
    private static void Slider_SetHandleRect(MemoryStore store) =>
        UICalls.SetOrClear(store, static (Slider slider, RectTransform? rect) => slider.HandleRect = rect, NoHandleRect);

    /// handle slider, int `TrackDirection`
    private static void Slider_SetDirection_Prop(MemoryStore store) => Set<TrackDirection>(store, static (slider, value) => slider.Direction = value);

    /// handle slider, float
    private static void Slider_SetMinValue(MemoryStore store) => Set<float>(store, static (slider, value) => slider.MinValue = value);

    /// handle slider, float
    private static void Slider_SetMaxValue(MemoryStore store) => Set<float>(store, static (slider, value) => slider.MaxValue = value);

    /// handle slider, bool
    private static void Slider_SetWholeNumbers(MemoryStore store) => Set<bool>(store, static (slider, value) => slider.WholeNumbers = value);

    /// handle slider, float; a change is reported at once
    private static void Slider_SetValue(MemoryStore store) => Set<float>(store, static (slider, value) => slider.Value = value);

    /// handle slider, float
    private static void Slider_SetValueWithoutNotify(MemoryStore store) => Set<float>(store, static (slider, value) => slider.SetValueWithoutNotify(value));

    /// handle slider, int `TrackDirection`, bool whether its rectangles turn as well
    private static void Slider_SetDirection_Func(MemoryStore store) => UICalls.SetDirection<Slider>(store);
}
