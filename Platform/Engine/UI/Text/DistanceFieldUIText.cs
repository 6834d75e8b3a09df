namespace Engine.UI;

/// <summary>A distance-field text on a canvas.</summary>
public class DistanceFieldUIText : DistanceFieldText
{
    public override Mesh? Mesh => CanvasRenderer.GetMesh();
}
