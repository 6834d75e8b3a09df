using Engine.Rendering;

namespace Engine;

/// <summary>Scene objects of simple shapes, for prototypes and tests.</summary>
public static class Primitives
{
    private static Material? _plain;

    /// <summary>The pipeline's, or a white lit one when it has none.</summary>
    private static Material? DefaultMaterial
    {
        get
        {
            if (GraphicsSettings.CurrentPipelineAsset.Alive()?.DefaultMaterial is { } own)
                return own;
            if (_plain == null && Shader.Find("Drovan/SimpleLit") is { } shader)
                _plain = new Material(shader) { Name = "Default" };
            return _plain;
        }
    }

    /// <summary>An object with the shape's mesh, a collider of its form and the default material.</summary>
    public static GameObject Create(PrimitiveKind kind)
    {
        Mesh mesh = PrimitiveMeshes.Get(kind);
        var made = new GameObject(kind.ToString());
        made.AddComponent<MeshFilter>()!.SharedMesh = mesh;
        made.AddComponent<MeshRenderer>()!.SharedMaterial = DefaultMaterial;
        switch (kind)
        {
            case PrimitiveKind.Sphere:
                made.AddComponent<SphereCollider>();
                break;
            case PrimitiveKind.Capsule or PrimitiveKind.Cylinder:
                made.AddComponent<CapsuleCollider>()!.Height = 2;
                break;
            default:
                made.AddComponent<BoxCollider>()!.Size = mesh.Bounds.Size;
                break;
        }
        return made;
    }
}
