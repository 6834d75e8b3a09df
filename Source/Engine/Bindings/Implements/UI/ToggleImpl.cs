using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.Toggle>;

namespace Tulk.Impl;

/// <summary>Toggles.</summary>
public static partial class ToggleImpl
{
    public static partial void Bind();

    /// handle toggle, int token that is called with each new state, a bool
    private static void Toggle_RegisterValueChangedCallBack(MemoryStore store) => UICalls.Listen(store, static (Toggle toggle) => toggle.ValueChanged);

    /// handle toggle -> int `ToggleTransition`
    private static void Toggle_GetToggleTransition(MemoryStore store) => Get(store, static toggle => toggle.ToggleTransition);

    /// handle toggle -> twin, or 0
    private static void Toggle_GetGraphic(MemoryStore store) => Get(store, static toggle => toggle.Graphic.ToNativePointer());

    /// handle toggle -> twin, or 0
    private static void Toggle_GetGroup(MemoryStore store) => Get(store, static toggle => toggle.Group.ToNativePointer());

    /// handle toggle -> bool
    private static void Toggle_GetIsOn(MemoryStore store) => Get(store, static toggle => toggle.IsOn);

    /// handle toggle, int `ToggleTransition`
    private static void Toggle_SetToggleTransition(MemoryStore store) => Set<ToggleTransition>(store, static (toggle, value) => toggle.ToggleTransition = value);

    /// handle toggle, handle graphic, or 0 for none
    private static void Toggle_SetGraphic(MemoryStore store) => UICalls.SetOrClear(store, static (Toggle toggle, Graphic? graphic) => toggle.Graphic = graphic);

    /// handle toggle, handle group, or 0 for none
    private static void Toggle_SetGroup(MemoryStore store) => UICalls.SetOrClear(store, static (Toggle toggle, ToggleGroup? group) => toggle.Group = group);

    /// handle toggle, bool; a change is reported at once
    private static void Toggle_SetIsOn(MemoryStore store) => Set<bool>(store, static (toggle, value) => toggle.IsOn = value);

    /// handle toggle, bool
    private static void Toggle_SetIsOnWithoutNotify(MemoryStore store) => Set<bool>(store, static (toggle, value) => toggle.SetIsOnWithoutNotify(value));
}
