namespace Engine.Rendering;

/// <summary>One pass of a shader with the programs that were compiled for it.</summary>
internal sealed class ShaderPass(Shader shader, ShaderPassDefinition definition) : IDisposable
{
    internal Shader Shader { get; } = shader;

    internal ShaderPassDefinition Definition { get; } = definition;

    public void Dispose()
    {
    }
}

/// <summary>One kernel of a compute shader with the programs that were compiled for it.</summary>
internal sealed class ComputeKernel(ComputeShader shader, ComputeKernelDefinition definition) : IDisposable
{
    internal ComputeShader Shader { get; } = shader;

    internal ComputeKernelDefinition Definition { get; } = definition;

    public void Dispose()
    {
    }
}
