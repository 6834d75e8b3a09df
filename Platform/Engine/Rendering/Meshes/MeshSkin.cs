using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>Up to four bones that move a vertex; the weights add up to 1.</summary>
public record struct BoneWeight(int Bone0, int Bone1, int Bone2, int Bone3, Vector4 Weights);

/// <summary>One bone's part in the movement of a vertex.</summary>
public record struct BoneInfluence(float Weight, int Bone);

/// <summary>A named shape that a mesh can take on; each frame holds what is added to the vertices at its weight.</summary>
public sealed record BlendShape(string Name, IReadOnlyList<BlendShapeFrame> Frames);

/// <summary>Empty arrays leave their attribute as it is.</summary>
public sealed record BlendShapeFrame(float Weight, Vector3[] DeltaVertices, Vector3[] DeltaNormals, Vector3[] DeltaTangents)
{
    /// <summary>The box around all steps that vertices take.</summary>
    internal Bounds Reach { get; } = Bounds.Of(DeltaVertices);
}

/// <summary>What moves a mesh: bones and blend shapes.</summary>
public sealed partial class Mesh
{
    private BoneWeight[] _boneWeights = [];
    private Matrix4x4[] _bindPoses = [];
    private (int Bone, Bounds Box)[]? _boneBounds;
    private uint _boneBoundsVersion;

    /// <summary>One for each vertex, or none.</summary>
    public ReadOnlySpan<BoneWeight> BoneWeights => _boneWeights;

    /// <summary>For each bone, what leads from the mesh's space into the bone's own.</summary>
    public ReadOnlySpan<Matrix4x4> BindPoses => _bindPoses;

    public List<BlendShape> BlendShapes { get; } = [];

    /// <summary>For each bone that moves vertices the box around these, in the mesh's space.</summary>
    internal ReadOnlySpan<(int Bone, Bounds Box)> BoneBounds
    {
        get
        {
            if (_boneBounds is null || _boneBoundsVersion != ContentVersion)
                (_boneBounds, _boneBoundsVersion) = (MeshSkinning.MeasureBones(Vertices, _boneWeights), ContentVersion);
            return _boneBounds;
        }
    }

    public void SetBoneWeights(ReadOnlySpan<BoneWeight> weights)
    {
        if (weights.Length != 0 && weights.Length != VertexCount)
            throw new ArgumentException($"The mesh '{Name}' has {VertexCount} vertices but got {weights.Length} bone weights.");
        _boneWeights = weights.ToArray();
        _boneBounds = null;
    }

    /// <summary>The same as a list in which each vertex has as many bones as it needs, four at most.</summary>
    public void SetBoneInfluences(ReadOnlySpan<byte> bonesPerVertex, ReadOnlySpan<BoneInfluence> influences)
    {
        var weights = new BoneWeight[bonesPerVertex.Length];
        int next = 0;
        for (int i = 0; i < weights.Length; i++)
        {
            int count = bonesPerVertex[i];
            if (count > 4 || next + count > influences.Length)
                throw new ArgumentException($"Vertex {i} of the mesh '{Name}' got {count} bones; four are possible and {influences.Length - next} are there.");
            ReadOnlySpan<BoneInfluence> own = influences.Slice(next, count);
            next += count;
            weights[i] = new BoneWeight(
                At(own, 0).Bone, At(own, 1).Bone, At(own, 2).Bone, At(own, 3).Bone,
                new Vector4(At(own, 0).Weight, At(own, 1).Weight, At(own, 2).Weight, At(own, 3).Weight));
        }
        SetBoneWeights(weights);

        static BoneInfluence At(ReadOnlySpan<BoneInfluence> list, int place) => place < list.Length ? list[place] : default;
    }

    /// <summary>Bones without weight are left out.</summary>
    public BoneInfluence[] GetBoneInfluences(out byte[] bonesPerVertex)
    {
        var influences = new List<BoneInfluence>();
        bonesPerVertex = new byte[_boneWeights.Length];
        for (int i = 0; i < _boneWeights.Length; i++)
        {
            BoneWeight weight = _boneWeights[i];
            int before = influences.Count;
            ReadOnlySpan<int> bones = [weight.Bone0, weight.Bone1, weight.Bone2, weight.Bone3];
            for (int place = 0; place < bones.Length; place++)
            {
                if (weight.Weights[place] != 0)
                    influences.Add(new BoneInfluence(weight.Weights[place], bones[place]));
            }
            bonesPerVertex[i] = (byte)(influences.Count - before);
        }
        return [.. influences];
    }

    public void SetBindPoses(ReadOnlySpan<Matrix4x4> poses) => _bindPoses = poses.ToArray();

    /// <summary>
    /// A mesh to take this one's moved vertices, without bones or shapes. All that is not written to it stays in this one's
    /// memory: its indices must not be set, and it is of no use once this one has changed.
    /// </summary>
    internal Mesh CreateMoved()
    {
        CheckReadable();
        var moved = new Mesh { Name = Name, HideFlags = HideFlags.HideAndDontSave, VertexCount = VertexCount, Bounds = Bounds };
        (moved._indices, moved._indexCount) = (_indices, _indexCount);
        moved._subMeshes.AddRange(_subMeshes);
        for (int i = 0; i < _streams.Length; i++)
            moved._streams[i] = _streams[i]?.Lend();
        return moved;
    }

    public int BlendShapeIndex(string name) => BlendShapes.FindIndex(s => s.Name == name);

    /// <summary>Adds a frame to the shape of a name, which is made when the mesh lacks it. The weights of its frames grow.</summary>
    public void AddBlendShapeFrame(string name, BlendShapeFrame frame)
    {
        foreach (Vector3[] deltas in (ReadOnlySpan<Vector3[]>)[frame.DeltaVertices, frame.DeltaNormals, frame.DeltaTangents])
        {
            if (deltas.Length != 0 && deltas.Length != VertexCount)
                throw new ArgumentException($"The mesh '{Name}' has {VertexCount} vertices but got {deltas.Length} changes for the shape '{name}'.");
        }
        int index = BlendShapeIndex(name);
        if (index < 0)
        {
            BlendShapes.Add(new BlendShape(name, [frame]));
            return;
        }
        BlendShape shape = BlendShapes[index];
        if (frame.Weight <= shape.Frames[^1].Weight)
            throw new ArgumentException($"The shape '{name}' has a frame for the weight {shape.Frames[^1].Weight} already; the next one needs a greater weight.");
        BlendShapes[index] = shape with { Frames = [.. shape.Frames, frame] };
    }
}
