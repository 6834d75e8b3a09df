/*
 * Checks how a skinned mesh is deformed by bones and a blend shape, and how its bounds and drawn
 * mesh keep up. The constructor builds a rig of a root, one bone and three vertices, and xUnit
 * makes a new instance for each test case, so changes to the rig do not carry over. Tests either
 * bake the result into a separate mesh, read the bounds, or cull with a camera, which is what
 * brings the drawn mesh up to date.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Rendering;

public sealed class SkinningTests : IDisposable
{
    private readonly GameObject _root = new("skinned");
    private readonly Transform _bone = new GameObject("bone").Transform;
    private readonly SkinnedMeshRenderer _renderer;

    /// <summary>A line of three points: the first stays, the last goes with the bone, the middle one half the way.</summary>
    public SkinningTests()
    {
        var mesh = new Mesh();
        mesh.SetVertices([Vector3.Zero, Vector3.UnitX, Vector3.UnitX * 2]);
        mesh.SetNormals([Vector3.UnitY, Vector3.UnitY, Vector3.UnitY]);
        mesh.SetIndices([0, 1, 2], topology: MeshTopology.LineStrip);
        // A bind pose undoes the bone's place at rest. The bone sits at x = 2, so its pose moves
        // by -2 and the unmoved rig leaves the vertices where they are; the two must be changed
        // together.
        mesh.SetBindPoses([Matrix4x4.Identity, Matrix4x4.CreateTranslation(-2, 0, 0)]);
        mesh.SetBoneWeights(
        [
            new BoneWeight(0, 0, 0, 0, Vector4.UnitX),
            new BoneWeight(0, 1, 0, 0, new Vector4(0.5f, 0.5f, 0, 0)),
            new BoneWeight(1, 0, 0, 0, Vector4.UnitX),
        ]);
        // At weight 100 the last vertex rises by 4, and other weights scale that. Normals and
        // tangents have no offsets.
        mesh.BlendShapes.Add(new BlendShape("up", [new BlendShapeFrame(100, [default, default, Vector3.UnitY * 4], [], [])]));
        _bone.SetParent(_root.Transform);
        _bone.LocalPosition = new Vector3(2, 0, 0);
        _renderer = _root.AddComponent<SkinnedMeshRenderer>()!;
        _renderer.SharedMesh = mesh;
        _renderer.Bones = [_root.Transform, _bone];
    }

    public void Dispose() => EngineObject.DestroyImmediate(_root);

    [Fact]
    public void Bones_and_shapes_move_vertices_in_the_space_of_the_object()
    {
        // The object is moved and turned only to show that this does not appear in the result,
        // which is in the object's own space.
        _root.Transform.SetPose(new Vector3(10, 0, 0), Rotation.FromEuler(new Vector3(0, 90, 0)));
        _bone.LocalPosition += new Vector3(0, 2, 0);
        _renderer.SetBlendShapeWeight(0, 50);

        var baked = new Mesh();
        _renderer.BakeMesh(baked);
        // The bone rises by 2: the middle vertex takes half, 1, and the last all of it. Half of
        // the shape's 4 adds another 2 there, which makes 4.
        Vector3[] expected = [Vector3.Zero, new(1, 1, 0), new(2, 4, 0)];
        for (int i = 0; i < expected.Length; i++)
            Assert.True((baked.Vertices[i] - expected[i]).Length() < 1e-4f, $"vertex {i} is at {baked.Vertices[i]}");

        // The drawn mesh follows by itself once the object has been seen.
        Camera camera = new GameObject("camera").AddComponent<Camera>()!;
        // Placed relative to the root, so the camera keeps the object in view although the root
        // has been moved and turned.
        camera.Transform.SetParent(_root.Transform, worldPositionStays: false);
        camera.Transform.LocalPosition = new Vector3(0, 0, -10);
        Assert.True(CullingParameters.TryGet(camera, out CullingParameters parameters));
        new RenderContext().Cull(parameters);
        Assert.Equal(baked.Vertices.ToArray(), _renderer.DrawnMesh!.Vertices.ToArray());
        // Skinning must write to a mesh of its own and leave the shared one alone.
        Assert.Equal(Vector3.UnitX * 2, _renderer.SharedMesh!.Vertices[2]);
    }

    [Theory]
    [InlineData(SkinQuality.Bone1, 8)]
    [InlineData(SkinQuality.Bone2, 5)]
    [InlineData(SkinQuality.Bone4, 4)]
    public void Fewer_bones_are_the_heaviest_ones(SkinQuality quality, float height)
    {
        // Only the third entry, with weight 0.5, belongs to the raised bone. One bone gives the
        // full 8; two keep 0.5 and 0.3, which are scaled up to a sum of 1, so 8 * 0.5 / 0.8 = 5;
        // four give 8 * 0.5 = 4.
        _renderer.SharedMesh!.SetBoneWeights([.. Enumerable.Repeat(new BoneWeight(0, 0, 1, 0, new Vector4(0.1f, 0.1f, 0.5f, 0.3f)), 3)]);
        _renderer.Quality = quality;
        _bone.LocalPosition += new Vector3(0, 8, 0);
        var baked = new Mesh();
        _renderer.BakeMesh(baked);
        Assert.Equal(height, baked.Vertices[0].Y, 1e-5f);
    }

    [Fact]
    public void A_normal_stays_upright_where_a_bone_stretches_its_surface()
    {
        _renderer.SharedMesh!.SetNormals([.. Enumerable.Repeat(new Vector3(0.6f, 0.8f, 0), 3)]);
        _bone.LocalScale = new Vector3(-3, 1, 1);
        var baked = new Mesh();
        _renderer.BakeMesh(baked);
        // A normal is transformed by the inverse transpose, so its X is divided by the scale: 0.6
        // / -3 = -0.2. Multiplying instead would give -1.8 and tilt it the wrong way.
        Assert.Equal(0, Vector3.Distance(Vector3.Normalize(new(-0.2f, 0.8f, 0)), Vector3.Normalize(baked.Normals[2])), 1e-5f);
    }

    [Fact]
    public void The_bounds_grow_with_the_bones_and_their_weights_until_somebody_sets_them()
    {
        _bone.LocalPosition += new Vector3(0, 8, 0);
        Assert.Equal(8, _renderer.Bounds.Max.Y);
        _renderer.LocalBounds = new Bounds(Vector3.Zero, Vector3.One);
        Assert.Equal(1, _renderer.Bounds.Max.Y);
        // Bounds that were set by hand hold until this call, after which they are calculated
        // again.
        _renderer.ResetLocalBounds();
        _renderer.SharedMesh!.SetBoneWeights([.. Enumerable.Repeat(new BoneWeight(0, 0, 0, 0, Vector4.UnitX), 3)]);
        // No vertex uses the raised bone any more, so its height no longer counts.
        Assert.Equal(0, _renderer.Bounds.Max.Y);
    }

    /// <summary>
    /// The shape lifts by 4 at weight 100, so 150 reaches 6, beyond the full shape, and -50 goes
    /// down to -2. Weight / 25 is the same sum in short.
    /// </summary>
    [Theory]
    [InlineData(true, 150, 6)]
    [InlineData(false, 150, 6)]
    [InlineData(true, -50, 0)]
    public void The_bounds_hold_what_a_blend_shape_has_moved(bool hasBones, float weight, float top)
    {
        // Without bone weights the blend shape alone moves the vertices, and the bounds must come
        // out the same.
        if (!hasBones)
            _renderer.SharedMesh!.SetBoneWeights([]);
        _renderer.SetBlendShapeWeight(0, weight);
        Assert.Equal((top, Math.Min(0, weight / 25)), (_renderer.Bounds.Max.Y, _renderer.LocalBounds.Min.Y));
    }

    [Fact]
    public void The_drawn_mesh_follows_the_shared_one()
    {
        Camera camera = new GameObject("camera").AddComponent<Camera>()!;
        camera.Transform.SetParent(_root.Transform);
        camera.Transform.LocalPosition = new Vector3(0, 0, -10);
        Mesh mesh = _renderer.SharedMesh!;
        Assert.Equal(3, CountSeenVertices());
        // The renderer is not told of the change; the next cull has to notice that the shared mesh
        // is different.
        mesh.SetVertices([Vector3.Zero, Vector3.UnitY, Vector3.UnitX, Vector3.One]);
        Assert.Equal(4, CountSeenVertices());
        mesh.Clear();
        Assert.Equal(0, CountSeenVertices());

        // Culls anew each time, since the drawn mesh is only brought up to date when a camera sees
        // the object.
        int CountSeenVertices()
        {
            Assert.True(CullingParameters.TryGet(camera, out CullingParameters parameters));
            new RenderContext().Cull(parameters);
            return _renderer.DrawnMesh!.VertexCount;
        }
    }
}
