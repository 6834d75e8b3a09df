using Engine;

namespace Tulk.Events;

/// <summary>
/// The base of the components that report user-interface events to the script. UIListeners.table names their callbacks;
/// there is a class for each set of them within a group, so that none is called in vain.
/// </summary>
public abstract class UEBASE : SceneComponent
{
    protected UEBASE() => HideFlags = HideFlags.HideInInspector;
}
