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

    /// <summary>
    /// A box in the root bone's space that the bounds always hold, so that they keep their size in ordinary movements; the
    /// mesh's own while it is empty. The bounds grow beyond it with the bones, unless somebody has set them.
    /// </summary>
    [field: Serialized]
    internal Bounds LeastBounds { get; set; }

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

    private protected override Bounds ComputeBounds() => WithPosedVertices(SteadyBounds().Transform(BoundsTransform.LocalToWorld));

    private protected override Bounds ComputeLocalBounds() => WithPosedVertices(SteadyBounds(), BoundsTransform);

    private Bounds SteadyBounds() => LeastBounds == default && SharedMesh is { } mesh ? mesh.Bounds : LeastBounds;

    /// <summary>A vertex lies between the places to which its bones would each take it, so the boxes of all bones hold it.</summary>
    /// <param name="space">That of the box; null for the world.</param>
    private Bounds WithPosedVertices(Bounds box, Transform? space = null)
    {
        if (SharedMesh is not { IsReadable: true } mesh)
            return box;
        (Vector3 min, Vector3 max) = (box.Min, box.Max);
        (Vector3 Min, Vector3 Max) shapes = MeshSkinning.MeasureBlendShapes(mesh, _blendShapeWeights);
        ReadOnlySpan<Matrix4x4> poses = mesh.BindPoses;
        foreach ((int index, Bounds vertices) in mesh.BoneBounds)
            Hold(vertices, (uint)index < (uint)poses.Length && BoneAt(index) is { } bone ? poses[index] * bone.LocalToWorld : Transform.LocalToWorld);
        if (mesh.BoneWeights.IsEmpty && shapes != default)
            Hold(mesh.Bounds, Transform.LocalToWorld);
        return min == box.Min && max == box.Max ? box : Bounds.FromMinMax(min, max);

        void Hold(Bounds vertices, in Matrix4x4 matrix)
        {
            Bounds posed = Bounds.FromMinMax(vertices.Min + shapes.Min, vertices.Max + shapes.Max).Transform(space == null ? matrix : matrix * space.WorldToLocal);
            (min, max) = (Vector3.MinNumber(min, posed.Min), Vector3.MaxNumber(max, posed.Max));
        }
    }

    private Transform? BoneAt(int index) => _bones is not null && index < _bones.Length ? _bones[index].Alive() : null;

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
            _matrices[i] = BoneAt(i) is { } bone ? poses[i] * bone.LocalToWorld * toLocal : Matrix4x4.Identity;
    }

    private void DropMoved()
    {
        if (_moved != null)
            DestroyImmediate(_moved);
        _moved = null;
    }
}
