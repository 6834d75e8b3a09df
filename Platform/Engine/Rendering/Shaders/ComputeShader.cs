using Engine.Rendering;

namespace Engine;

/// <summary>Programs for general work on the device: one or more kernels from one text file.</summary>
public sealed class ComputeShader : EngineObject
{
    internal ComputeShader(ComputeDefinition definition)
    {
        Definition = definition;
        Name = definition.Name;
        Kernels = [.. definition.Kernels.Select(k => new ComputeKernel(this, k))];
    }

    internal ComputeDefinition Definition { get; }

    internal ComputeKernel[] Kernels { get; }

    /// <summary>What was set for all kernels.</summary>
    internal PropertySheet Values { get; } = new();

    internal KeywordSet Keywords { get; } = new();

    /// <summary>The compute shader of a name, or null.</summary>
    public static ComputeShader? Find(string name) => ShaderLibrary.FindCompute(name);

    public bool HasKernel(string name) => Array.Exists(Kernels, k => k.Definition.Name == name);

    public int FindKernel(string name)
    {
        int index = Array.FindIndex(Kernels, k => k.Definition.Name == name);
        return index >= 0 ? index : throw new ArgumentException($"The compute shader '{Name}' has no kernel '{name}'.", nameof(name));
    }

    /// <summary>The size of a kernel's work group.</summary>
    public (int X, int Y, int Z) GetGroupSize(int kernel) => Kernels[kernel].Definition.GroupSize;

    /// <summary>The keyword as this shader knows it; not valid when it declares none of that name.</summary>
    public LocalKeyword FindKeyword(string name)
    {
        int id = KeywordNames.Table.GetId(name);
        return new LocalKeyword(id, Definition.Keywords.Contains(id));
    }

    protected override void OnAssetDestroyed()
    {
        foreach (ComputeKernel kernel in Kernels)
            kernel.Dispose();
    }
}
