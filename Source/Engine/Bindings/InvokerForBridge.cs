/*
 * Sends the engine's tick to the native bridge through a function pointer that Setup stores and
 * Release clears.
 */
using Engine;

namespace Tulk;

/// <summary>Calls to the native bridge itself.</summary>
public static unsafe class InvokerForBridge
{
    private static delegate* unmanaged<void> invoker;

    internal static bool Setup(nint handle)
    {
        invoker = (delegate* unmanaged<void>)handle;
        if (handle == 0)
            Log.Error("InvokerForBridge::Setup failed!");
        return handle != 0;
    }

    internal static void Release() => invoker = null;

    /// <summary>
    /// Call it only between Setup and Release, while the pointer is set.
    /// </summary>
    public static void OnEngineTick()
    {
        SharedInvokeStack.BeforePush().Write(MethodSigBridge.OnEngineTick);
        SharedInvokeStack.Push();
        invoker();
    }
}
