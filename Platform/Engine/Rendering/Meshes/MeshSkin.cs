using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>Up to four bones that move a vertex; the weights add up to 1.</summary>
public record struct BoneWeight(int Bone0, int Bone1, int Bone2, int Bone3, Vector4 Weights);

/// <summary>A named shape that a mesh can take on; each frame holds what is added to the vertices at its weight.</summary>
public sealed record BlendShape(string Name, IReadOnlyList<BlendShapeFrame> Frames);

/// <summary>Empty arrays leave their attribute as it is.</summary>
public sealed record BlendShapeFrame(float Weight, Vector3[] DeltaVertices, Vector3[] DeltaNormals, Vector3[] DeltaTangents);

/// <summary>What moves a mesh: bones and blend shapes.</summary>
public sealed partial class Mesh
{
    private BoneWeight[] _boneWeights = [];
    private Matrix4x4[] _bindPoses = [];

    /// <summary>One for each vertex, or none.</summary>
    public ReadOnlySpan<BoneWeight> BoneWeights => _boneWeights;

    /// <summary>For each bone, what leads from the mesh's space into the bone's own.</summary>
    public ReadOnlySpan<Matrix4x4> BindPoses => _bindPoses;

    public List<BlendShape> BlendShapes { get; } = [];

    public void SetBoneWeights(ReadOnlySpan<BoneWeight> weights)
    {
        if (weights.Length != 0 && weights.Length != VertexCount)
            throw new ArgumentException($"The mesh '{Name}' has {VertexCount} vertices but got {weights.Length} bone weights.");
        _boneWeights = weights.ToArray();
    }

    public void SetBindPoses(ReadOnlySpan<Matrix4x4> poses) => _bindPoses = poses.ToArray();
}
