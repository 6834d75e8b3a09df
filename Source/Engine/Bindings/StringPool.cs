using Engine;

namespace Tulk;

/// <summary>
/// Strings that the script passes again and again, decoded once. The script names a string by the hash and the byte
/// length of its UTF-8 form; bytes are never compared. Entries stay for the life of the process. Main thread only.
/// </summary>
public static partial class StringPool
{
    /// <summary>Longer strings are one-off texts: they are decoded each time and never kept.</summary>
    private const int MaxPooledBytes = 512;

    private static readonly Dictionary<ulong, string> map = [];

    public static partial void Bind();

    /// <summary>The address is looked at only when the string is not in the pool.</summary>
    public static string Query(int hash, int len, LongPtr data)
    {
        if (len == 0)
            return "";
        if (IsTooLong(len))
            return Decode(len, data);

        ulong key = KeyOf(hash, len);
        if (!map.TryGetValue(key, out string? value))
        {
            value = Decode(len, data);
            map.Add(key, value);
        }
        return value;
    }

    /// <summary>The string that came first under a hash and a length stays.</summary>
    public static void Add(int hash, int len, LongPtr data)
    {
        if (IsTooLong(len))
            return;
        ulong key = KeyOf(hash, len);
        if (!map.ContainsKey(key))
            map.Add(key, Decode(len, data));
    }

    /// pooled text
    private static void StringPool_Add(MemoryStore store)
    {
        (LongPtr data, int len) = store.ReadBlockName(addressFirst: true);
        Add(store.Read<int>(), len, data);
    }

    private static bool IsTooLong(int len)
    {
        if (len <= MaxPooledBytes)
            return false;
        Log.Warning("String is too big, fallback to gc mode");
        return true;
    }

    private static ulong KeyOf(int hash, int len) => (ulong)(uint)len << 32 | (uint)hash;

    private static string Decode(int len, LongPtr data) => Utf8Text.Decode(ScriptMemory.View<byte>(data, len));
}
