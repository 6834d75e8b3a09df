using Engine;

namespace Tulk;

/// <summary>
/// Stands for one component. It may outlive the component: then <see cref="component"/> equals null and the script
/// still has to free the wrapper.
/// </summary>
public sealed class ComponentWrapper : BindingObject
{
    /// <summary>The component's object is being destroyed: the wrapper leaves the component alone.</summary>
    internal bool on_gameobject_destroy_notify;

    /// <summary>The wrapper of the component's type, which may have died meanwhile.</summary>
    public readonly ComponentTypeWrapper type;

    static ComponentWrapper() => Component.Destroyed += static component =>
    {
        var wrapper = BindingObjectManager.FindWrapper<ComponentWrapper>(component);
        if (wrapper == null)
            return;
        wrapper.component = (Component)component.MakeHusk(); // or a handle that the script forgets would keep all that it leads to
        wrapper.Rebind(wrapper.component);
    };

    /// <summary>The twin comes later, by <see cref="DelaySetup"/>.</summary>
    public ComponentWrapper(Component component, ComponentTypeWrapper type)
        : base(component)
    {
        this.component = component;
        this.type = type;
    }

    /// <summary>For a twin that the script has made.</summary>
    public ComponentWrapper(Component component, ComponentTypeWrapper type, LongPtr twin)
        : this(component, type)
    {
        SetupNewTwin(twin);
    }

    public Component? component { get; private set; }

    /// <summary>The component's twin, made on first use; 0 for none or for a type that the script has not registered.</summary>
    public static LongPtr GetOrAlloc(Component? component) => component.ToNativePointer();

    public void DelaySetup(LongPtr twin) => SetupNativeToken(twin, auto_free: true);

    /// <summary>Asks the script for a twin, after one for the component's object.</summary>
    internal void RequestTwin()
    {
        try
        {
            LongPtr gameObject = component!.GameObject.ToNativePointer();
            // Told of the object, the script may have looked for its components and met this one already, or destroyed them.
            if (native_token != 0)
                return;
            if (component == null)
                Abandon();
            else
                SetupNewTwin(handle => InvokerForScript.ComAlloc(type.native_token, gameObject, handle));
        }
        catch
        {
            Abandon();
            throw;
        }
    }

    protected override void OnDestroy()
    {
        Component? ending = component;
        bool keep = on_gameobject_destroy_notify || !type.destroyable || ending is Transform; // a transform goes only with its object
        component = null;
        on_gameobject_destroy_notify = false;
        if (!keep)
            EngineObject.DestroyImmediate(ending);
    }
}

public static class ComponentWrapperExtension
{
    /// <summary>
    /// The component's twin, made on first use; 0 for no component, for a type that the script has not registered and
    /// for what ends without a twin. This may call the script: never while an answer or a call is being written.
    /// </summary>
    public static LongPtr ToNativePointer(this Component? component)
    {
        if (component == null)
            return 0;
        var wrapper = BindingObjectManager.FindWrapper<ComponentWrapper>(component);
        if (wrapper != null)
            return wrapper.native_token;
        if (component.GameObject.IsEnding)
            return 0;

        Type type = component.GetType();
        var typeWrapper = BindingObjectManager.FindWrapper<ComponentTypeWrapper>(type);
        if (typeWrapper == null)
        {
            Log.Error("native type missing :: " + type.FullName, component);
            return 0;
        }
        wrapper = new ComponentWrapper(component, typeWrapper);
        wrapper.RequestTwin();
        return wrapper.native_token;
    }
}
