using Engine;

namespace Tulk;

/// <summary>
/// Calls into the script. Each writes its id and arguments into the bridge's one store: compute everything that may
/// itself call the script beforehand.
/// </summary>
public static unsafe partial class InvokerForScript
{
    private static delegate* unmanaged<void> invoker;

    /// <summary>The request for a twin from which the script has returned last.</summary>
    internal static MethodSigScript LastTwinRequest { get; private set; }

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

    private static LongPtr PushForTwin(MethodSigScript request)
    {
        PushInvoke();
        LastTwinRequest = request;
        try
        {
            return SharedInvokeStack.Fetch<LongPtr>();
        }
        catch (IndexOutOfRangeException error)
        {
            error.WithCause($"the script has not answered {request} with a twin of 8 bytes");
            throw;
        }
    }

    private static MemoryStore Begin(MethodSigScript id)
    {
        MemoryStore store = SharedInvokeStack.BeforePush();
        store.Write(id);
        return store;
    }
}
