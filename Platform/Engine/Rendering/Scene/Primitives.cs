using Engine.Rendering;

namespace Engine;

/// <summary>Scene objects of simple shapes, for prototypes and tests.</summary>
public static class Primitives
{
    /// <summary>An object with the shape's mesh, a collider of its form and the default material.</summary>
    public static GameObject Create(PrimitiveKind kind)
    {
        Mesh mesh = PrimitiveMeshes.Get(kind);
        var made = new GameObject(kind.ToString());
        made.AddComponent<MeshFilter>()!.SharedMesh = mesh;
        made.AddComponent<MeshRenderer>()!.SharedMaterial = GraphicsSettings.CurrentPipelineAsset?.DefaultMaterial;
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
