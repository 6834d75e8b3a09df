using Engine.Rendering;

namespace Engine;

/// <summary>
/// Shader variants that are compiled ahead of their first use, which would hold up a frame. What is missing or does not
/// compile is told in the log and counts as done.
/// </summary>
public sealed class ShaderVariantCollection : SettingsAsset
{
    /// <summary>In the order of compiling.</summary>
    public List<ShaderVariantEntry> Variants = [];

    public int VariantCount => Variants.Count;

    public int WarmedUpVariantCount { get; private set; }

    public bool IsWarmedUp => WarmedUpVariantCount >= VariantCount;

    public void WarmUp() => WarmUpProgressively(VariantCount);

    /// <summary>Compiles at most so many further variants. True when all are done.</summary>
    public bool WarmUpProgressively(int variantCount)
    {
        for (int i = 0; i < variantCount && !IsWarmedUp; i++)
            Compile(Variants[WarmedUpVariantCount++]);
        return IsWarmedUp;
    }

    private void Compile(ShaderVariantEntry entry)
    {
        Shader? shader = Shader.Find(entry.Shader);
        int pass = shader != null ? shader.FindPass(entry.Pass) : -1;
        if (pass < 0)
            Log.Warning($"{Name}: there is no shader '{entry.Shader}' with a pass '{entry.Pass}'.", this);
        else
            GraphicsDevice.Current.Prepare(shader!.Passes[pass].GetVariant(entry.Keywords));
    }
}

/// <summary>A shader's pass with the keywords that are on. A texture that the shader can do without stands there as HAS and its name.</summary>
[Serializable]
public sealed class ShaderVariantEntry
{
    public string Shader = "";
    public string Pass = "";
    public string[] Keywords = [];
}
