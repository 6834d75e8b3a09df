/*
 * Chooses, for a component class, the pair of delegates that reads and writes its on/off state.
 * _Setup tests the class against engine base classes in turn and returns the first match. Most
 * pairs cast without a check, so use a pair only on components of the class it was chosen for.
 * What "enabled" means depends on the class: a particle system, for one, reports whether it is
 * playing.
 */
using Engine;

namespace Tulk;

public sealed partial class ComponentTypeWrapper
{
    /// <summary>
    /// Climbs from src itself through BaseType, so an interface that a class implements is not
    /// found.
    /// </summary>
    private static bool _TypeIs(Type src, Type dst)
    {
        for (Type? level = src; level is not null; level = level.BaseType)
        {
            if (level == dst)
                return true;
        }
        return false;
    }

    private static (dglt_get_is_enable Get, dglt_set_is_enable Set) _Setup(Type type)
    {
        if (_TypeIs(type, typeof(Behaviour)))
            return (c => ((Behaviour)c).Enabled, (c, value) => ((Behaviour)c).Enabled = value);
        if (_TypeIs(type, typeof(Renderer)))
            return (c => ((Renderer)c).Enabled, (c, value) => ((Renderer)c).Enabled = value);
        if (_TypeIs(type, typeof(Collider)))
            return (c => ((Collider)c).Enabled, (c, value) => ((Collider)c).Enabled = value);
        if (_TypeIs(type, typeof(ParticleSystem)))
            return (c => ((ParticleSystem)c).IsPlaying, SetPlaying);
        if (_TypeIs(type, typeof(CanvasRenderer)))
            return (c => ((CanvasRenderer)c).Cull, (c, value) => ((CanvasRenderer)c).Cull = value); // enabled means culled
        // These read as false and ignore writes, without logging.
        if (_TypeIs(type, typeof(TextMesh)) || _TypeIs(type, typeof(MeshFilter)) || _TypeIs(type, typeof(Rigidbody)))
            return (_ => false, (_, _) => { });
        if (_TypeIs(type, typeof(LODGroup)))
            return (c => ((LODGroup)c).Enabled, (c, value) => ((LODGroup)c).Enabled = value);
        // Compared exactly: _TypeIs would match any component class here and leave the fallback
        // below unreachable.
        if (type == typeof(Component))
            return (GetAnyEnabled, SetAnyEnabled);

        Log.Error($"[Component_GetIsEnable] Component did not have enabled API, type name is : {type.Name}.");
        return (GetWithoutSwitch, SetWithoutSwitch);
    }

    private static void SetPlaying(Component component, bool playing)
    {
        var particles = (ParticleSystem)component;
        // Setting the current state again neither restarts nor clears the system.
        if (playing == particles.IsPlaying)
            return;
        if (playing)
            particles.Play();
        else
            particles.Stop(withChildren: false, ParticleStopBehaviour.StopAndClear);
    }

    /// <summary>
    /// Only the instance tells the real class here; a Renderer, for example, logs an error and
    /// reads as false.
    /// </summary>
    private static bool GetAnyEnabled(Component component)
    {
        if (component is Behaviour behaviour)
            return behaviour.Enabled;
        Log.Error("[Component::GetEnableComponent] Can not find target type : " + component.GetType().Name);
        return false;
    }

    private static void SetAnyEnabled(Component component, bool enabled)
    {
        if (component is Behaviour behaviour)
            behaviour.Enabled = enabled;
        else
            Log.Error("[Component::SetEnableComponent] Can not find target type : " + component.GetType().Name);
    }

    /// <summary>
    /// Answers true, unlike the false of GetAnyEnabled, and logs on each read.
    /// </summary>
    private static bool GetWithoutSwitch(Component component)
    {
        Log.Error($"[Component_GetIsEnable] Component did not have enabled API, always return true! Component Type is: {component.GetType().Name}.");
        return true;
    }

    private static void SetWithoutSwitch(Component component, bool enabled) =>
        Log.Error("[Component_SetIsEnable] Component did not have enabled API! Component Type is: " + component.GetType().Name);
}
