using System.Runtime.InteropServices;
using static Ferrow.DataLinkNative;

namespace Ferrow;

/// <summary>
/// Owns one reference to a native value, until it is disposed: by the scoped frame in which it was made, by hand, or at
/// the latest by the garbage collector. A released wrapper must not be used.
/// </summary>
public abstract unsafe class DataLinkValue : IDisposable
{
    public const string dll = "tamber_kovabridge";

    protected nint native_value_p;

    /// <summary>Takes over the caller's reference, or takes one of its own.</summary>
    protected DataLinkValue(nint handle, bool retain) => native_value_p = retain ? dlink_retain(handle) : handle;

    ~DataLinkValue() => Release();

    public DataLinkType Type
    {
        get
        {
            int type = dlink_get_type(native_value_p);
            GC.KeepAlive(this); // else the collector may release the handle during the call
            return (DataLinkType)type;
        }
    }

    public nint NativePtr => native_value_p;

    /// <summary>One of the few wrappers that everybody uses for the whole run: releasing it has no effect.</summary>
    private protected virtual bool IsShared => false;

    /// <summary>
    /// Wraps a handle and puts the wrapper into the current frame. Null for 0 and for a kind without a wrapper, whose
    /// reference is then released if it was handed over.
    /// </summary>
    public static DataLinkValue? FromNative(nint handle, bool retain)
    {
        if (handle == 0)
            return null;
        DataLinkValue? value = (DataLinkType)dlink_get_type(handle) switch
        {
            DataLinkType.Null => new DataLinkNull(handle, retain),
            DataLinkType.Boolean => new DataLinkBoolean(handle, retain),
            DataLinkType.Int64 => new DataLinkInt64(handle, retain),
            DataLinkType.Double => new DataLinkDouble(handle, retain),
            DataLinkType.String => new DataLinkString(handle, retain),
            DataLinkType.Array => new DataLinkArray(handle, retain),
            DataLinkType.Object => new DataLinkDictionary(handle, retain),
            _ => null,
        };
        if (value is null && !retain)
            dlink_release(handle);
        return ScopedFrame.AddObject(value);
    }

    public static DataLinkNull Null() => DataLinkNull.Null;

    public static DataLinkBoolean Boolean(bool value) => value ? DataLinkBoolean.True : DataLinkBoolean.False;

    public static DataLinkInt64 Int64(long value) => ScopedFrame.AddObject(new DataLinkInt64(value));

    public static DataLinkDouble Double(double value) => ScopedFrame.AddObject(new DataLinkDouble(value));

    public static DataLinkString String(string? text) => ScopedFrame.AddObject(new DataLinkString(text));

    public static DataLinkString StringUnicode(nint text, int count) =>
        ScopedFrame.AddObject(new DataLinkString(dlink_new_string_from_span((char*)text, count), retain: false));

    public static DataLinkString StringUTF8(nint text) =>
        ScopedFrame.AddObject(new DataLinkString(dlink_new_string_utf8((byte*)text), retain: false));

    public static DataLinkArray Array(int capacity) => ScopedFrame.AddObject(new DataLinkArray(capacity));

    public static DataLinkDictionary Object(int capacity) => ScopedFrame.AddObject(new DataLinkDictionary(capacity));

    /// <summary>Null when the text is not JSON.</summary>
    public static DataLinkValue? FromJSONString(string text)
    {
        nint copy = StringConverter.ToUTF8Ptr(text);
        nint json = dlink_new_string_utf8((byte*)copy);
        Marshal.FreeHGlobal(copy);
        nint tree = dlink_json_parse(json);
        dlink_release(json);
        return FromNative(tree, retain: false);
    }

    public static DataLinkValue? FromJSONString(DataLinkString text)
    {
        nint tree = dlink_json_parse(text.native_value_p);
        GC.KeepAlive(text);
        return FromNative(tree, retain: false);
    }

    /// <summary>Takes the hybrid string; null when it is empty.</summary>
    public static DataLinkValue? FromJSONString(HybridString text) =>
        text.TakeDataLink() is { } taken ? FromJSONString(taken) : null;

    /// <summary>The library's list of living values. Two equal lists mean that nothing leaked between them.</summary>
    public static string? Dump()
    {
        byte* text = dlink_dump_refs();
        string? dump = StringConverter.PtrToStringUTF8((nint)text);
        dlink_raw_free(text);
        return dump;
    }

    public string ToJSONString(bool beautify)
    {
        nint json = dlink_json_stringify(native_value_p, beautify ? 1 : 0);
        GC.KeepAlive(this);
        string text = DataLinkString.UTF16PtrToString(json);
        dlink_release(json);
        return text;
    }

    /// <summary>A second wrapper of the same native value, in the current frame.</summary>
    public DataLinkValue? ShallowCopy()
    {
        DataLinkValue? copy = FromNative(native_value_p, retain: true);
        GC.KeepAlive(this);
        return copy;
    }

    public override string ToString() => ToJSONString(false);

    public void Release()
    {
        nint handle = native_value_p;
        if (handle == 0 || IsShared)
            return;
        native_value_p = 0;
        dlink_release(handle);
    }

    public void Dispose()
    {
        Release();
        GC.SuppressFinalize(this);
    }
}
