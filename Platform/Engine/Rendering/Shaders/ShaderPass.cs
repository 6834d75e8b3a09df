namespace Engine.Rendering;

/// <summary>One pass of a shader, with a variant for each set of keywords that was asked for.</summary>
internal sealed class ShaderPass(Shader shader, ShaderPassDefinition definition) : IDisposable
{
    private readonly Dictionary<ulong, ShaderVariant> _variants = [];

    internal Shader Shader { get; } = shader;

    internal ShaderPassDefinition Definition { get; } = definition;

    /// <summary>The declared keywords that are on, one bit each in order of declaration.</summary>
    internal ulong ChooseKeywords(KeywordSet local)
    {
        ulong mask = 0;
        for (int i = 0; i < Definition.Keywords.Count; i++)
        {
            int id = Definition.Keywords[i];
            if (local[id] || Shader.GlobalKeywords[id])
                mask |= 1ul << i;
        }
        return mask;
    }

    /// <summary>The shader's optional textures that are there, one bit each from the highest down.</summary>
    internal ulong ChooseTextures(PropertySheet values)
    {
        ulong mask = 0;
        int[] textures = Shader.OptionalTextures;
        for (int i = 0; i < textures.Length; i++)
        {
            if (values[textures[i]].Resource is not null)
                mask |= 1ul << 63 - i;
        }
        return mask;
    }

    /// <summary>The variant in which exactly the named keywords are on, as far as the pass knows them.</summary>
    internal ShaderVariant GetVariant(ReadOnlySpan<string> keywords)
    {
        ulong all = 0;
        foreach (string keyword in keywords)
        {
            int declared = Definition.Keywords.IndexOf(KeywordNames.Table.GetId(keyword));
            int texture = Array.FindIndex(Shader.OptionalTextures, id => TextureKeyword(id) == keyword);
            if (declared >= 0)
                all |= 1ul << declared;
            else if (texture >= 0)
                all |= 1ul << 63 - texture;
        }
        return GetVariant(all);
    }

    /// <summary>The macro that tells the code of an optional texture.</summary>
    internal static string TextureKeyword(int propertyId) => "HAS" + Engine.Shader.PropertyName(propertyId);

    internal ShaderVariant GetVariant(ulong keywords)
    {
        if (!_variants.TryGetValue(keywords, out ShaderVariant? variant))
            _variants.Add(keywords, variant = new ShaderVariant(this, keywords));
        return variant;
    }

    public void Dispose()
    {
        foreach (ShaderVariant variant in _variants.Values)
            variant.Program?.Dispose();
        _variants.Clear();
    }
}

/// <summary>A pass with one set of keywords. The device in use owns nothing of it: the program ends with the pass.</summary>
internal sealed class ShaderVariant(ShaderPass pass, ulong keywords)
{
    internal ShaderPass Pass { get; } = pass;

    internal ulong Keywords { get; } = keywords;

    internal DeviceProgram? Program { get; set; }

    /// <summary>The device could not compile it and draws the error shader in its place.</summary>
    internal bool HasFaults { get; set; }

    internal IEnumerable<string> KeywordNames()
    {
        for (int i = 0; i < Pass.Definition.Keywords.Count; i++)
        {
            if ((Keywords & 1ul << i) != 0)
                yield return Rendering.KeywordNames.Table.GetName(Pass.Definition.Keywords[i]);
        }
        for (int i = 0; i < Pass.Shader.OptionalTextures.Length; i++)
        {
            if ((Keywords & 1ul << 63 - i) != 0)
                yield return ShaderPass.TextureKeyword(Pass.Shader.OptionalTextures[i]);
        }
    }
}

/// <summary>A program that the device has compiled.</summary>
internal abstract class DeviceProgram : DeviceResource;
