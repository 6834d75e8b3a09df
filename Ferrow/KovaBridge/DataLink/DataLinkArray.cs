using static Ferrow.DataLinkNative;

namespace Ferrow;

public sealed class DataLinkArray : DataLinkValue
{
    public DataLinkArray(int capacity) : base(dlink_new_array(capacity), retain: false)
    {
    }

    internal DataLinkArray(nint handle, bool retain) : base(handle, retain)
    {
    }

    public int Count
    {
        get
        {
            int count = dlink_array_get_size(native_value_p);
            GC.KeepAlive(this);
            return count;
        }
    }

    public DataLinkValue? Get(int index)
    {
        nint item = dlink_array_get_value(native_value_p, index);
        GC.KeepAlive(this);
        return FromNative(item, retain: false);
    }

    public List<DataLinkValue?> GetValues()
    {
        int count = Count;
        var values = new List<DataLinkValue?>(count);
        for (int i = 0; i < count; i++)
            values.Add(Get(i));
        return values;
    }

    /// <summary>No value is added as a native null, so that the later items keep their places.</summary>
    public void Add(DataLinkValue? value)
    {
        value ??= DataLinkNull.Null;
        dlink_array_add_value(native_value_p, value.NativePtr);
        GC.KeepAlive(this);
        GC.KeepAlive(value);
    }
}
