namespace Engine;

/// <summary>What a shader says that one of its properties is.</summary>
public enum ShaderPropertyType
{
    Float = 0,
    Integer = 1,
    Vector = 2,
    Color = 3,
    Texture = 4,
}
