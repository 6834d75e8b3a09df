using Engine;

namespace Tulk;

/// <summary>
/// Calls into the script. Each writes its id and arguments into the bridge's one store: compute everything that may
/// itself call the script beforehand.
/// </summary>
public static unsafe partial class InvokerForScript
{
    private static delegate* unmanaged<void> invoker;

    internal static bool Setup(nint handle)
    {
        invoker = (delegate* unmanaged<void>)handle;
        return handle != 0;
    }

    internal static void Release() => invoker = null;

    /// <summary>Sends what stands in the store.</summary>
    /// <param name="secretBytes">So many at the end of the message stay out of the call listing.</param>
    public static void PushInvoke(int secretBytes = 0)
    {
        SharedInvokeStack.Push();
        if (CallListing.Output is not null)
            CallListing.NoteToScript(SharedInvokeStack.Message[..^secretBytes]);
        invoker();
    }

    private static MemoryStore Begin(MethodSigScript id)
    {
        MemoryStore store = SharedInvokeStack.BeforePush();
        store.Write(id);
        return store;
    }
}
