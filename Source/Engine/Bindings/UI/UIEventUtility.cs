namespace Tulk.Events;

/// <summary>Finds the component class for a set of user-interface events. No event reaches the script yet.</summary>
public static class UIEventUtility
{
    public static void Setup()
    {
    }
}
