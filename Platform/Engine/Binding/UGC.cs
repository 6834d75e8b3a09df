using Tulk;

namespace Engine;

/// <summary>The engine's two hooks for the script binding, used when the system is set up.</summary>
public static unsafe class UGC
{
    /// <summary>Serves the script's calls that go to the engine itself.</summary>
    public static nint GetBindingInvoker() => EngineCalls.EntryPoint;

    /// <summary>Takes the way to the shared stack. False when there is none.</summary>
    public static bool Start(nint stack_ptrs) => EngineCalls.Connect((BridgeApi*)stack_ptrs);
}
