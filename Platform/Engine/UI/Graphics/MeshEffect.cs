namespace Engine.UI;

/// <summary>The base of components that change the mesh of the graphic on their object: switching one rebuilds it.</summary>
public abstract class MeshEffect : UIComponent, IMeshModifier
{
    protected Graphic? Graphic => GameObject.GetComponent<Graphic>();

    public abstract void ModifyMesh(VertexHelper mesh);

    protected override void OnEnable() => MarkGraphic();

    protected override void OnDisable() => MarkGraphic();

    protected void MarkGraphic()
    {
        if (Graphic != null)
            Graphic.MarkVertices();
    }
}
