using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>A material's content as a whole: tags of its own, mixtures and comparisons.</summary>
public sealed partial class Material
{
    private readonly Dictionary<ShaderTagId, ShaderTagId> _ownTags = [];

    /// <summary>Has the material drawn as if its shader had this value for the tag. No value takes that back.</summary>
    public void SetOverrideTag(ShaderTagId name, ShaderTagId value)
    {
        ThrowIfDestroyed();
        if (value == ShaderTagId.None)
            _ownTags.Remove(name);
        else
            _ownTags[name] = value;
    }

    /// <summary>The material's own value for a tag, else its shader's; no tag without either.</summary>
    public ShaderTagId GetTag(ShaderTagId name) => FindTag(name, Shader);

    /// <summary>The textures that the shader declares, in its order.</summary>
    public int[] GetTexturePropertyIds() =>
        [.. Shader.Definition.Properties.Where(static p => p.Type == ShaderPropertyType.Texture).Select(static p => p.Id)];

    /// <summary>Takes over the values that this material's shader declares, and no others.</summary>
    public void CopyMatchingPropertiesFrom(Material source)
    {
        ThrowIfDestroyed();
        foreach (ShaderProperty property in _shader.Definition.Properties)
        {
            Take(property.Id);
            if (property.Type == ShaderPropertyType.Texture)
                Take(TransformId(property.Id));
        }

        void Take(int id)
        {
            if (source.Values[id] is { IsSet: true } value)
                Values.Set(id, value);
        }
    }

    /// <summary>Sets the numbers and colours that both materials have to what lies between them; 0 is the first one.</summary>
    public void Lerp(Material from, Material to, float t)
    {
        ThrowIfDestroyed();
        t = Math.Clamp(t, 0, 1);
        for (int i = 0; i < from.Values.Count; i++)
        {
            int id = from.Values.IdAt(i);
            PropertyKind kind = from.Values[id].Kind;
            if (kind != to.Values[id].Kind)
                continue;
            if (kind == PropertyKind.Float)
                SetFloat(id, float.Lerp(from.GetFloat(id), to.GetFloat(id), t));
            else if (kind is PropertyKind.Vector or PropertyKind.Color)
                Values.Set(id, kind, Vector4.Lerp(from.GetVector(id), to.GetVector(id), t));
        }
    }

    /// <summary>Equal for materials with equal content, for as long as the program runs.</summary>
    public int ComputeContentHash()
    {
        var hash = new HashCode();
        hash.Add(Shader.InstanceId);
        hash.Add(RenderQueue);
        foreach (string keyword in Keywords.Names())
            hash.Add(keyword);
        foreach (int id in Enumerable.Range(0, Values.Count).Select(Values.IdAt).Order())
        {
            PropertyValue value = Values[id];
            hash.Add(id);
            hash.Add(value.Kind);
            hash.AddBytes(System.Runtime.InteropServices.MemoryMarshal.AsBytes(value.Words));
            hash.Add(value.Resource);
        }
        return hash.ToHashCode();
    }

    /// <summary>For drawing with a shader that may have taken the place of the material's.</summary>
    internal ShaderTagId FindTag(ShaderTagId name, Shader shader) =>
        _ownTags.TryGetValue(name, out ShaderTagId own) ? own : shader.FindTagValue(name);
}
