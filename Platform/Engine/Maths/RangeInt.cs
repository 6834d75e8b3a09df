using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A run of whole numbers, such as the characters of a selection.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct RangeInt(int Start, int Length)
{
    public readonly int End => Start + Length;
}
