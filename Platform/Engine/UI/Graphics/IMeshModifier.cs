namespace Engine.UI;

/// <summary>A component that changes the mesh of the graphic on its object.</summary>
public interface IMeshModifier
{
    void ModifyMesh(VertexHelper mesh);
}

/// <summary>A component that changes the material that the graphic on its object is drawn with.</summary>
public interface IMaterialModifier
{
    Material? GetModifiedMaterial(Material? baseMaterial);
}
