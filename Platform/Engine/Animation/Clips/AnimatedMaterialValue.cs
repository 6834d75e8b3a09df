using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>
/// A float of a renderer's material, or a part of a colour or a vector, that a curve moves. It is written into the
/// renderer's property block, so the material stays as it is for all others that share it.
/// </summary>
internal sealed class AnimatedMaterialValue(int id, PropertyKind kind, int part)
{
    internal const string Prefix = "MaterialValue";

    /// <summary>No material has this index, so it finds the block of the whole renderer.</summary>
    private const int AllMaterials = -1;

    private const string Parts = "RGBAXYZW";
    private static readonly MaterialPropertyBlock Block = new();

    /// <param name="path">The prefix, the value's name in the shader and, unless it is a float, the letter of a part.</param>
    internal static AnimatedProperty Describe(Type owner, string[] path)
    {
        AnimatedMaterialValue value = path switch
        {
            [_, { Length: > 0 } name] => new(Shader.PropertyToId(name), PropertyKind.Float, 0),
            [_, { Length: > 0 } name, [var letter]] when Parts.IndexOf(letter) is >= 0 and var place =>
                new(Shader.PropertyToId(name), place < 4 ? PropertyKind.Color : PropertyKind.Vector, place % 4),
            _ => throw new InvalidDataException($"'{string.Join('.', path)}' is neither {Prefix}.NAME nor that with one of the parts {Parts}."),
        };
        return new AnimatedProperty(owner, value.Get, value.Set) { IsUnset = value.IsUnset };
    }

    private bool IsUnset(EngineObject target) => ((Renderer)target).PropertiesOf(AllMaterials)?[id].IsSet != true;

    /// <summary>The renderer's own values, or its material's until it has this one.</summary>
    private PropertySheet? SourceOf(Renderer renderer) => IsUnset(renderer) ? renderer.SharedMaterial.Alive()?.Values : renderer.PropertiesOf(AllMaterials);

    private float Get(EngineObject target) =>
        SourceOf((Renderer)target) is not { } values ? 0 : kind == PropertyKind.Float ? values.GetFloat(id) : values.GetVector(id)[part];

    private void Set(EngineObject target, float value)
    {
        var renderer = (Renderer)target;
        renderer.GetPropertyBlock(Block);
        if (kind == PropertyKind.Float)
        {
            Block.SetFloat(id, value);
        }
        else
        {
            // A colour stays a colour, whichever letter names its part: only colours are converted for drawing.
            PropertySheet? values = SourceOf(renderer);
            Vector4 whole = values?.GetVector(id) ?? Vector4.Zero;
            whole[part] = value;
            Block.Values.Set(id, values?[id].Kind is (PropertyKind.Color or PropertyKind.Vector) and { } known ? known : kind, whole);
        }
        renderer.SetPropertyBlock(Block);
        Block.Clear(); // it must not keep the renderer's textures
    }
}
