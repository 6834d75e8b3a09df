using Engine;
using Tulk.Internal;

namespace Tulk;

/// <summary>
/// The integers of variable length as the native bridge codes them. Its usual code is built in here, which is much
/// faster than a native call; a bridge that has another one is asked for every value.
/// </summary>
internal static unsafe class IntegerCode
{
    private static delegate*<long, byte*, out int, void> _encode;
    private static delegate*<byte*, int, out int, long> _decode;

    /// <summary>Compares the bridge's code with the built-in one, at each change of a length and of a sign.</summary>
    internal static void Adopt(delegate*<long, byte*, out int, void> encode, delegate*<byte*, int, out int, long> decode)
    {
        _encode = null;
        _decode = null;
        for (int bit = 0; bit < 64; bit++)
        {
            long power = 1L << bit;
            if (IsBuiltIn(power, encode, decode) && IsBuiltIn(power - 1, encode, decode) && IsBuiltIn(-power, encode, decode) && IsBuiltIn(~power, encode, decode))
                continue;
            Log.Info("The native bridge has its own code for integers of variable length.");
            _encode = encode;
            _decode = decode;
            return;
        }
    }

    /// <inheritdoc cref="DynamicInteger.Encode"/>
    internal static int Encode(long value, Span<byte> target)
    {
        if (_encode == null)
            return DynamicInteger.Encode(value, target);
        fixed (byte* code = target)
        {
            _encode(value, code, out int size);
            return size;
        }
    }

    /// <summary>A cut code uses nothing.</summary>
    internal static bool TryDecode(ReadOnlySpan<byte> source, out long value, out int used)
    {
        if (_decode == null)
            return DynamicInteger.TryDecode(source, out value, out used);
        (value, used) = (0, 0);
        if (source.IsEmpty)
            return false;
        fixed (byte* code = source)
            value = _decode(code, source.Length, out used);
        return used > 0 && used <= source.Length;
    }

    private static bool IsBuiltIn(long value, delegate*<long, byte*, out int, void> encode, delegate*<byte*, int, out int, long> decode)
    {
        Span<byte> expected = stackalloc byte[DynamicInteger.MaxBytes];
        byte* code = stackalloc byte[DynamicInteger.MaxBytes];
        int length = DynamicInteger.Encode(value, expected);
        encode(value, code, out int size);
        return size == length && expected[..length].SequenceEqual(new ReadOnlySpan<byte>(code, length))
            && decode(code, length, out int used) == value && used == length;
    }
}
