namespace Tulk;

/// <summary>An engine path. Each time the engine hands one to the script, it gets another twin.</summary>
public sealed class NavMeshPath(Engine.Navigation.NavMeshPath path, LongPtr? twin = null)
    : BindingObject(binder: null, twin, InvokerForScript.NavMeshPathAlloc)
{
    public readonly Engine.Navigation.NavMeshPath path = path;

    public NavMeshPath(LongPtr twin)
        : this(new Engine.Navigation.NavMeshPath(), twin)
    {
    }
}
