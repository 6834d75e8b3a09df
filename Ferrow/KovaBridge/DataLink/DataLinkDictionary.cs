using System.Runtime.InteropServices;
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
        var entries = new List<KeyValuePair<string, DataLinkValue?>>(dlink_dictionary_get_size(native_value_p));
        GCHandle context = GCHandle.Alloc(entries);
        try
        {
            dlink_dictionary_enumerate(native_value_p, GCHandle.ToIntPtr(context), &Enumerate);
        }
        finally
        {
            context.Free();
        }
        GC.KeepAlive(this);
        return entries;
    }

    /// <summary>The library lends the value for the call.</summary>
    [UnmanagedCallersOnly]
    private static int Enumerate(nint context, char* key, nint value)
    {
        var entries = (List<KeyValuePair<string, DataLinkValue?>>)GCHandle.FromIntPtr(context).Target!;
        entries.Add(new(new string(key), FromNative(value, retain: true)));
        return 0;
    }
}
