using System.Numerics;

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
    /// as they are. Floats keep their bits, since some carry whole numbers in them.
    /// </summary>
    internal static void Write(in PropertyValue value, GlValueType type, int count, int elementStride, int columnStride, Span<uint> target)
    {
        ReadOnlySpan<uint> source = value.Words;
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
                ReadOnlySpan<uint> from = source.Slice(element * sourceStride + column * sourceRows, sourceRows);
                Span<uint> to = target[(element * elementStride + column * columnStride)..];
                for (int row = 0; row < Math.Min(type.Rows, sourceRows); row++)
                    to[row] = Convert(from[row], fromInteger, type.Component);
                if (value.Kind == PropertyKind.Color)
                    ToProject(to[..Math.Min(type.Rows, 4)]);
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

    private static void ToProject(Span<uint> color)
    {
        if (color.Length < 3)
            return;
        Vector4 converted = ColorSpaces.ToProject(new Vector4(
            BitConverter.UInt32BitsToSingle(color[0]), BitConverter.UInt32BitsToSingle(color[1]), BitConverter.UInt32BitsToSingle(color[2]), 1));
        for (int i = 0; i < 3; i++)
            color[i] = BitConverter.SingleToUInt32Bits(converted[i]);
    }
}
