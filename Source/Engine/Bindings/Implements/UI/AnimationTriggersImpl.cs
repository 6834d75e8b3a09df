/*
 * Creates sets of trigger names for scripts and reads or changes single names in them. Alloc wraps
 * a new AnimationTriggers together with the twin it receives, and the other calls get such a
 * wrapper back from a handle. Each getter or setter supplies just a static lambda that picks one
 * property; GetName and SetName do the shared work of reading the store and testing for a missing
 * wrapper.
 */
using Engine.UI;

namespace Tulk.Impl;

/// <summary>The names that controls trigger on their animators.</summary>
public static partial class AnimationTriggersImpl
{
    public static partial void Bind();

    /// twin -> handle; it has the usual names
    private static void AnimationTriggers_Alloc(MemoryStore store) =>
        WrapperCalls<AnimationTriggersWrapper>.Alloc(store, static twin => new AnimationTriggersWrapper(new AnimationTriggers(), twin));

    /// handle triggers -> text
    private static void AnimationTriggers_GetNormalTrigger(MemoryStore store) => GetName(store, static triggers => triggers.NormalTrigger);

    /// handle triggers -> text
    private static void AnimationTriggers_GetHighlightedTrigger(MemoryStore store) => GetName(store, static triggers => triggers.HighlightedTrigger);

    /// handle triggers -> text
    private static void AnimationTriggers_GetPressedTrigger(MemoryStore store) => GetName(store, static triggers => triggers.PressedTrigger);

    /// handle triggers -> text
    private static void AnimationTriggers_GetSelectedTrigger(MemoryStore store) => GetName(store, static triggers => triggers.SelectedTrigger);

    /// handle triggers -> text
    private static void AnimationTriggers_GetDisabledTrigger(MemoryStore store) => GetName(store, static triggers => triggers.DisabledTrigger);

    /// handle triggers, inline text
    private static void AnimationTriggers_SetNormalTrigger(MemoryStore store) => SetName(store, static (triggers, name) => triggers.NormalTrigger = name);

    /// handle triggers, inline text
    private static void AnimationTriggers_SetHighlightedTrigger(MemoryStore store) => SetName(store, static (triggers, name) => triggers.HighlightedTrigger = name);

    /// handle triggers, inline text
    private static void AnimationTriggers_SetPressedTrigger(MemoryStore store) => SetName(store, static (triggers, name) => triggers.PressedTrigger = name);

    /// handle triggers, inline text
    private static void AnimationTriggers_SetSelectedTrigger(MemoryStore store) => SetName(store, static (triggers, name) => triggers.SelectedTrigger = name);

    /// handle triggers, inline text
    private static void AnimationTriggers_SetDisabledTrigger(MemoryStore store) => SetName(store, static (triggers, name) => triggers.DisabledTrigger = name);

    /// <summary>
    /// Backs the five getters. The selector gets the triggers as its argument, so the lambdas can
    /// be static and capture nothing.
    /// </summary>
    private static void GetName(MemoryStore store, Func<AnimationTriggers, string> get)
    {
        var wrapper = store.ReadManagedObject<AnimationTriggersWrapper>();
        // The selector runs only with a wrapper at hand; a missing one answers empty text, just as
        // an empty name would.
        SharedInvokeStack.Return(wrapper != null ? get(wrapper.triggers) : "");
    }

    /// <summary>
    /// Backs the five setters, and expects the handle first and the inline name after it.
    /// </summary>
    private static void SetName(MemoryStore store, Action<AnimationTriggers, string> set)
    {
        var wrapper = store.ReadManagedObject<AnimationTriggersWrapper>();
        // Read before the null test, so the name leaves the store even if there is no wrapper to
        // set it on.
        string name = store.ReadString();
        if (wrapper != null)
            set(wrapper.triggers, name);
    }
}
