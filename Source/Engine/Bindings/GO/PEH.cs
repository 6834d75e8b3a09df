/*
 * Packs physics contacts into calls on the shared invoke stack. The trigger and collision entry
 * points pick a kind byte and hand over to PushTrigger or PushCollision, while CC sends its hit
 * without a kind. Each path fetches the object's twin, gives up if the object is gone, and only
 * then has Begin open the call, which PushInvoke sends.
 */
using Engine;

namespace Tulk.Events;

/// <summary>
/// Tells the script of contacts. Twins that it does not know yet are requested first: each request is a call of its own, in
/// which it may destroy the object, and then there is nobody to tell.
/// </summary>
public static class PEH
{
    /// <summary>
    /// Written as one byte right after the target, so these numbers must match what the script
    /// reads.
    /// </summary>
    private const byte Enter = 0;
    private const byte Stay = 1;
    private const byte Exit = 2;

    public static void T0(GameObject go, Collider? other) => PushTrigger(go, Enter, other);

    public static void T1(GameObject go, Collider? other) => PushTrigger(go, Stay, other);

    public static void T2(GameObject go, Collider? other) => PushTrigger(go, Exit, other);

    public static void C0(GameObject go, Collision collision) => PushCollision(go, Enter, collision);

    public static void C1(GameObject go, Collision collision) => PushCollision(go, Stay, collision);

    public static void C2(GameObject go, Collision collision) => PushCollision(go, Exit, collision);

    public static void CC(GameObject go, ControllerHit hit)
    {
        LongPtr target = go.ToNativePointer();
        if (go == null)
            return;
        Begin(MethodSigScript.GODoCCEvent, target).WriteExt(hit);
        InvokerForScript.PushInvoke();
    }

    private static void PushTrigger(GameObject go, byte kind, Collider? other)
    {
        LongPtr target = go.ToNativePointer();
        LongPtr collider = other.ToNativePointer();
        // Tested after both requests, since the collider's can destroy the object too.
        if (go == null)
            return;
        // Both twins are in hand by now; a request made after Begin would fall among this call's
        // arguments.
        MemoryStore store = Begin(MethodSigScript.GODoTriggerEvent, target);
        store.Write(kind);
        store.Write(collider);
        InvokerForScript.PushInvoke();
    }

    private static void PushCollision(GameObject go, byte kind, in Collision collision)
    {
        LongPtr target = go.ToNativePointer();
        if (go == null)
            return;
        MemoryStore store = Begin(MethodSigScript.GODoColliderEvent, target);
        store.Write(kind);
        store.WriteExt(collision);
        InvokerForScript.PushInvoke();
    }

    /// <summary>
    /// Writes the shared head, method id then target; the caller appends its arguments in order and
    /// must finish with PushInvoke.
    /// </summary>
    private static MemoryStore Begin(MethodSigScript id, LongPtr target)
    {
        MemoryStore store = SharedInvokeStack.BeforePush();
        store.Write(id);
        store.Write(target);
        return store;
    }
}
