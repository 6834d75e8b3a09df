namespace Tulk;

/// <summary>
/// The one door to memory that the script passes by address. The script vouches that the memory is there for the
/// time of the call; what can be told from the numbers alone is checked here.
/// </summary>
internal static unsafe class ScriptMemory
{
    /// <summary>The script's own elements, in place: valid during the call only.</summary>
    internal static Span<T> View<T>(LongPtr address, int count) where T : unmanaged
    {
        if (count < 0)
            throw new ArgumentOutOfRangeException(nameof(count), count, "The script passed a negative count with an address.");
        if (count > 0 && address == 0)
            throw new ArgumentException($"The script passed {count} elements at address 0.", nameof(address));
        return new Span<T>((void*)address.pointer, count);
    }
}
