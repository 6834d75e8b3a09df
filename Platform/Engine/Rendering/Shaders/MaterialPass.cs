namespace Engine.Rendering;

/// <summary>What a material makes of one shader pass: the variant and the fixed state. Kept until something changes.</summary>
internal sealed class MaterialPass(Material material, ShaderPass pass)
{
    private ShaderVariant? _variant;
    private RenderStateBlock _states;
    private uint _valuesVersion;
    private uint _keywordsVersion;
    private uint _globalKeywordsVersion;

    internal ShaderPass Pass { get; } = pass;

    internal ShaderTagId FindTag(ShaderTagId name) => material.FindTag(name, Pass.Shader);

    internal ref readonly RenderStateBlock States
    {
        get
        {
            Refresh();
            return ref _states;
        }
    }

    /// <summary>The variant for an object; one with textures of its own may need another than the material alone.</summary>
    internal ShaderVariant GetVariant(PropertySheet? own)
    {
        Refresh();
        if (own is null || Pass.Shader.OptionalTextures.Length == 0)
            return _variant!;
        return Pass.GetVariant(_variant!.Keywords | Pass.ChooseTextures(own));
    }

    private void Refresh()
    {
        if (_valuesVersion == material.Values.Version && _keywordsVersion == material.Keywords.Version
            && _globalKeywordsVersion == Shader.GlobalKeywords.Version)
            return;
        _valuesVersion = material.Values.Version;
        _keywordsVersion = material.Keywords.Version;
        _globalKeywordsVersion = Shader.GlobalKeywords.Version;
        _states = Pass.Definition.State.Resolve(material.Values);
        ulong keywords = Pass.ChooseKeywords(material.Keywords) | Pass.ChooseTextures(material.Values);
        if (_variant is null || _variant.Keywords != keywords)
            _variant = Pass.GetVariant(keywords);
    }
}
