using System.Reflection;
using System.Runtime.InteropServices;
using Engine;

namespace Tulk.Impl;

/// <summary>The component types that the script registers, and the components that it finds, adds and destroys.</summary>
public static partial class ComImpl
{
    /// <summary>Where a component type is looked up by name, in this order.</summary>
    private static readonly Assembly[] Modules = ContentTypes.ModulesUpTo(typeof(ComImpl).Assembly);

    /// <summary>Components of exactly these types are not the script's business: look-ups skip them.</summary>
    private static readonly Type[] filtered_component = [typeof(GOEventListener), typeof(EngineBridge), typeof(Transform)];

    private static readonly int filter_component_count = filtered_component.Length;

    /// <summary>Used within one look-up, in which nothing calls the script.</summary>
    private static readonly List<Component> Found = [];

    /// <summary>How a component is named in an answer, field by field without gaps.</summary>
    [StructLayout(LayoutKind.Sequential, Pack = 4)]
    private record struct Triple(int Component, LongPtr Twin, LongPtr TypeTwin);

    public static partial void Bind();

    /// <summary>The type of a full name, or null.</summary>
    internal static Type? GetType(string name)
    {
        foreach (Assembly module in Modules)
        {
            if (module.GetType(name) is { } type)
                return type;
        }
        return null;
    }

    private static bool IgnoreType(Type type) => Array.IndexOf(filtered_component, type, 0, filter_component_count) >= 0;

    /// handle component -> bool whether it is enabled, as its type understands it
    private static void Component_GetIsEnable(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<ComponentWrapper>();
        if (wrapper!.component == null)
            Log.Error("[Component_GetIsEnable] Component is null!");
        else if (wrapper.type == null)
            Log.Error("wtf?");
        else
            SharedInvokeStack.Return(wrapper != null && wrapper.type.get_is_enable(wrapper.component));
    }

    /// handle component, bool enabled
    private static void Component_SetIsEnable(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<ComponentWrapper>();
        bool enabled = store.Read<bool>();
        if (wrapper != null)
            wrapper.type.set_is_enable(wrapper.component!, enabled);
    }

    /// twin of the type, bool full name, text name, bool whether components end with their handle -> handle of the type, or 0
    private static void Component_TypeBind(MemoryStore store)
    {
        LongPtr twin = store.Read<LongPtr>();
        bool fullName = store.Read<bool>();
        string name = store.ReadStringByPointer();
        bool destroyable = store.Read<bool>();

        int handle = 0;
        if (GetType(fullName ? name : $"{nameof(Engine)}.{name}") is { } type)
            handle = new ComponentTypeWrapper(type, twin) { destroyable = destroyable }.managed_token;
        SharedInvokeStack.Return(handle);
    }

    /// handle object, handle type -> handle component, its twin (0 when the script has yet to make it), twin of the type; zeros for none
    private static void Component_TryGet(MemoryStore store)
    {
        var owner = store.ReadManagedObject<GameObjectWrapper>();
        var type = store.ReadManagedObject<ComponentTypeWrapper>();
        Triple answer = default;
        try
        {
            Look(owner, type);
            if (Found.Count > 0)
                answer = Describe(Found[0]);
        }
        catch (Exception error)
        {
            Log.Error($"Failed to get component! {error}");
        }
        SharedInvokeStack.Return(answer);
    }

    /// handle object, handle type -> for each component what `Component_TryGet` answers, without their count
    private static void Component_TryGetAll(MemoryStore store)
    {
        var owner = store.ReadManagedObject<GameObjectWrapper>();
        var type = store.ReadManagedObject<ComponentTypeWrapper>();
        MemoryStore answer = SharedInvokeStack.BeforePush();
        try
        {
            Look(owner, type);
            foreach (Component component in Found)
            {
                Triple triple = Describe(component);
                if (triple.Component != 0 && triple.TypeTwin != 0)
                    answer.Write(triple);
            }
        }
        catch (Exception error)
        {
            Log.Error($"Failed to get component! {error}");
        }
        SharedInvokeStack.Push();
    }

    /// twin of the new component, handle object, handle type -> handle component, or 0
    private static void Component_CreateAddWrap(MemoryStore store)
    {
        LongPtr twin = store.Read<LongPtr>();
        var owner = store.ReadManagedObject<GameObjectWrapper>();
        var type = store.ReadManagedObject<ComponentTypeWrapper>();

        int handle = 0;
        if (owner != null && type != null)
            handle = Add(owner, type, twin);
        SharedInvokeStack.Return(handle);
    }

    /// twin that the script has made for a component found without one, handle component
    private static void Component_CreateGetWrap(MemoryStore store)
    {
        LongPtr twin = store.Read<LongPtr>();
        var wrapper = store.ReadManagedObject<ComponentWrapper>();
        if (wrapper != null)
            wrapper.DelaySetup(twin);
    }

    /// handle component, bool whether its object is being destroyed and takes it along
    private static void Component_Destroy(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<ComponentWrapper>();
        bool withObject = store.Read<bool>();
        if (wrapper == null)
            return;
        wrapper.on_gameobject_destroy_notify = withObject;
        wrapper.Destroy();
    }

    /// <summary>Lists the components of a type that the script may see.</summary>
    private static void Look(GameObjectWrapper? owner, ComponentTypeWrapper? type)
    {
        Found.Clear();
        if (owner == null || type == null)
            return;
        owner.gameObject!.GetComponents(type.type, Found);
        Found.RemoveAll(static c => IgnoreType(c.GetType()));
    }

    /// <summary>Makes the component's wrapper on first use; its twin is the script's to make.</summary>
    private static Triple Describe(Component component)
    {
        ComponentTypeWrapper? type = BindingObjectManager.FindWrapper<ComponentTypeWrapper>(component.GetType());
        if (type == null)
            type = BindingObjectManager.FindWrapper<ComponentTypeWrapper>(typeof(Component));
        if (type == null)
            throw new InvalidOperationException($"Neither {component.GetType().FullName} nor Component is registered.");

        var wrapper = BindingObjectManager.FindWrapper<ComponentWrapper>(component);
        if (wrapper == null)
            wrapper = new ComponentWrapper(component, type);
        return new Triple(wrapper.managed_token, wrapper.native_token, type.native_token);
    }

    private static int Add(GameObjectWrapper owner, ComponentTypeWrapper type, LongPtr twin)
    {
        Component? added = null;
        try
        {
            added = owner.gameObject!.AddComponent(type.type);
            return added != null ? new ComponentWrapper(added, type, twin).managed_token : 0;
        }
        catch (Exception error)
        {
            Log.Error($"Failed to add component! {error.Describe()}");
            if (added is not Transform) // a transform takes another's place and cannot be taken back
                EngineObject.DestroyImmediate(added);
            return 0;
        }
    }
}
