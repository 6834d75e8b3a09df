using System.Globalization;

namespace Ferrow;

/// <summary>
/// Brings the scalars beside text, boolean, int, long and double to one of these: enumerations and whole numbers to
/// long (to double beyond its range), other numbers to double, characters and dates to text. Never in the device's
/// language.
/// </summary>
internal static class ScalarKinds
{
    /// <summary>Null for what is no such scalar.</summary>
    internal static object? Widen(object value) => value switch
    {
        Enum member => ToNumber(member),
        float number => (double)number,
        byte or sbyte or short or ushort or uint => Convert.ToInt64(value, CultureInfo.InvariantCulture),
        ulong number => number <= long.MaxValue ? (long)number : (object)(double)number,
        decimal number => (double)number,
        char character => character.ToString(),
        DateTime date => date.ToString(CultureInfo.InvariantCulture),
        DateTimeOffset date => date.ToString(CultureInfo.InvariantCulture),
        _ => null,
    };

    internal static long ToNumber(Enum member) => member.GetTypeCode() == TypeCode.UInt64
        ? unchecked((long)Convert.ToUInt64(member, CultureInfo.InvariantCulture))
        : Convert.ToInt64(member, CultureInfo.InvariantCulture);
}
