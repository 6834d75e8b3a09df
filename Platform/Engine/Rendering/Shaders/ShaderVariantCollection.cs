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
        {
            ShaderVariantEntry entry = Variants[WarmedUpVariantCount++];
            if (entry.Kernel.Length > 0)
                CompileKernel(entry);
            else
                Compile(entry);
        }
        return IsWarmedUp;
    }

    private void CompileKernel(ShaderVariantEntry entry)
    {
        ComputeKernel? kernel = ComputeShader.Find(entry.Shader).Alive()?.Kernels.FirstOrDefault(k => k.Definition.Name == entry.Kernel);
        if (kernel is null)
            Log.Warning($"{Name}: there is no shader '{entry.Shader}' with a kernel '{entry.Kernel}'.", this);
        else
            GraphicsDevice.Current.Prepare(kernel, kernel.MaskOf(entry.Keywords));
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

    /// <summary>Of a compute shader, in place of the pass.</summary>
    public string Kernel = "";

    public string[] Keywords = [];
}
