using System.Runtime.InteropServices;
using System.Text;
using Engine;
using Tulk;
using Tulk.Internal;

namespace Benchmarks;

/// <summary>
/// A call of the script with one handle and an int32 answer, there and back, beside a bare call on the same way: from
/// this program into the script library, through the native bridge into this program, and back.
/// </summary>
internal static unsafe class ScriptCallBenchmark
{
    private const int Calls = 100_000;
    private static delegate* unmanaged<int, int, int> s_ask;

    internal static void Run()
    {
        App.NativeLibraryPath = Path.Combine(AppContext.BaseDirectory, "scripts", "caller");
        s_ask = (delegate* unmanaged<int, int, int>)NativeLibrary.GetExport(NativeLibrary.Load(EnginePath.script), "Caller_Ask");

        ConnectBare();
        Measure.Report("bare call", Calls, () => Ask(MethodSigCS.GO_GetLayer, 0, expected: -1));

        ManagedInvokeBridge.Setup();
        var gameObject = new GameObject("asked") { Layer = 7 };
        var wrapper = new GameObjectWrapper(gameObject, 1);
        Measure.Report("host call", Calls, () => Ask(MethodSigCS.GO_GetLayer, wrapper.managed_token, expected: 7));
        Measure.Report("engine call", Calls, () => Ask(MethodSigCS.Transform_GetChildCount, gameObject.InstanceId, expected: 0));
        ManagedInvokeBridge.Release(skip_script_release: false);
    }

    private static void Ask(MethodSigCS id, int handle, int expected)
    {
        for (int i = 0; i < Calls; i++)
        {
            if (s_ask((int)id, handle) != expected)
                throw new InvalidOperationException($"{id} was not answered as expected.");
        }
    }

    /// <summary>The same libraries with an entry point that does nothing.</summary>
    private static void ConnectBare()
    {
        nint* entryPoints = stackalloc nint[3];
        entryPoints[0] = (nint)(delegate* unmanaged<void>)&DoNothing;
        byte[] path = Encoding.UTF8.GetBytes(EnginePath.script);
        fixed (byte* bytes = path)
            Native.NativeBridge_Setup((nint)entryPoints, out _, out _, bytes, path.Length);
    }

    [UnmanagedCallersOnly]
    private static void DoNothing()
    {
    }
}
