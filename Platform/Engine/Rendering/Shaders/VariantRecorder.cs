/*
 * Collects used passes and kernels in two sets, so repeated use leaves one entry, and turns them
 * into entries on demand.
 */
namespace Engine.Rendering;

/// <summary>Notes the variants that are used, for a <see cref="ShaderVariantCollection"/>.</summary>
internal sealed class VariantRecorder
{
    private readonly HashSet<ShaderVariant> _passes = [];
    private readonly HashSet<(ComputeKernel Kernel, ulong Keywords)> _kernels = [];

    /// <summary>
    /// Evaluated anew at each enumeration; noting something new meanwhile makes the enumeration
    /// throw.
    /// </summary>
    internal IEnumerable<ShaderVariantEntry> Entries => _passes
        .Select(static v => new ShaderVariantEntry { Shader = v.Pass.Shader.Name, Pass = v.Pass.Definition.Name, Keywords = [.. v.KeywordNames()] })
        .Concat(_kernels.Select(static k =>
            new ShaderVariantEntry { Shader = k.Kernel.Shader.Name, Kernel = k.Kernel.Definition.Name, Keywords = [.. k.Kernel.NamesOf(k.Keywords)] }));

    internal void Note(ShaderVariant variant) => _passes.Add(variant);

    /// <summary>
    /// Keywords are fixed at this moment; another choice later becomes a further entry.
    /// </summary>
    internal void Note(ComputeKernel kernel) => _kernels.Add((kernel, kernel.ChooseKeywords()));
}
