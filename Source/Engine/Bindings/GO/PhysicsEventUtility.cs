namespace Tulk.Events;

/// <summary>
/// Finds the component class for a set of physics callbacks: bits 10 to 16 of the set of events that the script keeps
/// for each object. No callback reaches the script yet.
/// </summary>
public static class PhysicsEventUtility
{
    public const int mask = 0x1FC00;
    public const int shift = 10;

    /// <summary>By the set of callbacks; nothing for the empty set.</summary>
    public static readonly Type?[] listener_types = new Type?[128];

    public static void Setup()
    {
    }
}
