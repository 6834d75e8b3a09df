using System.Runtime.InteropServices;
using System.Text;
using Tulk;

namespace NativeBridge;

/// <summary>Loads the script library and carries its calls to the host or to the engine.</summary>
internal static unsafe class Bridge
{
    private static readonly BridgeApi* s_api = CreateApi();
    private static delegate* unmanaged<void> s_host;
    private static delegate* unmanaged<void> s_engine;

    /// <summary>
    /// A set-up may follow another without a reset in between. Script libraries are never closed: a library that was
    /// compiled ahead of time cannot be.
    /// </summary>
    [UnmanagedCallersOnly(EntryPoint = "NativeBridge_Setup")]
    private static int Setup(nint* entryPoints, nint* bridgeEntry, nint* scriptEntry, byte* path, int pathLength)
    {
        *bridgeEntry = 0;
        *scriptEntry = 0;
        string file = Encoding.UTF8.GetString(path, pathLength);
        delegate* unmanaged<BridgeApi*, nint> setupScript;
        try
        {
            setupScript = (delegate* unmanaged<BridgeApi*, nint>)NativeLibrary.GetExport(NativeLibrary.Load(file), "Script_Setup");
        }
        catch (Exception error) when (error is DllNotFoundException or BadImageFormatException or EntryPointNotFoundException)
        {
            string reason = error.Message.TrimEnd().Split('\n')[^1]; // advice on the loader's tools comes before it
            Console.Error.WriteLine($"error: The script library cannot be used. {reason}");
            return 0;
        }

        s_host = (delegate* unmanaged<void>)entryPoints[0];
        s_engine = (delegate* unmanaged<void>)entryPoints[1];
        *bridgeEntry = (nint)(delegate* unmanaged<void>)&Services.Serve;
        *scriptEntry = setupScript(s_api);
        return 1;
    }

    [UnmanagedCallersOnly(EntryPoint = "NativeBridge_Reset")]
    private static void Reset()
    {
        s_host = null;
        s_engine = null;
    }

    /// <summary>How the engine reaches the stack: the same table that the script gets.</summary>
    [UnmanagedCallersOnly(EntryPoint = "StackAlloc_GetMethodPointers")]
    private static nint GetMethodPointers() => (nint)s_api;

    // A message without an id goes to the host, which reports it. After a reset nobody is there to answer.
    [UnmanagedCallersOnly]
    private static void Call()
    {
        BridgeStack* message = SharedStack.Message;
        bool toEngine = message->Length >= sizeof(int) && CallRoutes.IsServedByEngine(*(int*)message->Bytes);
        delegate* unmanaged<void> entry = toEngine ? s_engine : s_host;
        if (entry != null)
            entry();
    }

    private static BridgeApi* CreateApi()
    {
        var api = (BridgeApi*)NativeMemory.Alloc((nuint)sizeof(BridgeApi));
        *api = new BridgeApi
        {
            Size = sizeof(BridgeApi),
            Stack = SharedStack.Message,
            Reserve = &SharedStack.Reserve,
            Call = &Call,
            CallBridge = &Services.Serve,
        };
        return api;
    }
}
