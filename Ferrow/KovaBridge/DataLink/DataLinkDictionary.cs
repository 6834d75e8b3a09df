using Engine.Json;
using static Ferrow.DataLinkNative;

namespace Ferrow;

public sealed unsafe class DataLinkDictionary : DataLinkValue
{
    public DataLinkDictionary(int capacity) : base(dlink_new_dictionary(capacity), retain: false)
    {
    }

    internal DataLinkDictionary(nint handle, bool retain) : base(handle, retain)
    {
    }

    /// <summary>Does nothing without a key or a value.</summary>
    public void Set(string? key, DataLinkValue? value)
    {
        if (key is null || value is null)
            return;
        fixed (char* characters = key)
            dlink_dictionary_set_value(native_value_p, characters, value.NativePtr);
        GC.KeepAlive(this);
        GC.KeepAlive(value);
    }

    public DataLinkValue? Get(string key)
    {
        nint value;
        fixed (char* characters = key)
            value = dlink_dictionary_get_value(native_value_p, characters);
        GC.KeepAlive(this);
        return FromNative(value, retain: false);
    }

    /// <summary>All entries in the library's order, their values in the current frame.</summary>
    public List<KeyValuePair<string, DataLinkValue?>> GetEntries()
    {
        using DataLinkTree.Entries entries = DataLinkTree.GetEntries(native_value_p);
        GC.KeepAlive(this);
        var wrapped = new List<KeyValuePair<string, DataLinkValue?>>(entries.List.Count);
        foreach ((string key, nint value) in entries.List)
            wrapped.Add(new(key, FromNative(value, retain: true)));
        return wrapped;
    }

    /// <summary>A copy of one entry; null when it is absent or null.</summary>
    internal JsonValue? GetJson(string key)
    {
        nint value;
        fixed (char* characters = key)
            value = dlink_dictionary_get_value(native_value_p, characters);
        GC.KeepAlive(this);
        return DataLinkTree.ReadAndRelease(value, 0);
    }
}
