using System.Numerics;

namespace Engine.Rendering;

/// <summary>What a shader file says, before anything is compiled.</summary>
internal sealed record ShaderDefinition
{
    internal required string Name { get; init; }

    /// <summary>Tags of the shader as a whole, by name.</summary>
    internal Dictionary<ShaderTagId, ShaderTagId> Tags { get; } = [];

    internal int Queue { get; set; } = RenderQueue.Geometry;

    internal List<ShaderProperty> Properties { get; } = [];

    /// <summary>Other shaders that this one names, by the name it has for them.</summary>
    internal Dictionary<string, string> Dependencies { get; } = [];

    internal List<ShaderPassDefinition> Passes { get; } = [];
}

/// <summary>The role that a property plays beyond its name.</summary>
[Flags]
internal enum ShaderPropertyRole
{
    None = 0,

    /// <summary>What <see cref="Material.MainTexture"/> or <see cref="Material.Color"/> stands for.</summary>
    Main = 1,

    /// <summary>Each object of an instanced draw may have its own value.</summary>
    Instanced = 2,

    /// <summary>A texture that may be missing: then the code is compiled without it.</summary>
    Optional = 4,
}

/// <summary>A declared property with its default: numbers, or the name of a built-in texture.</summary>
internal sealed record ShaderProperty(string Name, ShaderPropertyType Type, Vector4 Default, string DefaultTexture = "", ShaderPropertyRole Role = ShaderPropertyRole.None)
{
    internal int Id { get; } = Shader.PropertyToId(Name);
}

internal sealed record ShaderPassDefinition(string Name, ShaderTagId Tag)
{
    /// <summary>Further tags of the pass, by name.</summary>
    internal Dictionary<ShaderTagId, ShaderTagId> Tags { get; } = [];

    internal ShaderPassState State { get; } = new();

    /// <summary>The declared keywords, by id.</summary>
    internal List<int> Keywords { get; } = [];

    internal ShaderSource Vertex { get; set; } = ShaderSource.Empty;

    internal ShaderSource Fragment { get; set; } = ShaderSource.Empty;
}

/// <summary>The code of one stage. Lines carry the numbers of their files; <see cref="Files"/> names the files by number.</summary>
internal sealed record ShaderSource(string Code, IReadOnlyList<string> Files)
{
    internal static ShaderSource Empty { get; } = new("", []);
}
