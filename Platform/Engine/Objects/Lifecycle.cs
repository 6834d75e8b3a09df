/*
 * Turns changes of a component's state into callbacks and keeps the lists that the frame loop
 * runs. RefreshEnabled compares the wanted state with the flags on the component, and on a change
 * enters a scene component in the lists of the callbacks its type overrides, or takes it out.
 * RunUpdates and RunFixedUpdates first empty the shared queue of unstarted components, then run
 * their list. Flags are set before the callback they belong to, since callbacks can lead back into
 * these methods.
 */
using System.Collections.Concurrent;

namespace Engine;

/// <summary>Runs the callbacks of components: inside the calls that cause them, and once a frame.</summary>
internal static class Lifecycle
{
    private static readonly ConcurrentDictionary<Type, FrameCallbacks> Overridden = new();
    private static readonly CallbackList Updates = new(0, static c => c.CallUpdate());
    private static readonly CallbackList LateUpdates = new(1, static c => c.CallLateUpdate());
    private static readonly CallbackList FixedUpdates = new(2, static c => c.CallFixedUpdate());
    /// <summary>
    /// May hold a component twice, or one that was disabled or destroyed since; RunStarts sorts
    /// that out.
    /// </summary>
    private static readonly List<SceneComponent> Unstarted = [];

    /// <summary>The per-frame callbacks that a type overrides; the others are never called.</summary>
    [Flags]
    private enum FrameCallbacks
    {
        None = 0,
        Start = 1,
        Update = 2,
        LateUpdate = 4,
        FixedUpdate = 8,
    }

    /// <summary>Wakes, enables or disables a component as its flags and its object ask.</summary>
    internal static void RefreshEnabled(Component component)
    {
        if (component.HasEnded)
            return; // its last callbacks run
        GameObject gameObject = component.GameObjectOrNull!;
        if (gameObject.ActiveInHierarchy && !component.HasWoken)
        {
            // Set before the callback, so that a nested call made from within it does not wake the
            // component again.
            component.HasWoken = true;
            Guard(component, static c => c.CallAwake());
            // The callback may have destroyed its own component.
            if (component.HasEnded)
                return;
        }

        // Read only after waking, because that callback may have changed either condition.
        bool enabled = gameObject.ActiveInHierarchy && component.WantsEnabled;
        if (enabled == component.HasEnabled)
            return;
        component.HasEnabled = enabled;
        if (enabled)
        {
            // Registered before the callback: if that disables the component again, the nested
            // call finds it in the lists and removes it. The other way round, a disabled component
            // would end up registered.
            if (component is SceneComponent scene)
                Register(scene);
            Guard(component, static c => c.CallOnEnable());
        }
        else
        {
            if (component is SceneComponent scene)
                Unregister(scene);
            Guard(component, static c => c.CallOnDisable());
        }
    }

    /// <summary>The last callbacks of a component that is about to be destroyed.</summary>
    internal static void End(Component component)
    {
        if (component.HasEnded)
            return;
        // From here on RefreshEnabled and a second End return at once, so the callbacks below
        // cannot enable the component again.
        component.HasEnded = true;
        if (component.HasEnabled)
        {
            component.HasEnabled = false;
            if (component is SceneComponent scene)
                Unregister(scene);
            Guard(component, static c => c.CallOnDisable());
        }
        // Needed besides Unregister, which leaves routines alone while the object is active and is
        // not called for a component that was already disabled.
        if (component is SceneComponent owner)
            Routines.StopAll(owner);
        if (!component.GameObjectOrNull!.IsTemplate) // the components of a template never run, also not at its end
            Guard(component, static c => c.CallOnDestroy());
    }

    internal static void TellParentChanged(GameObject gameObject)
    {
        // The block returns the pooled copy before the recursion into the children rents more.
        using (var components = Snapshot<Component>.Of(gameObject.ComponentList))
        {
            foreach (Component component in components.Items)
            {
                // Checked at each step, as an earlier callback may have destroyed a later
                // component of the copy.
                if (component.HasWoken && !component.IsDestroyed)
                    Guard(component, static c => c.CallOnTransformParentChanged());
            }
        }
        if (gameObject.IsDestroyed)
            return;
        using var children = Snapshot<Transform>.Of(gameObject.Transform.ChildList);
        foreach (Transform child in children.Items)
        {
            if (!child.IsDestroyed)
                TellParentChanged(child.GameObject);
        }
    }

