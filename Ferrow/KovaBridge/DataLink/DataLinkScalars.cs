using System.Globalization;
using static Ferrow.DataLinkNative;

namespace Ferrow;

public sealed class DataLinkNull : DataLinkValue
{
    public static new readonly DataLinkNull Null = new();

    public static readonly string ValueString = "null";

    public DataLinkNull() : base(dlink_new_null(), retain: false)
    {
    }

    internal DataLinkNull(nint handle, bool retain) : base(handle, retain)
    {
    }

    public object? Value => null;

    private protected override bool IsShared => ReferenceEquals(this, Null);

    public override string ToString() => ValueString;
}

public sealed class DataLinkBoolean : DataLinkValue
{
    public static readonly DataLinkBoolean True = new(true);

    public static readonly DataLinkBoolean False = new(false);

    public static readonly string ValueStringTrue = "true";

    public static readonly string ValueStringFalse = "false";

    public DataLinkBoolean(bool value) : base(dlink_new_boolean(value ? 1 : 0), retain: false)
    {
    }

    internal DataLinkBoolean(nint handle, bool retain) : base(handle, retain)
    {
    }

    public bool Value
    {
        get
        {
            int value = dlink_get_boolean(native_value_p);
            GC.KeepAlive(this);
            return value != 0;
        }
    }

    private protected override bool IsShared => ReferenceEquals(this, True) || ReferenceEquals(this, False);

    public override string ToString() => Value ? ValueStringTrue : ValueStringFalse;
}

public sealed class DataLinkInt64 : DataLinkValue
{
    public DataLinkInt64(long value) : base(dlink_new_int64(value), retain: false)
    {
    }

    internal DataLinkInt64(nint handle, bool retain) : base(handle, retain)
    {
    }

    public long Value
    {
        get
        {
            long value = dlink_get_int64(native_value_p);
            GC.KeepAlive(this);
            return value;
        }
    }

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}

public sealed class DataLinkDouble : DataLinkValue
{
    public DataLinkDouble(double value) : base(dlink_new_double(value), retain: false)
    {
    }

    internal DataLinkDouble(nint handle, bool retain) : base(handle, retain)
    {
    }

    public double Value
    {
        get
        {
            double value = dlink_get_double(native_value_p);
            GC.KeepAlive(this);
            return value;
        }
    }

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
