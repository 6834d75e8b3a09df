namespace Device.Values;

/// <summary>Gives the same string for the same key, so that reading a key from native memory allocates nothing. Any thread.</summary>
internal static class KeyCache
{
    private const int MaximumCount = 1024; // keys that are made up as the game runs stay outside

    private static readonly Lock Gate = new();
    private static readonly HashSet<string> Keys = new(StringComparer.Ordinal);
    private static readonly HashSet<string>.AlternateLookup<ReadOnlySpan<char>> Lookup = Keys.GetAlternateLookup<ReadOnlySpan<char>>();

    internal static string Get(ReadOnlySpan<char> key)
    {
        lock (Gate)
        {
            if (Lookup.TryGetValue(key, out string? known))
                return known;
            string added = key.ToString();
            if (Keys.Count < MaximumCount)
                Keys.Add(added);
            return added;
        }
    }
}
