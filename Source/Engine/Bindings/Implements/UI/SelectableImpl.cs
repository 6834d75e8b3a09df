using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.Selectable>;

namespace Tulk.Impl;

/// <summary>What all controls have in common.</summary>
public static partial class SelectableImpl
{
    public static partial void Bind();

    /// handle control -> twin of a copy of its navigation, or 0
    private static void Selectable_GetNavigation(MemoryStore store) => Get(store, static control => control.Navigation.ToNativePointer());

    /// handle control -> int `SelectableTransition`
    private static void Selectable_GetTransition(MemoryStore store) => Get(store, static control => control.Transition);

    /// handle control -> twin of a copy of its colour block, or 0
    private static void Selectable_GetColors(MemoryStore store) => Get(store, static control => control.Colors.ToNativePointer());

    /// handle control -> twin of a copy of its sprite state, or 0
    private static void Selectable_GetSpriteState(MemoryStore store) => Get(store, static control => control.SpriteState.ToNativePointer());

    /// handle control -> twin of its own triggers, or 0
    private static void Selectable_GetAnimationTriggers(MemoryStore store) => Get(store, static control => control.AnimationTriggers.ToNativePointer());

    /// handle control -> twin, or 0
    private static void Selectable_GetTargetGraphic(MemoryStore store) => Get(store, static control => control.TargetGraphic.ToNativePointer());

    /// handle control -> bool
    private static void Selectable_GetInteractable(MemoryStore store) => Get(store, static control => control.Interactable);

    /// handle control -> twin of the target graphic when that is an image, or 0
    private static void Selectable_GetImage(MemoryStore store) => Get(store, static control => (control.TargetGraphic as Image).ToNativePointer());

    /// handle control -> twin, or 0
    private static void Selectable_GetAnimator(MemoryStore store) => Get(store, static control => control.Animator.ToNativePointer());

    /// handle control, handle navigation, which is copied
    private static void Selectable_SetNavigation(MemoryStore store) =>
        TakeValue<NavigationWrapper>(store, static (control, wrapper) => control.Navigation = wrapper.navi);

    /// handle control, int `SelectableTransition`
    private static void Selectable_SetTransition(MemoryStore store) => Set<SelectableTransition>(store, static (control, value) => control.Transition = value);

    /// handle control, handle colour block, which is copied
    private static void Selectable_SetColors(MemoryStore store) => TakeValue<ColorBlockWrapper>(store, static (control, wrapper) => control.Colors = wrapper.block);

    /// handle control, handle sprite state, which is copied
    private static void Selectable_SetSpriteState(MemoryStore store) =>
        TakeValue<SpriteStateWrapper>(store, static (control, wrapper) => control.SpriteState = wrapper.state);

    /// handle control, handle triggers, which it shares from now on, or 0 for none
    private static void Selectable_SetAnimationTriggers(MemoryStore store)
    {
        var control = store.ReadUnityObject<Selectable>();
        var wrapper = store.ReadManagedObject<AnimationTriggersWrapper>();
        if (control != null)
            control.AnimationTriggers = wrapper != null ? wrapper.triggers : null;
    }

    /// handle control, handle graphic, or 0 for none; another component is an error
    private static void Selectable_SetTargetGraphic(MemoryStore store)
    {
        var control = store.ReadUnityObject<Selectable>();
        var wrapper = store.ReadManagedObject<ComponentWrapper>();
        if (control != null)
            control.TargetGraphic = wrapper != null ? (Graphic?)wrapper.component : null;
    }

    /// handle control, bool
    private static void Selectable_SetInteractable(MemoryStore store) => Set<bool>(store, static (control, value) => control.Interactable = value);

    /// handle control, handle image that becomes the target graphic, or 0 for none; anything else is an error
    private static void Selectable_SetImage(MemoryStore store)
    {
        var control = store.ReadUnityObject<Selectable>();
        int handle = store.Read<int>();
        if (control != null)
            control.TargetGraphic = handle != 0 ? (Image?)BindingObjectManager.Find<ComponentWrapper>(handle)!.component : null;
    }

    /// nothing -> array of twins of the active controls
    private static void Selectable_GetAllSelectablesArray(MemoryStore store) => SharedInvokeStack.Return(UICalls.ToNativePointers(Selectable.All));

    /// nothing -> int active controls
    private static void Selectable_GetAllSelectableCount(MemoryStore store) => SharedInvokeStack.Return(Selectable.All.Count);

    /// handle control -> bool, with what the groups above allow
    private static void Selectable_IsInteractable(MemoryStore store) => Get(store, static control => control.IsInteractable());

    /// handle control
    private static void Selectable_Select(MemoryStore store) => Act(store, static control => control.Select());

    /// block for twins of the active controls, whose rest is set to 0 -> int number written
    private static void Selectable_AllSelectablesNoAlloc(MemoryStore store)
    {
        var address = store.Read<LongPtr>();
        Span<LongPtr> buffer = ScriptMemory.View<LongPtr>(address, store.Read<int>());
        LongPtr[] twins = UICalls.ToNativePointers(Selectable.All.Take(buffer.Length));
        twins.CopyTo(buffer);
        buffer[twins.Length..].Clear();
        SharedInvokeStack.Return(twins.Length);
    }

    private static void TakeValue<TWrapper>(MemoryStore store, Action<Selectable, TWrapper> take) where TWrapper : BindingObject
    {
        var control = store.ReadUnityObject<Selectable>();
        var wrapper = store.ReadManagedObject<TWrapper>();
        if (control != null && wrapper != null)
            take(control, wrapper);
    }
}
