namespace Engine.Rendering;

/// <summary>A name that shader passes and shaders are tagged with, as a number. The default stands for no name.</summary>
public readonly record struct ShaderTagId
{
    private static readonly NameTable Names = new();

    public ShaderTagId(string name) => Id = Names.GetId(name);

    private ShaderTagId(int id) => Id = id;

    public static ShaderTagId None => default;

    public int Id { get; }

    public string Name => Names.GetName(Id);

    public override string ToString() => Name;
}
