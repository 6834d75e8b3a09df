namespace Engine;

/// <summary>Draws a mesh that bones and blend shapes move.</summary>
public sealed class SkinnedMeshRenderer : Renderer
{
    [Serialized] private Mesh? _sharedMesh;
    [Serialized] private Transform?[]? _bones = [];
    [Serialized] private float[] _blendShapeWeights = [];
    [Serialized] private Transform? _rootBone;

    public Mesh? SharedMesh
    {
        get => _sharedMesh != null ? _sharedMesh : null;
        set => Change(ref _sharedMesh, value);
    }

    /// <summary>In the order of the mesh's bind poses.</summary>
    public Transform?[]? Bones
    {
        get => _bones;
        set => Change(ref _bones, value);
    }

    /// <summary>The bone with which the local bounds move; the object's own transform when there is none.</summary>
    public Transform? RootBone
    {
        get => _rootBone != null ? _rootBone : null;
        set => Change(ref _rootBone, value);
    }

    [field: Serialized]
    public SkinQuality Quality { get; set; }

    [field: Serialized]
    public bool UpdateWhenOffscreen { get; set; }

    [field: Serialized]
    public bool ForceMatrixRecalculationPerRender { get; set; }

    [field: Serialized]
    public bool SkinnedMotionVectors { get; set; } = true;

    /// <summary>0 to 100 for ordinary shapes; 0 for one that was never set.</summary>
    public float GetBlendShapeWeight(int index) => (uint)index < (uint)_blendShapeWeights.Length ? _blendShapeWeights[index] : 0;

    public void SetBlendShapeWeight(int index, float weight)
    {
        ThrowIfDestroyed();
        int count = SharedMesh is { } mesh ? mesh.BlendShapes.Count : 0;
        if ((uint)index >= (uint)count)
            throw new ArgumentOutOfRangeException(nameof(index), index, $"The mesh has {count} blend shapes.");
        if (index >= _blendShapeWeights.Length)
            Array.Resize(ref _blendShapeWeights, count);
        _blendShapeWeights[index] = weight;
        Changed();
    }

    private protected override Bounds ComputeLocalBounds() => SharedMesh is { } mesh ? mesh.Bounds : default;
}
