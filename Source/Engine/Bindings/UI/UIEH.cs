using Engine;

namespace Tulk.Events;

/// <summary>Exchanges the components that report user-interface events. No event reaches the script yet.</summary>
public static class UIEH
{
    public static void UpdateListener(GameObject? go, int old_set, int new_set)
    {
    }
}
