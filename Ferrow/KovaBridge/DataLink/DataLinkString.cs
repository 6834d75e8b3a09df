using static Ferrow.DataLinkNative;

namespace Ferrow;

public sealed unsafe class DataLinkString : DataLinkValue
{
    /// <summary>The text ends at its first NUL character, if it has one.</summary>
    public DataLinkString(string? text) : base(New(text), retain: false)
    {
    }

    internal DataLinkString(nint handle, bool retain) : base(handle, retain)
    {
    }

    public string Value
    {
        get
        {
            string text = UTF16PtrToString(native_value_p);
            GC.KeepAlive(this);
            return text;
        }
    }

    public override string ToString() => Value;

    /// <summary>The text of a native string value; empty when the library has none.</summary>
    internal static string UTF16PtrToString(nint handle)
    {
        char* copy = dlink_get_string(handle);
        if (copy == null)
            return "";
        string text = new(copy);
        dlink_raw_free(copy);
        return text;
    }

    private static nint New(string? text)
    {
        fixed (char* characters = text)
            return dlink_new_string(characters);
    }
}
