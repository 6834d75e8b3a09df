using Engine;

namespace Tulk.Events;

/// <summary>
/// Finds the component class for a set of physics callbacks: bits 10 to 16 of the set of events that the script keeps
/// for each object.
/// </summary>
public static class PhysicsEventUtility
{
    public delegate Collider? D_GetCollider(int instance_id);

    public delegate Component? D_GetBody(int instance_id);

    /// <summary>By the set of callbacks; nothing for the empty set. Filled once, when the engine starts.</summary>
    public static Type?[] listener_types = new Type?[128];

    public static readonly int mask = 0x1FC00;
    public static readonly D_GetCollider GetColliderByInstanceID = GetGetColliderByInstanceID();
    public static readonly D_GetBody GetBodyByInstanceID = GetGetBodyByInstanceID();
    public static readonly int shift = 10;

    private static readonly string[] Codes = ["T0", "T1", "T2", "C0", "C1", "C2", "CC"];

    public static void Setup()
    {
        var types = new Type?[128];
        for (int set = 1; set < types.Length; set++)
        {
            string name = "PE" + string.Concat(Codes.Where((_, bit) => (set & 1 << bit) != 0));
            types[set] = typeof(PEBASE).Assembly.GetType($"{typeof(PEBASE).Namespace}.{name}", throwOnError: true);
        }
        listener_types = types;
    }

    public static int GetSupportMask() => mask;

    private static D_GetCollider GetGetColliderByInstanceID() => Physics.FindCollider;

    private static D_GetBody GetGetBodyByInstanceID() => Physics.FindBody;
}
