/*
 * Measures what a message costs on its way from a native caller through the bridge to the engine
 * and back. Run loads the caller's library and first times calls to an entry point that does
 * nothing, as the base for comparison. It then sets the real bridge up and times questions through
 * Ask and setters through Set. At the end it checks that the last values reached the objects, so
 * that calls without effect cannot pass as fast ones.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Engine;
using Tulk;
using Tulk.Internal;

namespace Benchmarks;

/// <summary>
/// Calls of the script, there and back, beside a bare call on the same way: from this program into the script library,
/// through the native bridge into this program, and back. Each setter gets another value each time.
/// </summary>
internal static unsafe class ScriptCallBenchmark
{
    private const int Calls = 100_000;
    /// <summary>
    /// Takes the address of a message and its length in bytes, and returns the answer as an int.
    /// </summary>
    private static delegate* unmanaged<void*, int, int> s_send;

    /// <summary>
    /// These structs are sent as raw bytes, so the order and types of their fields are the
    /// message's format.
    /// </summary>
    private record struct Question(MethodSigCS Id, int Object);

    private record struct SetPosition(MethodSigCS Id, int Object, Vector3 Value);

    private record struct SetFloat(MethodSigCS Id, int Material, int Property, float Value);

    private record struct SetColor(MethodSigCS Id, int Material, int Property, Color Value);

    internal static void Run()
    {
        // Set before EnginePath.script is read and the library loaded.
        App.NativeLibraryPath = Path.Combine(AppContext.BaseDirectory, "scripts", "caller");
        s_send = (delegate* unmanaged<void*, int, int>)NativeLibrary.GetExport(NativeLibrary.Load(EnginePath.script), "Caller_Send");

        // Must come before the real Setup, or the bare call would not be bare. With nobody
        // answering, -1 is expected.
        ConnectBare();
        Measure.Report("bare call", Calls, () => Ask(MethodSigCS.GO_GetLayer, 0, expected: -1));

        ManagedInvokeBridge.Setup();
        // Layer 7 differs from both the bare call's -1 and a default of 0, so a right answer
        // proves that the object was reached.
        var gameObject = new GameObject("asked") { Layer = 7 };
        var wrapper = new GameObjectWrapper(gameObject, 1);
        Measure.Report("host call", Calls, () => Ask(MethodSigCS.GO_GetLayer, wrapper.managed_token, expected: 7));
        Measure.Report("engine call", Calls, () => Ask(MethodSigCS.Transform_GetChildCount, gameObject.InstanceId, expected: 0));

        var material = new Material(Shader.Find("Drovan/Lit")!);
        int smoothness = Shader.PropertyToId("_Smoothness"), color = Shader.PropertyToId("_BaseColor");
        int place = gameObject.InstanceId, surface = material.InstanceId;
        Measure.Report("set a position", Calls, () => Set(i => new SetPosition(MethodSigCS.Transform_SetPosition, place, new Vector3(i))));
        Measure.Report("set a float property", Calls, () => Set(i => new SetFloat(MethodSigCS.Asset_Material_SetFloat, surface, smoothness, i)));
        Measure.Report("set a colour", Calls, () => Set(i => new SetColor(MethodSigCS.Asset_Material_SetColor, surface, color, new Color(i, i, i))));
        // The last call of a batch sends 99,999, which a float holds exactly, so comparing without
        // a tolerance works.
        if (gameObject.Transform.Position.X != Calls - 1 || material.GetFloat(smoothness) != Calls - 1 || material.GetColor(color).R != Calls - 1)
            throw new InvalidOperationException("The values did not arrive.");
        ManagedInvokeBridge.Release(skip_script_release: false);
    }

    private static void Ask(MethodSigCS id, int handle, int expected)
    {
        for (int i = 0; i < Calls; i++)
        {
            var question = new Question(id, handle);
            if (s_send(&question, sizeof(Question)) != expected)
                throw new InvalidOperationException($"{id} was not answered as expected.");
        }
    }

    /// <summary>
    /// The unmanaged constraint allows sizeof and the address of the local, which lives on the
    /// stack and needs no pinning. Making the message is part of the measured time.
    /// </summary>
    private static void Set<T>(Func<int, T> makeCall) where T : unmanaged
    {
        for (int i = 0; i < Calls; i++)
        {
            T call = makeCall(i);
            s_send(&call, sizeof(T));
        }
    }

    /// <summary>The same libraries with an entry point that does nothing.</summary>
    private static void ConnectBare()
    {
        // Just the first entry is set, to DoNothing. The path goes over as UTF-8 with its length
        // and is pinned during the call.
        nint* entryPoints = stackalloc nint[3];
        entryPoints[0] = (nint)(delegate* unmanaged<void>)&DoNothing;
        byte[] path = Encoding.UTF8.GetBytes(EnginePath.script);
        fixed (byte* bytes = path)
            Native.NativeBridge_Setup((nint)entryPoints, out _, out _, bytes, path.Length);
    }

    /// <summary>
    /// The attribute lets native code call the method through its address; C# code may not call it
    /// directly.
    /// </summary>
    [UnmanagedCallersOnly]
    private static void DoNothing()
    {
    }
}
