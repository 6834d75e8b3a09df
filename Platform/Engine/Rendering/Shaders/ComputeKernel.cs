namespace Engine.Rendering;

/// <summary>One kernel of a compute shader, with a program for each set of keywords and the resources that were set for it.</summary>
internal sealed class ComputeKernel(ComputeShader shader, ComputeKernelDefinition definition) : IDisposable
{
    private readonly Dictionary<ulong, DeviceProgram> _programs = [];

    internal ComputeShader Shader { get; } = shader;

    internal ComputeKernelDefinition Definition { get; } = definition;

    /// <summary>Textures and buffers of this kernel alone.</summary>
    internal PropertySheet Values { get; } = new();

    /// <summary>The shader's declared keywords that are on, one bit each in order of declaration.</summary>
    internal ulong ChooseKeywords()
    {
        ulong mask = 0;
        for (int i = 0; i < Shader.Definition.Keywords.Count; i++)
        {
            int id = Shader.Definition.Keywords[i];
            if (Shader.Keywords[id] || Engine.Shader.GlobalKeywords[id])
                mask |= 1ul << i;
        }
        return mask;
    }

    /// <summary>The bits of those named, as far as the shader knows them.</summary>
    internal ulong MaskOf(string[] keywords) => keywords
        .Select(name => Shader.Definition.Keywords.IndexOf(KeywordNames.Table.GetId(name)))
        .Aggregate(0ul, static (mask, place) => place >= 0 ? mask | 1ul << place : mask);

    internal IEnumerable<string> NamesOf(ulong keywords) =>
        Shader.Definition.Keywords.Where((_, i) => (keywords & 1ul << i) != 0).Select(KeywordNames.Table.GetName);

    /// <summary>Null when none was compiled yet.</summary>
    internal DeviceProgram? FindProgram(ulong keywords) => _programs.GetValueOrDefault(keywords);

    internal void SetProgram(ulong keywords, DeviceProgram program)
    {
        if (_programs.TryGetValue(keywords, out DeviceProgram? old))
            old.Dispose();
        _programs[keywords] = program;
    }

    public void Dispose()
    {
        foreach (DeviceProgram program in _programs.Values)
            program.Dispose();
        _programs.Clear();
    }
}
