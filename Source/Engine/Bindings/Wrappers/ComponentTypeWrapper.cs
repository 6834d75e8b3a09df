using Engine;

namespace Tulk;

public delegate bool dglt_get_is_enable(Component component);

public delegate void dglt_set_is_enable(Component component, bool enabled);

/// <summary>Stands for a component type that the script has registered; there is one for a type.</summary>
public sealed partial class ComponentTypeWrapper : BindingObject
{
    public readonly Type type;

    /// <summary>Whether a component of this type ends with its wrapper. The script decides it when it registers the type.</summary>
    public bool destroyable = true;

    /// <summary>What "enabled" means for components of this type.</summary>
    public readonly dglt_get_is_enable get_is_enable;
    public readonly dglt_set_is_enable set_is_enable;

    public ComponentTypeWrapper(Type type, LongPtr twin)
        : base(type)
    {
        this.type = type;
        SetupNewTwin(twin);
        (get_is_enable, set_is_enable) = _Setup(type);
    }
}
