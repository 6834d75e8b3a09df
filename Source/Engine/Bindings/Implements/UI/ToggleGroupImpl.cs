using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.ToggleGroup>;

namespace Tulk.Impl;

/// <summary>Groups of toggles.</summary>
public static partial class ToggleGroupImpl
{
    public static partial void Bind();

    /// handle group -> bool
    private static void ToggleGroup_GetAllowSwitchOff(MemoryStore store) => Get(store, static group => group.AllowSwitchOff);

    /// handle group, bool
    private static void ToggleGroup_SetAllowSwitchOff(MemoryStore store) => Set<bool>(store, static (group, value) => group.AllowSwitchOff = value);

    /// handle group, handle toggle, which must be a member, bool whether the changes of the others are reported
    private static void ToggleGroup_NotifyToggleOn(MemoryStore store)
    {
        var group = store.ReadUnityObject<ToggleGroup>();
        var toggle = store.ReadUnityObject<Toggle>();
        bool notifies = store.Read<bool>();
        if (group != null && toggle != null)
            group.NotifyToggleOn(toggle, notifies);
    }

    /// handle group, handle toggle
    private static void ToggleGroup_UnregisterToggle(MemoryStore store) =>
        UICalls.SetFound(store, static (ToggleGroup group, Toggle toggle) => group.UnregisterToggle(toggle));

    /// handle group, handle toggle
    private static void ToggleGroup_RegisterToggle(MemoryStore store) =>
        UICalls.SetFound(store, static (ToggleGroup group, Toggle toggle) => group.RegisterToggle(toggle));

    /// handle group
    private static void ToggleGroup_EnsureValidState(MemoryStore store) => Act(store, static group => group.EnsureValidState());

    /// handle group -> bool
    private static void ToggleGroup_AnyTogglesOn(MemoryStore store) => Get(store, static group => group.AnyTogglesOn);

    /// handle group -> array of twins of the toggles that are on
    private static void ToggleGroup_ActiveToggles(MemoryStore store)
    {
        var group = store.ReadUnityObject<ToggleGroup>();
        SharedInvokeStack.Return(group != null ? UICalls.ToNativePointers(group.GetActiveToggles()) : []);
    }

    /// handle group -> twin, or 0
    private static void ToggleGroup_GetFirstActiveToggle(MemoryStore store) => Get(store, static group => group.FirstActiveToggle.ToNativePointer());

    /// handle group, bool whether the changes are reported
    private static void ToggleGroup_SetAllTogglesOff(MemoryStore store) => Set<bool>(store, static (group, value) => group.SetAllTogglesOff(value));
}
