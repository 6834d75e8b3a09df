/*
 * Packs flags into a float array through a view that reinterprets the same memory as uints, so no
 * bit is converted on the way. Resize must come before any indexing, because a default value has
 * no array and a capacity of 0. Copies of the struct share one array until a Resize that grows one
 * of them gives it its own.
 */
using System.Runtime.InteropServices;

namespace Drovan.Rendering;

/// <summary>Bits for shaders. They travel as the patterns of floats, 32 in each, which must never be used as numbers.</summary>
public struct ShaderBitArray
{
    private const int k_BitsPerElement = 32;
    private const int k_ElementShift = 5;
    private const int k_ElementMask = k_BitsPerElement - 1;
    private const int MostBitsShown = 4096;

    private float[]? m_Data;

    public readonly int elemLength => m_Data?.Length ?? 0;

    public readonly int bitCapacity => elemLength * k_BitsPerElement;

    public readonly float[]? data => m_Data;

    private readonly Span<uint> Words => MemoryMarshal.Cast<float, uint>(m_Data.AsSpan());

    public readonly bool this[int index]
    {
        get
        {
            (int element, int bit) = GetElementIndexAndBitOffset(index);
            return (Words[element] >> bit & 1) != 0;
        }
        // Can be readonly because it changes the array's content, not the field.
        set
        {
            (int element, int bit) = GetElementIndexAndBitOffset(index);
            Words[element] = value ? Words[element] | 1u << bit : Words[element] & ~(1u << bit);
        }
    }

    /// <summary>It only grows, and keeps its bits.</summary>
    public void Resize(int bitCount)
    {
        // Rounds up to whole elements: 33 bits give (33 + 31) / 32 = 2 elements, a capacity of 64.
        if (bitCount > bitCapacity)
            Array.Resize(ref m_Data, (bitCount + k_ElementMask) / k_BitsPerElement);
    }

    public readonly void Clear() => Words.Clear();

    /// <summary>Bit 0 first.</summary>
    public override readonly string ToString()
    {
        var digits = new char[Math.Min(bitCapacity, MostBitsShown)];
        for (int i = 0; i < digits.Length; i++)
            digits[i] = this[i] ? '1' : '0';
        return new string(digits);
    }

    /// <summary>
    /// Index 37 gives element 1, bit 5.
    /// </summary>
    private static (int Element, int Bit) GetElementIndexAndBitOffset(int index) => (index >> k_ElementShift, index & k_ElementMask);
}
