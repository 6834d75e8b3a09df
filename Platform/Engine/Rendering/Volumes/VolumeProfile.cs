/*
 * Keeps volume components in a list and looks them up by exact runtime type, so a derived
 * component counts as another kind than its base.
 */
using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>The settings of one place, at most one group of each kind.</summary>
public sealed class VolumeProfile : SettingsAsset
{
    public List<VolumeComponent> components = [];

    public T Add<T>(bool overrideAll = false) where T : VolumeComponent, new()
    {
        if (TryGet(out T? _))
            throw new InvalidOperationException($"The profile '{Name}' has a {typeof(T).Name} already.");
        var component = new T { Name = typeof(T).Name };
        // VolumeStack.Blend skips parameters that are not overridden, so with the default false
        // the new component has no say until some are switched on.
        component.SetAllOverridden(overrideAll);
        components.Add(component);
        return component;
    }

    public bool Remove<T>() where T : VolumeComponent => components.RemoveAll(static c => c.GetType() == typeof(T)) > 0;

    public bool TryGet<T>([NotNullWhen(true)] out T? component) where T : VolumeComponent
    {
        component = (T?)components.Find(static c => c.GetType() == typeof(T));
        return component != null;
    }

    protected override EngineObject CopyAsset()
    {
        var copy = new VolumeProfile { Name = Name };
        // Puts instances of the components into the copy, not the same objects this profile lists.
        foreach (VolumeComponent component in components)
            copy.components.Add(Instantiate(component));
        return copy;
    }
}
