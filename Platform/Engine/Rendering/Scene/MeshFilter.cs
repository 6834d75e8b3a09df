namespace Engine;

/// <summary>Tells which mesh the object's mesh renderer draws.</summary>
[SingleComponent]
public sealed class MeshFilter : Component
{
    [Serialized] private Mesh? _mesh;
    private bool _ownsMesh;

    /// <summary>The mesh as others use it too.</summary>
    public Mesh? SharedMesh
    {
        get => _mesh != null ? _mesh : null;
        set
        {
            ThrowIfDestroyed();
            _mesh = value;
            _ownsMesh = false;
            if (GameObject.GetComponent<MeshRenderer>() is { } renderer)
                renderer.OnMeshChanged();
        }
    }

    /// <summary>The mesh for this object alone: reading it makes a copy of a shared one.</summary>
    public Mesh? Mesh
    {
        get
        {
            if (_mesh != null && !_ownsMesh)
            {
                SharedMesh = EngineObject.Instantiate(_mesh);
                _ownsMesh = true;
            }
            return SharedMesh;
        }
        set
        {
            SharedMesh = value;
            _ownsMesh = value != null;
        }
    }
}
