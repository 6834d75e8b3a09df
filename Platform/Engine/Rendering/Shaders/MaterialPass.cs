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

    internal ShaderVariant Variant
    {
        get
        {
            if (_variant is null || _keywordsVersion != material.Keywords.Version || _globalKeywordsVersion != Shader.GlobalKeywords.Version)
            {
                _variant = Pass.GetVariant(Pass.ChooseKeywords(material.Keywords));
                _keywordsVersion = material.Keywords.Version;
                _globalKeywordsVersion = Shader.GlobalKeywords.Version;
            }
            return _variant;
        }
    }

    internal ref readonly RenderStateBlock States
    {
        get
        {
            if (_valuesVersion != material.Values.Version)
            {
                _states = Pass.Definition.State.Resolve(material.Values);
                _valuesVersion = material.Values.Version;
            }
            return ref _states;
        }
    }
}
