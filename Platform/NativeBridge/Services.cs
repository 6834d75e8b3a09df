using System.Runtime.InteropServices;
using Tulk;

namespace NativeBridge;

/// <summary>
/// The bridge's own services. Games here have files and sockets of their own, so only the host's tick is served, and
/// it has nothing to do.
/// </summary>
internal static unsafe class Services
{
    [UnmanagedCallersOnly]
    internal static void Serve()
    {
        BridgeStack* message = SharedStack.Message;
        int id = message->Length >= sizeof(int) ? *(int*)message->Bytes : -1;
        if (id != (int)MethodSigBridge.OnEngineTick)
            Console.Error.WriteLine($"error: The native bridge does not serve {(MethodSigBridge)id}.");
    }
}
