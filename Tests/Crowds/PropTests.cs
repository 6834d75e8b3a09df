/*
 * Checks GPU-driven static props, which are batches of one mesh at many places, drawn through a
 * GPUDrivenStaticThingsSceneMgr or without one. Manager makes a scene manager that is switched
 * off, and Batch fills a batch and registers it. A test then enables the manager, which hides the
 * scene objects that a batch names as its objRoot. The results are read from buffers, recorded
 * commands and pictures, and the hidden objects must return when the manager stops or fails.
 */
using System.Numerics;
using Drovan.Rendering;
using Drovan.RenderPipeline.NPC;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Tests.RenderPipeline;
using Xunit;

namespace Tests.Crowds;

public sealed class PropTests(GraphicsThread graphics)
{
    /// <summary>
    /// Returned disabled, so that a test can register its batches before the manager starts.
    /// </summary>
    private static GPUDrivenStaticThingsSceneMgr Manager(CrowdStage stage, bool culls = true)
    {
        var manager = stage.Pipeline.Make<GPUDrivenStaticThingsSceneMgr>();
        (manager.Enabled, manager.computeShader, manager.useComputerCulling) = (false, ComputeShader.Find("Drovan/PropCulling"), culls);
        return manager;
    }

    /// <summary>Cubes in a light of one colour, or without one of their own.</summary>
    private static GPUDrivenStaticThings Batch(CrowdStage stage, GPUDrivenStaticThingsSceneMgr? manager, Vector3? light, params Matrix4x4[] places)
    {
        var batch = stage.Pipeline.Make<GPUDrivenStaticThings>();
        // Off while the fields are filled and on again at the end, so that enabling meets complete
        // data.
        batch.Enabled = false;
        batch.gpuDrivenStaticThingsSceneMgr = manager;
        batch.staticThingsRenderData.mesh = PrimitiveMeshes.Get(PrimitiveKind.Cube);
        batch.staticThingsRenderData.material = new Material(Shader.Find("Drovan/Props")!);
        batch.staticThingsNodeDatas = [.. places.Select(place => new StaticThingsNodeData { transform = place })];
        // A null light leaves the probe data at zero. A given one serves as sky, equator and
        // ground alike, so the faces of a cube get the same light.
        batch.lightProbesData = [.. places.Select(_ => light is { } all ? LightProbesData.From(SphericalHarmonicsL2.FromGradient(all, all, all)) : default)];
        batch.Enabled = true;
        manager.Alive()?.gpuDrivenStaticThings!.Add(batch);
        return batch;
    }

    /// <summary>
    /// Scale comes before translation, or the place would be scaled too. Cubes 0.6 wide and one
    /// unit apart leave gaps between them.
    /// </summary>
    private static Matrix4x4 At(float x, float z = 0, float size = 0.6f) => Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(x, 0, z);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Batches_keep_their_own_places_and_lights_beside_faulty_ones_and_beside_one_without_a_manager(bool culls) => graphics.Run(() =>
    {
        using var stage = new CrowdStage();
        stage.Sun.Enabled = false;
        GPUDrivenStaticThingsSceneMgr manager = Manager(stage, culls);
        // Leaves three places with only two lights. Just the cube at x = -3 is in view.
        Batch(stage, manager, Vector3.UnitX, At(0, -20), At(-3), At(0, 40)).lightProbesData.RemoveAt(2);
        Batch(stage, manager, Vector3.One);
        Batch(stage, manager, Vector3.One, At(-2)).staticThingsRenderData.material = null;
        Batch(stage, manager, Vector3.One, At(-1)).Enabled = false;
        manager.gpuDrivenStaticThings!.Add(null);
        Batch(stage, manager, Vector3.UnitY, [At(0), .. Enumerable.Repeat(At(1), 64), At(-13, 5, size: 8)]); // the last one only reaches into the view
        manager.Enabled = true;
        Batch(stage, null, Vector3.UnitZ, At(2), At(3));

        CrowdStage.Frame();
        Assert.Equal(culls ? 2 : 0, CrowdStage.Frame().Dispatches);

        // Running sums of the places in the entries before: 3, 0, 1, 1, 0 and 66, with the null
        // entry as 0. Faulty and disabled batches keep their ranges, so the later ones stay
        // aligned.
        Assert.Equal([0, 3, 3, 4, 5, 5], manager.staticThingsMgrNativeData.dataOffset);
        // With culling, the batch without a material still counts its visible cube; without
        // culling it gets 0. The disabled batch keeps its 1 both times, yet neither shows up in
        // the picture.
        Assert.Equal(culls ? [1, 0, 1, 1, 0, 66] : [3, 0, 0, 1, 0, 66], CrowdStage.InstanceCounts(manager.staticThingsMgrRenderData.bufferWithArgs!));
        // Samples x from -3 to 3. The dashes at -2 and -1 are the batch without a material and the
        // disabled one; blue comes from the batch without a manager.
        Assert.Equal("r--ggbb", string.Concat(Enumerable.Range(-3, 7).Select(x => stage.At(x, 0, 0) switch
        {
            { R: 255, G: 0 } => 'r',
            { G: 255, B: 0 } => 'g',
            { B: 255, R: 0 } => 'b',
            _ => '-',
        })));
    });

