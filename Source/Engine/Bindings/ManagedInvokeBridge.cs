using System.Runtime.InteropServices;
using System.Text;
using Engine;
using Tulk.Internal;

namespace Tulk;

/// <summary>The channel between the system and the script library. Main thread only.</summary>
public static unsafe partial class ManagedInvokeBridge
{
    /// <summary>From the end of a successful set-up until the release.</summary>
    public static bool setup;

    /// <summary>Counts the set-ups. What was begun for one script and ends later must not reach the next one.</summary>
    internal static int session { get; private set; }

    /// <summary>The handler of each <see cref="MethodSigCS"/> id; the slot of its Count stays empty.</summary>
    private static Action<MemoryStore>?[]? managed_implements;

    /// <summary>
    /// Loads the script library and starts it. When a step fails, the reason is logged, nothing stays set up and the
    /// set-up can be tried again.
    /// </summary>
    public static bool Setup()
    {
        try
        {
            if (Connect())
            {
                setup = true;
                session++;
                InvokerForScript.ApplicationStart();
                return true;
            }
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }

        Log.Error("ManagedInvokeBridge::Setup failed!");
        Release(skip_script_release: false);
        return false;
    }

    /// <summary>Ends the script and forgets everything that the set-up made.</summary>
    public static void Release(bool skip_script_release)
    {
        if (setup)
        {
            if (!skip_script_release)
                InvokerForScript.ApplicationStop();
            Native.NativeBridge_Reset();
            setup = false;
        }

        InvokerForBridge.Release();
        InvokerForScript.Release();
        SharedInvokeStack.Release();
        managed_implements = null;
        BindingObjectManager.DropAll();
    }

    /// <summary>Whether the script of a session is still the one that runs.</summary>
    internal static bool IsSession(int number) => setup && session == number;

    /// <summary>Handlers read all arguments from the store, then act, and answer last.</summary>
    public static void Bind(MethodSigCS sig, Action<MemoryStore> fx) => managed_implements![(int)sig] = fx;

    internal static bool IsBound(MethodSigCS sig) => managed_implements?[(int)sig] != null;

    private static bool Connect()
    {
        BindingObjectManager.Reset();
        managed_implements = new Action<MemoryStore>?[(int)MethodSigCS.Count + 1];
        __BindImplements();

        string script = EnginePath.script;
        Log.Info($"Begin load script library :: {script}, exists :: {File.Exists(script)}");
        if (!LoadScript(script, out nint bridgeInvoker, out nint scriptInvoker))
            return false;
        IntegerCode.Adopt(&Native.DynamicInteger_Encode, &Native.DynamicInteger_Decode);
        return InvokerForBridge.Setup(bridgeInvoker)
            && InvokerForScript.Setup(scriptInvoker)
            && SharedInvokeStack.Setup()
            && UGC.Start(Native.StackAlloc_GetMethodPointers());
    }

    private static bool LoadScript(string file, out nint bridgeInvoker, out nint scriptInvoker)
    {
        nint[] entryPoints = GC.AllocateArray<nint>(3, pinned: true);
        entryPoints[0] = (nint)(delegate* unmanaged<void>)&__Invoker;
        entryPoints[1] = UGC.GetBindingInvoker();

        byte[] path = Encoding.UTF8.GetBytes(file);
        bool loaded;
        fixed (byte* bytes = path)
            loaded = Native.NativeBridge_Setup(PointerPack.GetPointerPackInstance(entryPoints), out bridgeInvoker, out scriptInvoker, bytes, path.Length);

        GC.KeepAlive(entryPoints); // the native bridge has taken them
        return loaded;
    }

    /// <summary>Every call of the script comes in here. No error leaves: it is logged, and the call has no answer.</summary>
    [UnmanagedCallersOnly]
    private static void __Invoker()
    {
        var id = MethodSigCS.Unknow;
        try
        {
            MemoryStore store = SharedInvokeStack.FetchBack();
            if (CallListing.Output is not null)
                CallListing.NoteFromScript(SharedInvokeStack.Message);
            id = store.Read<MethodSigCS>();
            Action<MemoryStore>? handler = managed_implements![(int)id];
            if (handler == null)
                Log.Error($"Nobody serves the script's call {id}.");
            else
                handler(store);
        }
        catch (Exception error)
        {
            Log.Error($"The script's call {id} failed. {error.Describe(GuessCause(id, error))}");
        }
    }

    /// <summary>Handlers use what a handle names without testing it, so these two errors mostly tell of a wrong one.</summary>
    private static string? GuessCause(MethodSigCS id, Exception error) => error switch
    {
        IndexOutOfRangeException when (uint)id > (uint)MethodSigCS.Count => "there is no call of that number",
        IndexOutOfRangeException => "a handle is negative, or an index is beyond its list",
        NullReferenceException => "a handle is 0, freed or of another kind, or its object was destroyed",
        _ => null,
    };
}
