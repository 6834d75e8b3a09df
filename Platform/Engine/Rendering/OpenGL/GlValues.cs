using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering.OpenGL;

internal enum GlComponent
{
    Float,
    Int,
    UInt,
}

/// <summary>The type of a uniform: what its components are, how many a column has and how many columns there are.</summary>
internal readonly record struct GlValueType(GlComponent Component, int Rows, int Columns = 1);

/// <summary>Brings property values into the types that shaders declare.</summary>
internal static class GlValues
{
    /// <summary>
    /// Writes an array of up to <paramref name="count"/> elements; strides are in words. Elements that the value lacks stay
    /// as they are. Floats keep their bits, since some carry whole numbers in them. The target is never read: it may be
    /// memory that is mapped for writing only.
    /// </summary>
    internal static void Write(in PropertyValue value, GlValueType type, int count, int elementStride, int columnStride, Span<uint> target)
    {
        ReadOnlySpan<uint> source = value.Words;
        Span<uint> color = stackalloc uint[4];
        int sourceColumns = value.Kind is PropertyKind.Matrix or PropertyKind.MatrixArray ? 4 : 1;
        int sourceRows = value.Kind switch
        {
            PropertyKind.Float or PropertyKind.FloatArray or PropertyKind.Integer => 1,
            _ => 4,
        };

        // Plain numbers may also fill the parts of a vector: a list of three integers is an ivec3.
        if (sourceRows == 1 && type.Rows > 1 && source.Length > 1)
            sourceRows = type.Rows;
        bool fromInteger = value.Kind == PropertyKind.Integer;
        int sourceStride = sourceRows * sourceColumns;
        int available = Math.Min(count, source.Length / sourceStride);
        for (int element = 0; element < available; element++)
        {
            for (int column = 0; column < Math.Min(type.Columns, sourceColumns); column++)
            {
                scoped ReadOnlySpan<uint> from = source.Slice(element * sourceStride + column * sourceRows, sourceRows);
                if (value.Kind == PropertyKind.Color && type.Rows >= 3)
                    from = ToProject(from, color);
                Span<uint> to = target[(element * elementStride + column * columnStride)..];
                for (int row = 0; row < Math.Min(type.Rows, sourceRows); row++)
                    to[row] = Convert(from[row], fromInteger, type.Component);
            }
        }
    }

    private static uint Convert(uint word, bool fromInteger, GlComponent to) => (fromInteger, to) switch
    {
        (true, GlComponent.Float) => BitConverter.SingleToUInt32Bits((int)word),
        (false, GlComponent.Int) => (uint)(int)BitConverter.UInt32BitsToSingle(word),
        (false, GlComponent.UInt) => (uint)BitConverter.UInt32BitsToSingle(word),
        _ => word,
    };

    private static ReadOnlySpan<uint> ToProject(ReadOnlySpan<uint> color, Span<uint> room)
    {
        MemoryMarshal.Cast<uint, Vector4>(room)[0] = ColorSpaces.ToProject(MemoryMarshal.Cast<uint, Vector4>(color)[0]);
        return room;
    }
}