    [Fact]
    [Trait(LayeredDevice.Trait, LayeredDevice.Too)]
    public void Props_look_like_the_scene_objects_that_they_replace_and_that_return_without_them() => graphics.Run(() =>
    {
        using var stage = new CrowdStage(384, 216);
        var pine = stage.Load<GameObject>("Models/Pine");
        var material = stage.Load<Material>("Materials/Props");
        stage.Switch<MainLightShadowFeature>(true);
        stage.Sun.Shadows = LightShadows.Hard;
        stage.Camera.Transform.SetPose(new Vector3(0, 6, -7), Rotation.FromEuler(new Vector3(32, 0, 0)));
        TestScene.Add(stage.Pipeline, PrimitiveKind.Cube, new Vector3(0, -0.5f, 0), new Vector3(60, 1, 60), new Color(0.8f, 0.72f, 0.5f), "Drovan/SimpleLit");
        Transform root = stage.Pipeline.Make<GPUSkinInfo>().Transform;
        for (int i = 0; i < 12; i++)
        {
            Transform tree = EngineObject.Instantiate(pine, root).Transform;
            // Integer division makes three rows of four: tree 6 stands at x = 1.8 and z = 3.5.
            tree.SetPose(new Vector3(i % 4 * 3.4f - 5, 0, i / 4 * 3.5f), Rotation.FromEuler(new Vector3(0, i * 40, 0)));
            tree.LocalScale = new Vector3(1, 0.6f + i % 3 * 0.3f, 1);
        }
        List<MeshFilter> trees = [];
        root.GameObject.GetComponentsInChildren(trees);
        GPUDrivenStaticThingsSceneMgr manager = Manager(stage);
        // The places come from the mesh filters and not from the tree roots, so offsets inside the
        // model are kept.
        GPUDrivenStaticThings batch = Batch(stage, manager, null, [.. trees.Select(tree => tree.Transform.LocalToWorld)]);
        (batch.staticThingsRenderData.mesh, batch.staticThingsRenderData.material, batch.objRoot) = (trees[0].SharedMesh, material, root.GameObject);
        // The scene objects cast shadows, and the props do so only when this is switched off.
        manager.noShadow = false;

        // Both rounds are held against the same reference picture: first the props with the root
        // hidden, then the root's own trees.
        foreach (bool managed in (bool[])[true, false])
        {
            manager.Enabled = managed;
            CrowdStage.Frame();
            Assert.Equal(!managed, root.GameObject.ActiveSelf);
            PictureComparison.AssertLike(BackBuffer.Texture, "props");
        }
    });

    [Fact]
    public void A_manager_casts_no_shadow_by_default_and_gives_the_objects_back_when_its_data_fail()
    {
        using var stage = new CrowdStage();
        GPUDrivenStaticThingsSceneMgr manager = Manager(stage);
        GameObject objects = Batch(stage, manager, null, At(0)).objRoot = stage.Sun.GameObject;
        manager.Enabled = true;
        // Counts the indirect draws that a hook records. The hook is called without a null check,
        // so it must be set even after the manager failed to start.
        static int Draws(Action<CommandBufferEx, bool>? hook) => CrowdStage.Record(cmd => hook!(cmd, true)).Count(line => line.StartsWith("DrawMeshIndirect"));
        Assert.Equal((0, 0, 1), (Draws(Utils.DrawExpand_Dynamic_Shadow), Draws(Utils.DrawExpand_Depth_Only), Draws(Utils.DrawExpand_Opaque)));

        (manager.Enabled, manager.computeShader) = (false, null);
        manager.Enabled = true;
        Assert.Equal((true, 0), (objects.ActiveSelf, Draws(Utils.DrawExpand_Opaque)));
    }

    /// <summary>Otherwise it would hide itself, show them, wake, and so on until the stack is full.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_manager_leaves_props_shown_that_it_lies_below(bool comesLater)
    {
        using var stage = new CrowdStage();
        GameObject props = stage.Pipeline.Make<Light>("Props").GameObject;
        GPUDrivenStaticThingsSceneMgr manager = Manager(stage);
        Batch(stage, manager, Vector3.One, At(0)).objRoot = props;
        if (comesLater)
            manager.Enabled = true;
        // The manager is not below the props yet, so enabling it hides them.
        Assert.Equal(!comesLater, props.ActiveSelf);
        manager.Transform.SetParent(props.Transform);
        manager.Enabled = true;
        // When the manager was enabled earlier, the props were hidden already, and moving it below
        // them has to bring them back.
        Assert.True(props.ActiveSelf && manager.IsActiveAndEnabled);

        props.SetActive(false);
        Assert.False(props.ActiveSelf);
        props.SetActive(true);
        // Once outside, the manager hides the props again without being enabled anew.
        manager.Transform.SetParent(null);
        Assert.False(props.ActiveSelf);
    }
}
