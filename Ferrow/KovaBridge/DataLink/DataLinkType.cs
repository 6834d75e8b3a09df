namespace Ferrow;

/// <summary>The kinds of a native value, as the device-side library reports them.</summary>
public enum DataLinkType
{
    Unknown = -1,
    Null = 0,
    Boolean = 1,
    Int64 = 2,
    Double = 3,
    String = 4,
    Array = 5,
    Object = 6,
    Bytes = 7,
}
