using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Tulk;

namespace NativeBridge;

/// <summary>The protocol's integer code for callers that have no code of their own.</summary>
internal static unsafe class IntegerCode
{
    // The runtime starts within the first call of this library and ends the process when that call has a buffer on its stack.
    [UnmanagedCallersOnly(EntryPoint = "DynamicInteger_Encode")]
    private static void Encode(long value, byte* buffer, int* size) => EncodeAside(value, buffer, size);

    // The target may hold only the 5 bytes that an int32 needs, so the code is made aside.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void EncodeAside(long value, byte* buffer, int* size)
    {
        Span<byte> code = stackalloc byte[DynamicInteger.MaxBytes];
        *size = DynamicInteger.Encode(value, code);
        code[..*size].CopyTo(new Span<byte>(buffer, *size));
    }

    /// <summary>Nothing used means that the code is cut or too long.</summary>
    [UnmanagedCallersOnly(EntryPoint = "DynamicInteger_Decode")]
    private static long Decode(byte* buffer, int bufferSize, int* used)
    {
        DynamicInteger.TryDecode(new ReadOnlySpan<byte>(buffer, Math.Max(bufferSize, 0)), out long value, out *used);
        return value;
    }
}
