namespace Tulk.Impl;

public static partial class AudioImpl
{
    public static partial void Bind();

    /// nothing
    private static void Audio_SystemStart(MemoryStore store)
    {
        // The audio starts by itself, with the engine.
    }
}
