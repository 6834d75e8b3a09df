/*
 * Bakes primitives into occluder boxes and checks the boxes, their search tree, their registration
 * and the frustum test. Bake creates a primitive below a common root, gives it an
 * OccluderGenerator and runs it with a chosen voxel step; the tests then read the generator's
 * results or the shared OccluderManager. Destroying the root after a test removes the generators,
 * which matters because the registry outlives the test and its counts are expected to start at
 * zero.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Xunit;

namespace Tests.Crowds;

public sealed class OccluderBakingTests : IDisposable
{
    private readonly GameObject _root = new("baked");

    public void Dispose() => EngineObject.DestroyImmediate(_root);

    private OccluderGenerator Bake(PrimitiveKind kind, Vector3 size, Vector3 place = default, Vector3 angles = default, float step = 0.5f)
    {
        GameObject made = Primitives.Create(kind);
        made.Transform.SetParent(_root.Transform);
        made.Transform.SetPose(place, Rotation.FromEuler(angles));
        made.Transform.LocalScale = size;
        OccluderGenerator generator = made.AddComponent<OccluderGenerator>()!;
        // The step must be set before Run, which divides the object into voxels by it.
        generator.FixStep = step;
        generator.Run();
        return generator;
    }

    /// <summary>
    /// The counts are size divided by step: 1, 1.5 and 2 at 0.5 give 2, 3 and 4. A step that is
    /// zero or would give too many voxels falls back to 10 each way, and a flat quad still gets one
    /// layer. A place a million units away must not change the counts.
    /// </summary>
    [Theory]
    [InlineData(PrimitiveKind.Cube, 1, 1.5f, 2, 0, 0.5f, 2, 3, 4)]
    [InlineData(PrimitiveKind.Cube, 3, 1, 2, 0, 0.5f, 6, 2, 4)]
    [InlineData(PrimitiveKind.Cube, 20, 20, 20, 0, 0.5f, 10, 10, 10)] // 40 each way would be too many
    [InlineData(PrimitiveKind.Cube, 4, 2, 1, 0, 0, 10, 10, 10)]
    [InlineData(PrimitiveKind.Cube, 4, 2, 1, 0, 1e-9f, 10, 10, 10)]
    [InlineData(PrimitiveKind.Cube, 2, 2, 2, 1e6f, 0.5f, 4, 4, 4)]
    [InlineData(PrimitiveKind.Quad, 2, 3, 0, 1e6f, 0.5f, 4, 6, 1)]
    public void A_block_bakes_to_one_box_around_it(PrimitiveKind kind, float x, float y, float z, float away, float step, int columns, int rows, int layers)
    {
        OccluderGenerator generator = Bake(kind, new Vector3(x, y, z), new Vector3(away), step: step);
        OccluderBounds box = Assert.Single(generator.OccluderBoundsList);
        Assert.Equal(new VoxelCounts(columns, rows, layers), generator.GridSize);
        // Floats near a million lie 0.0625 apart, so the tolerance grows with the distance, to
        // about 0.2 there.
        Assert.True(Vector3.Distance(box.center, new Vector3(away)) <= 1e-3f + away * 2e-7f, box.ToString());
        // Boxes are a little larger than the object: 0.501 of the size to each side instead of
        // 0.5.
        Assert.True(Vector3.Distance(box.halfextends, new Vector3(x, y, z) * 0.501f) < 1e-3f, box.ToString());
    }

    [Fact]
    public void Boxes_enclose_turned_and_round_things_without_overlapping_and_the_largest_comes_first()
    {
        // The fixed seed gives the same shapes in every run on one runtime, so a failure can be
        // repeated.
        var random = new Random(2);
        Vector3 Any(float range) => new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * range;
        for (int round = 0; round < 12; round++)
        {
            OccluderGenerator generator = Bake(round % 2 == 0 ? PrimitiveKind.Sphere : PrimitiveKind.Cube, Any(3) + new Vector3(2.5f), Any(50), Any(360));
            Bounds[] boxes = [.. generator.OccluderBoundsList.Select(box => new Bounds(box.center, box.halfextends))];
            for (int i = 0; i < 200; i++)
            {
                // A local point within 0.48 of the centre lies inside both the unit cube and the
                // unit sphere. The square root favours points near the surface, where a gap
                // between boxes is likeliest.
                Vector3 inside = Vector3.Normalize(Any(1) - new Vector3(0.5f)) * (0.48f * MathF.Sqrt(random.NextSingle()));
                // The boxes are widened slightly so that rounding loses no point on a shared face;
                // up to eight boxes can meet at one corner.
                Assert.InRange(boxes.Count(box => (box with { Extents = box.Extents + new Vector3(1e-4f) }).Contains(generator.Transform.TransformPoint(inside))), 1, 8);
            }
            // Neighbours may touch, so the boxes are shrunk first; a core must then intersect only
            // itself.
            Bounds[] cores = [.. boxes.Select(box => box with { Extents = box.Extents - new Vector3(0.01f) })];
            Assert.All(cores, core => Assert.Single(cores, core.Intersects));

            float[] volumes = [.. boxes.Select(box => box.Size.X * box.Size.Y * box.Size.Z)];
            Vector3 all = generator.GetComponent<Renderer>()!.Bounds.Size;
            Assert.True(volumes.Zip(volumes.Skip(1)).All(pair => pair.First >= pair.Second * 0.999f));
            // Several boxes must together take less room than the single box around the renderer,
            // or baking would gain nothing.
            Assert.True(boxes.Length > 1 && volumes.Sum() < all.X * all.Y * all.Z);

            generator.BuildBVH();
            // A binary tree with one box to a leaf has one inner node fewer than leaves: 5 boxes
            // make 9 nodes.
            Assert.Equal(boxes.Length * 2 - 1, generator.m_BoundsBvh!.AllNodes.Count);
            // A node's range includes both ends, hence the 1 added for the slice.
            Assert.All(generator.m_BoundsBvh.AllNodes, node => Assert.All(
                generator.OccluderBoundsList[node.startIdx..(node.endIdx + 1)], box => Assert.True(node.bounds.Contains(box.center))));
        }
    }

    [Fact]
    public void The_registry_counts_each_generators_renderers_behind_those_of_the_earlier_ones()
    {
        OccluderManager registry = OccluderManager.Instance;
        OccluderGenerator first = Bake(PrimitiveKind.Cube, Vector3.One);
        // One renderer has no mesh filter and the other a filter without a mesh. Both give no box
        // but still take a place in the renderer list.
        foreach (Type[] parts in (Type[][])[[typeof(MeshRenderer)], [typeof(MeshRenderer), typeof(MeshFilter)]])
        {
            var withoutMesh = new GameObject("empty", parts);
            withoutMesh.Transform.SetParent(_root.Transform);
            first.BakeRenderer(withoutMesh.GetComponent<Renderer>()!);
        }
        // An edit, like the disabling and enabling below, must not register anything twice.
        Authoring.ValuesEdited(first);
        OccluderGenerator second = Bake(PrimitiveKind.Cube, Vector3.One);
        second.Enabled = false;
        second.Enabled = true;
        Assert.Equal((4, 4), (registry.RendererList.Count, registry.OriginShadowCastingMode.Count));
        // The first generator holds three renderers, its own and the two without a mesh, so the
        // second one's box points to index 3.
        Assert.Equal([0, 3], registry.OccluderBoundsList.Select(box => box.Parent_RendererID));

        EngineObject.DestroyImmediate(first);
        // With the first generator gone, the remaining indices move down, from 3 to 0.
        Assert.Equal([0], registry.OccluderBoundsList.Select(box => box.Parent_RendererID));
        second.ClearBounds();
        Assert.Null(registry.m_BoundsComputeBuffer);
    }

    [Fact]
    public void The_frustum_test_leaves_only_what_the_main_camera_sees()
    {
        using var stage = new CrowdStage();
        OccluderGenerator[] generators = [Bake(PrimitiveKind.Cube, Vector3.One), Bake(PrimitiveKind.Cube, Vector3.One, new Vector3(9, 0, 0))];
        Array.ForEach(generators, generator => generator.TestFrustumCulling = 1);
        // The test takes effect during a frame, so one must run before the renderers are read.
        MainLoop.RunFrame(0);
        Assert.Equal([true, false], generators.Select(generator => generator.RendererList[0]!.Enabled));
        Assert.Equal(12, DebugLines.Current.Count(line => line.Frame == Time.FrameCount)); // the edges of the one box in view
        // Clearing must also switch the renderer back on that the frustum test had hidden.
        generators[1].ClearBounds();
        Assert.True(generators[1].GetComponent<Renderer>()!.Enabled);
        Time.Advance(0); // the lines end with their frame
    }
}
