/*
 * Caches the shader variant and the resolved render state of one material for one pass. States,
 * WriteStates and GetVariant first go through Refresh, which compares remembered version counters
 * with those of the material and the globals and works everything out again only on a difference.
 * Material.GetPass keeps the instances, so results last from draw to draw.
 */
namespace Engine.Rendering;

/// <summary>What a material makes of one shader pass: the variant and the fixed state. Kept until something changes.</summary>
internal sealed class MaterialPass(Material material, ShaderPass pass)
{
    private readonly BlendState[]? _targetBlends = pass.Definition.State.TargetBlends.Count > 0 ? new BlendState[DrawState.MaximumTargets] : null;
    private ShaderVariant? _variant;
    private RenderStateBlock _states;
    private uint _valuesVersion;
    private uint _globalValuesVersion;
    private uint _keywordsVersion;
    private uint _globalKeywordsVersion;

    internal ShaderPass Pass { get; } = pass;

    internal Material Material => material;

    internal ShaderTagId FindTag(ShaderTagId name) => material.FindTag(name, Pass.Shader);

    internal ref readonly RenderStateBlock States
    {
        get
        {
            Refresh();
            return ref _states;
        }
    }

    internal void WriteStates(ref DrawState state)
    {
        // Reading States runs Refresh, which also has the blend array on the next line resolved.
        state.Blocks = States;
        state.TargetBlends = _targetBlends;
    }

    /// <summary>The variant for an object; one with textures of its own may need another than the material alone.</summary>
    internal ShaderVariant GetVariant(PropertySheet? own)
    {
        Refresh();
        if (own is null || Pass.Shader.OptionalTextures.Length == 0)
            return _variant!;
        // Bits are only added: a keyword that the material's own content chose stays on, whatever
        // the object's block holds.
        return Pass.GetVariant(_variant!.Keywords | Pass.ChooseTextures(own));
    }

    private void Refresh()
    {
        ShaderPassState state = Pass.Definition.State;
        // The remembered versions start at 0 and the counters at 1, so the first call gets past
        // this check.
        if (_valuesVersion == material.Values.Version && _keywordsVersion == material.Keywords.Version
            && _globalKeywordsVersion == Shader.GlobalKeywords.Version
            && (!state.NamesGlobalValues || _globalValuesVersion == Shader.GlobalValues.Version))
            return;
        _globalValuesVersion = Shader.GlobalValues.Version;
        _valuesVersion = material.Values.Version;
        _keywordsVersion = material.Keywords.Version;
        _globalKeywordsVersion = Shader.GlobalKeywords.Version;
        _states = state.Resolve(material.Values);
        state.ResolveTargetBlends(material.Values, _targetBlends);
        ulong keywords = Pass.ChooseKeywords(material.Keywords) | Pass.ChooseTextures(material.Values);
        // A changed number alone, such as a colour, usually leaves the mask equal, and the variant
        // is kept.
        if (_variant is null || _variant.Keywords != keywords)
            _variant = Pass.GetVariant(keywords);
    }
}
