namespace Tulk;

/// <summary>The channel between the system and the script library.</summary>
public static partial class ManagedInvokeBridge
{
    /// <summary>From the end of a successful set-up until the release.</summary>
    public static bool setup;

    /// <summary>The handler of each <see cref="MethodSigCS"/> id; the slot of its Count stays empty.</summary>
    private static Action<MemoryStore>?[] managed_implements = new Action<MemoryStore>?[(int)MethodSigCS.Count + 1];

    /// <summary>Handlers read all arguments from the store, then act, and answer last.</summary>
    public static void Bind(MethodSigCS sig, Action<MemoryStore> fx) => managed_implements[(int)sig] = fx;
}
