/*
 * Wraps one unsigned 64-bit address as a raw value that a MemoryStore can read and write, that
 * compares by its number and that prints in hexadecimal.
 */
using System.Runtime.InteropServices;

namespace Tulk;

/// <summary>An address in the script's memory, mostly that of an object's script-side twin; 0 for none.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly struct LongPtr(ulong value) : IEquatable<LongPtr>
{
    /// <summary>
    /// The only field, so the struct is exactly 8 bytes; ReadBlockName takes it whole, and another
    /// field would shift the bytes read after it.
    /// </summary>
    public readonly ulong pointer = value;

    public unsafe LongPtr(void* address)
        : this((ulong)address)
    {
    }

    public static implicit operator LongPtr(ulong value) => new(value);

    public static explicit operator ulong(LongPtr value) => value.pointer;

    public static bool operator ==(LongPtr left, LongPtr right) => left.pointer == right.pointer;

    public static bool operator !=(LongPtr left, LongPtr right) => left.pointer != right.pointer;

    public static bool operator ==(LongPtr left, ulong right) => left.pointer == right;

    public static bool operator !=(LongPtr left, ulong right) => left.pointer != right;

    public bool Equals(LongPtr other) => pointer == other.pointer;

    public override bool Equals(object? other) => other is LongPtr same && same.pointer == pointer;

    public override int GetHashCode() => pointer.GetHashCode();

    /// <summary>
    /// Has no padding: 255 gives 0xff and 0 gives 0x0.
    /// </summary>
    public override string ToString() => $"0x{pointer:x}";
}
