namespace Device.Values;

/// <summary>The kinds of a native value, with the numbers that the library reports.</summary>
internal enum ValueKind
{
    Unknown = -1,
    Null = 0,
    Boolean = 1,
    Int64 = 2,
    Double = 3,
    String = 4,
    Array = 5,
    Object = 6,
}
