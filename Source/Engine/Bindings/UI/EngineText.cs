using Engine.UI;

namespace Tulk;

/// <summary>A text whose mesh can still be changed before it is drawn.</summary>
public class EngineText : Text
{
    /// <summary>Run in order each time the mesh has been built. The corners are only valid during the call.</summary>
    public Action<VertexHelper>? OnPouplateMeshAction;

    protected override void PopulateMesh(VertexHelper mesh)
    {
        base.PopulateMesh(mesh);
        OnPouplateMeshAction?.Invoke(mesh);
    }
}
