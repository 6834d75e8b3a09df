using System.Runtime.InteropServices;
using Tulk;

namespace Engine;

/// <summary>
/// The script's calls that the engine serves itself, without the system: each area adds its own when it starts. Main
/// thread only.
/// </summary>
public static unsafe class EngineCalls
{
    /// <summary>Reads all arguments, then acts, then answers.</summary>
    public delegate void Handler(ref EngineCall call);

    private static readonly Handler?[] s_handlers = new Handler?[(int)MethodSigCS.Count];
    private static BridgeApi* s_api;

    internal static nint EntryPoint => (nint)(delegate* unmanaged<void>)&Invoke;

    static EngineCalls()
    {
        TransformCalls.Add();
        InputCalls.Add();
        CameraCalls.Add();
        RectTransformCalls.Add();
        TextCalls.Add();
        PhysicsCalls.Add();
        ShaderCalls.Add();
        MaterialCalls.Add();
        PropertyBlockCalls.Add();
        MeshCalls.Add();
        GraphicsCalls.Add();
        AnimatorCalls.Add();
        AnimationCalls.Add();
    }

    public static void Add(MethodSigCS id, Handler handler)
    {
        if (!CallRoutes.IsServedByEngine((int)id))
            throw new ArgumentException($"The system serves {id}, not the engine.", nameof(id));

        s_handlers[(int)id] = handler;
    }

    public static bool IsServed(MethodSigCS id) => s_handlers[(int)id] != null;

    internal static bool Connect(BridgeApi* api)
    {
        s_api = api;
        return api != null;
    }

    /// <summary>The native bridge sends only ids of the engine here. No error leaves: it is logged, without an answer.</summary>
    [UnmanagedCallersOnly]
    private static void Invoke()
    {
        var id = *(MethodSigCS*)s_api->Stack->Bytes;
        try
        {
            if (CallListing.Output is not null)
                CallListing.NoteFromScript(new ReadOnlySpan<byte>(s_api->Stack->Bytes, s_api->Stack->Length));
            var call = new EngineCall(s_api);
            if (s_handlers[(int)id] is { } handler)
                handler(ref call);
            else
                Log.Error($"Nobody serves the script's call {id}.");
        }
        catch (Exception error)
        {
            s_api->Stack->Position = -1; // half an answer is none
            Log.Error($"The script's call {id} failed. {error}");
        }
    }
}
