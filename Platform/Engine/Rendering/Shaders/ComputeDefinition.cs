namespace Engine.Rendering;

/// <summary>What a compute file says, before anything is compiled.</summary>
internal sealed record ComputeDefinition(string Name)
{
    internal List<int> Keywords { get; } = [];

    internal List<ComputeKernelDefinition> Kernels { get; } = [];
}

internal sealed record ComputeKernelDefinition(string Name, (int X, int Y, int Z) GroupSize, ShaderSource Source);
