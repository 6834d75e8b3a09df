using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>Draws a mesh that bones and blend shapes move. The vertices are moved by the processor, in frames that show them.</summary>
public sealed class SkinnedMeshRenderer : Renderer
{
    private static readonly SkinnedVertices Work = new();

    [Serialized] private Mesh? _sharedMesh;
    [Serialized] private Transform?[]? _bones = [];
    [Serialized] private float[] _blendShapeWeights = [];
    [Serialized] private Transform? _rootBone;

    /// <summary>The mesh as it is drawn: the shared one with moved vertices.</summary>
    private Mesh? _moved;
    private Matrix4x4[] _matrices = [];
    private Matrix4x4[] _lastMatrices = [];
    private bool _isStale = true;
    private uint _copiedVersion;

    public Mesh? SharedMesh
    {
        get => _sharedMesh != null ? _sharedMesh : null;
        set
        {
            Change(ref _sharedMesh, value);
            DropMoved();
        }
    }

    /// <summary>In the order of the mesh's bind poses.</summary>
    public Transform?[]? Bones
    {
        get => _bones;
        set
        {
            Change(ref _bones, value);
            _isStale = true;
        }
    }

    /// <summary>The bone with which the local bounds move; the object's own transform when there is none.</summary>
    public Transform? RootBone
    {
        get => _rootBone != null ? _rootBone : null;
        set => Change(ref _rootBone, value);
    }

    [field: Serialized]
    public SkinQuality Quality { get; set; }

    /// <summary>Only stored, as are the two settings below.</summary>
    [field: Serialized]
    public bool UpdateWhenOffscreen { get; set; }

    [field: Serialized]
    public bool ForceMatrixRecalculationPerRender { get; set; }

    [field: Serialized]
    public bool SkinnedMotionVectors { get; set; } = true;

    internal override Transform BoundsTransform => RootBone.Alive() ?? Transform;

    internal override bool MovesVertices => true;

    internal override Mesh? DrawnMesh
    {
        get
        {
            if (SharedMesh is not { IsReadable: true } mesh)
                return SharedMesh;
            if (_moved == null)
            {
                _moved = mesh.CreateMoved();
                _copiedVersion = mesh.ContentVersion;
                _isStale = true;
            }
            return _moved;
        }
    }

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
        _isStale = true;
    }

    /// <summary>Writes the mesh as it is now, in the object's own space, into another one.</summary>
    public void BakeMesh(Mesh target)
    {
        ThrowIfDestroyed();
        if (SharedMesh is not { } mesh)
        {
            target.Clear();
            return;
        }
        target.CopyFrom(mesh);
        ComputeMatrices(mesh);
        MeshSkinning.Apply(mesh, _matrices, _blendShapeWeights, Quality, Work);
        Work.CopyTo(target);
        target.RecalculateBounds();
    }

    internal override void FollowSharedMesh()
    {
        if (_moved == null || SharedMesh is { IsReadable: true } mesh && mesh.ContentVersion == _copiedVersion)
            return;
        DropMoved();
        Changed();
    }

    /// <summary>Brings the drawn vertices in line with bones and shapes.</summary>
    internal override void UpdateVertices()
    {
        if (_moved == null || SharedMesh is not { } mesh)
            return;
        ComputeMatrices(mesh);
        if (!_isStale && _matrices.AsSpan().SequenceEqual(_lastMatrices))
            return;
        _isStale = false;
        (_matrices, _lastMatrices) = (_lastMatrices, _matrices);
        MeshSkinning.Apply(mesh, _lastMatrices, _blendShapeWeights, Quality, Work);
        Work.CopyTo(_moved);
    }

    protected override void OnDestroy() => DropMoved();

    private protected override Bounds ComputeLocalBounds() => SharedMesh is { } mesh ? mesh.Bounds : default;

    /// <summary>A bone that is missing stays where the mesh was made.</summary>
    private void ComputeMatrices(Mesh mesh)
    {
        ReadOnlySpan<Matrix4x4> poses = mesh.BindPoses;
        if (_matrices.Length != poses.Length)
        {
            _matrices = new Matrix4x4[poses.Length];
            _lastMatrices = new Matrix4x4[poses.Length];
        }
        Matrix4x4 toLocal = Transform.WorldToLocal;
        for (int i = 0; i < poses.Length; i++)
        {
            Transform? bone = _bones is not null && i < _bones.Length ? _bones[i] : null;
            _matrices[i] = bone != null ? poses[i] * bone.LocalToWorld * toLocal : Matrix4x4.Identity;
        }
    }

    private void DropMoved()
    {
        if (_moved != null)
            DestroyImmediate(_moved);
        _moved = null;
    }
}
