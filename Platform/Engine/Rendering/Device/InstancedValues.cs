/*
 * Packs each instanced property into one Vector4, whatever its kind. Write takes the object's
 * value where it is set and else the material's, and Convert turns the raw words into floats.
 */
using System.Numerics;

namespace Engine.Rendering;

/// <summary>Values of instanced properties as shaders get them.</summary>
internal static class InstancedValues
{
    /// <summary>One vector for each property, from the object's own values or else the material's.</summary>
    internal static void Write(ShaderProperty[] properties, PropertySheet? own, PropertySheet material, Span<Vector4> target)
    {
        for (int i = 0; i < properties.Length; i++)
        {
            int id = properties[i].Id;
            target[i] = own is not null && own[id] is { IsSet: true } value ? Convert(value) : Convert(material[id]);
        }
    }

    internal static Vector4 Convert(in PropertyValue value)
    {
        if (value.Words.IsEmpty)
            return default;
        // An integer is converted by value, not by its bits: 3 becomes 3.0 in all four components.
        if (value.Kind == PropertyKind.Integer)
            return new Vector4((int)value.Words[0]);
        // Fewer than four words count as a single float, the first, repeated in all components.
        if (value.Words.Length < 4)
            return new Vector4(BitConverter.UInt32BitsToSingle(value.Words[0]));
        var vector = new Vector4(
            BitConverter.UInt32BitsToSingle(value.Words[0]),
            BitConverter.UInt32BitsToSingle(value.Words[1]),
            BitConverter.UInt32BitsToSingle(value.Words[2]),
            BitConverter.UInt32BitsToSingle(value.Words[3]));
        return value.Kind == PropertyKind.Color ? ColorSpaces.ToProject(vector) : vector;
    }
}
