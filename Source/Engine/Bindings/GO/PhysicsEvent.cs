namespace Tulk.Events;

/// <summary>The physics bits in the set of events that the script keeps for each object.</summary>
[Flags]
public enum PhysicsEvent
{
    None = 0,
    T0 = 1 << 10,
    T1 = 1 << 11,
    T2 = 1 << 12,
    C0 = 1 << 13,
    C1 = 1 << 14,
    C2 = 1 << 15,
    CC = 1 << 16,
}
