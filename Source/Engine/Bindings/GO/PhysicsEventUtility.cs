namespace Tulk.Events;

/// <summary>Finds the component class for a set of physics callbacks. No callback reaches the script yet.</summary>
public static class PhysicsEventUtility
{
    public static void Setup()
    {
    }
}
