namespace Engine;

public enum MeshTopology
{
    Triangles = 0,
    Lines = 1,
    LineStrip = 2,
    Points = 3,
}

public enum IndexFormat
{
    UInt16 = 0,
    UInt32 = 1,
}

/// <summary>The attributes of a vertex; the number is also the shader's input location.</summary>
public enum VertexAttribute
{
    Position = 0,
    Normal = 1,
    Tangent = 2,
    Color = 3,
    TexCoord0 = 4,
    TexCoord1 = 5,
    TexCoord2 = 6,
    TexCoord3 = 7,
}

public enum VertexAttributeFormat
{
    Float32 = 0,
    UNorm8 = 1,
}

/// <summary>The kinds of objects that the engine makes by itself.</summary>
public enum PrimitiveKind
{
    Cube = 0,
    Sphere = 1,
    Capsule = 2,
    Cylinder = 3,
    Plane = 4,
    Quad = 5,
}