    /// <summary>Starts what was enabled since the last frame, then updates everything that has started.</summary>
    internal static void RunUpdates()
    {
        RunStarts();
        Updates.Run();
    }

    internal static void RunLateUpdates() => LateUpdates.Run();

    /// <summary>
    /// Starts run here too, so a component whose first callback is a fixed update has still started
    /// before it. Whichever run comes first empties the queue for the other.
    /// </summary>
    internal static void RunFixedUpdates()
    {
        RunStarts();
        FixedUpdates.Run();
    }

    internal static void TellPause(bool paused)
    {
        // Asks the registry and not the callback lists, so components without per-frame callbacks
        // hear of it too. The result is a list of its own: callbacks may create or destroy objects
        // during the walk.
        foreach (SceneComponent component in ObjectRegistry.All<SceneComponent>())
        {
            if (component.IsDestroyed || !component.HasEnabled)
                continue;
            // Guard takes a callback with the component alone, and this one also needs the
            // argument.
            try
            {
                component.CallOnApplicationPause(paused);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
    }

    private static void RunStarts()
    {
        // A start callback may enable more components: those start in the same frame.
        for (int i = 0; i < Unstarted.Count; i++)
        {
            SceneComponent component = Unstarted[i];
            // A component disabled while it waits is dropped here; enabling it queues it again,
            // since HasStarted is still false. One queued twice fails the first test the second
            // time.
            if (component.HasStarted || component.IsDestroyed || !component.HasEnabled)
                continue;
            // Set first, so a start that throws is logged and not repeated.
            component.HasStarted = true;
            Guard(component, static c => ((SceneComponent)c).CallStart());
        }
        Unstarted.Clear();
    }

    private static void Register(SceneComponent component)
    {
        FrameCallbacks callbacks = Overridden.GetOrAdd(component.GetType(), FindCallbacks);
        // A type that overrides none of the four callbacks counts as started at once and skips the
        // queue. One that overrides only Update still passes through it, which is where its
        // HasStarted turns true.
        if (!component.HasStarted)
        {
            if (callbacks == FrameCallbacks.None)
                component.HasStarted = true;
            else
                Unstarted.Add(component);
        }
        if ((callbacks & FrameCallbacks.Update) != 0)
            Updates.Add(component);
        if ((callbacks & FrameCallbacks.LateUpdate) != 0)
            LateUpdates.Add(component);
        if ((callbacks & FrameCallbacks.FixedUpdate) != 0)
            FixedUpdates.Add(component);
        component.StartListening();
    }

    private static void Unregister(SceneComponent component)
    {
        Updates.Remove(component);
        LateUpdates.Remove(component);
        FixedUpdates.Remove(component);
        component.StopListening();
        // Disabling only the component lets its routines go on; they stop when its object is no
        // longer active.
        if (!component.GameObjectOrNull!.ActiveInHierarchy)
            Routines.StopAll(component);
    }

    private static FrameCallbacks FindCallbacks(Type type)
    {
        bool Overrides(string name)
        {
            const System.Reflection.BindingFlags all = System.Reflection.BindingFlags.Instance
                | System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Public;
            // Finds the most derived method without parameters. If SceneComponent itself declares
            // it, nothing overrides it; an override in a class between counts. A type with its own
            // Update and LateUpdate gives 2 | 4 = 6.
            return type.GetMethod(name, all, Type.EmptyTypes)?.DeclaringType != typeof(SceneComponent);
        }

        return (Overrides("Start") ? FrameCallbacks.Start : 0)
            | (Overrides("Update") ? FrameCallbacks.Update : 0)
            | (Overrides("LateUpdate") ? FrameCallbacks.LateUpdate : 0)
            | (Overrides("FixedUpdate") ? FrameCallbacks.FixedUpdate : 0);
    }

    /// <summary>
    /// An exception ends only the callback that threw it: it is logged, and the caller goes on with
    /// its remaining steps and components.
    /// </summary>
    private static void Guard(Component component, Action<Component> callback)
    {
        try
        {
            callback(component);
        }
        catch (Exception error)
        {
            Log.Exception(error, component);
        }
    }
}
