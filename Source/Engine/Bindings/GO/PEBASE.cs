using Engine;

namespace Tulk.Events;

/// <summary>
/// The base of the components that report physics contacts to the script. PhysicsListeners.table names their callbacks;
/// there is a class for each set of them, so that none is called in vain.
/// </summary>
public abstract class PEBASE : ContactListener
{
    protected PEBASE() => HideFlags = HideFlags.HideInInspector;
}
