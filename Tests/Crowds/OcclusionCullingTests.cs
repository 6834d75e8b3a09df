/*
 * Draws a wide, thin wall that hides two things from the camera, and checks how occlusion culling
 * changes their renderers. A Yard builds the scene, bakes an OccluderGenerator and installs a
 * depth pyramid pass and a culling pass through ToolPasses. Culling acts on the renderers
 * themselves, so States shows it as one character per thing, in the order of the Add calls.
 * Results arrive late, in the next frame or when the readbacks are finished, so the tests count
 * frames exactly.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Xunit;

namespace Tests.Crowds;

/// <summary>A wall before the camera with things behind it and beside it.</summary>
[Trait(LayeredDevice.Trait, LayeredDevice.Too)]
public sealed class OcclusionCullingTests(GraphicsThread graphics)
{
    private sealed class Yard : IDisposable
    {
        private readonly List<Renderer> _things = [];
        /// <summary>
        /// Set by the factory given to ToolPasses.Install, which runs it before it returns, so the
        /// field is filled once the constructor ends.
        /// </summary>
        private HiZCullingComputePass _culling = null!;

        internal Yard(Action<CrowdStage>? change = null, bool debugsFrames = false)
        {
            change?.Invoke(Stage);
            Wall = Add(new Vector3(0, 0.5f, 0), ShadowCastingMode.On, new Vector3(5, 4, 0.1f));
            Add(new Vector3(-0.5f, 0.5f, 4), ShadowCastingMode.TwoSided);
            Add(new Vector3(0.8f, 0, 9), ShadowCastingMode.Off);
            Add(new Vector3(4.6f, 0.5f, 4), ShadowCastingMode.On); // looks out beside the wall
            Add(new Vector3(0, 0.5f, -2), ShadowCastingMode.On);
            Add(new Vector3(0, 0.5f, -20), ShadowCastingMode.On); // behind the camera
            Add(new Vector3(0, 0.5f, 4), ShadowCastingMode.On).GetComponent<MeshFilter>()!.SharedMesh = null;
            Generator = Stage.Pipeline.Make<OccluderGenerator>();
            Generator.BakeAll();
            ToolPasses.Install(Stage.Camera, () =>
            {
                var pyramid = new DepthMipmapComputePass(ComputeShader.Find("Drovan/HiZDepthPyramid"), ComputeShader.Find("Drovan/HiZDepthCopy"));
                _culling = new HiZCullingComputePass(ComputeShader.Find("Drovan/HiZCulling"));
                return (graph, rendering, frame) =>
                {
                    // Hi-Z culling tests bounds against a depth pyramid, so the pyramid pass is
                    // added first.
                    pyramid.AddFrameGraphPass(graph, rendering, frame);
                    _culling.AddFrameGraphPass(graph, rendering, frame, debugsFrames);
                };
            });
        }

        internal CrowdStage Stage { get; } = new(200, 90);

        internal Renderer Wall { get; }

        internal OccluderGenerator Generator { get; }

        internal HiZCullingComputePass Culling => _culling;

        /// <summary>For each thing the number of its shadow mode, or a dash while it is disabled.</summary>
        internal string States => string.Concat(_things.Select(thing => thing.Enabled ? $"{(int)thing.ShadowCastingMode}" : "-"));

        /// <summary>After frames that each last long enough for the device.</summary>
        internal string StatesAfter(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                CrowdStage.Frame();
                // Without this wait the number of frames until a result arrives would depend on
                // the device's speed.
                GraphicsDevice.Current.Finish();
            }
            return States;
        }

        public void Dispose()
        {
            // Outstanding readbacks are completed while the stage still exists. Stage.Dispose has
            // to stay last, because the steps before it use the stage.
            _culling.Release();
            GraphicsDevice.Current.FinishReadbacks();
            (Stage.Pipeline.Renderer.RenderScale, Stage.Pipeline.Renderer.msaaSampleCount) = (1, MsaaQuality.Disabled);
            Stage.Dispose();
        }

        private Renderer Add(Vector3 place, ShadowCastingMode mode, Vector3? size = null)
        {
            var thing = Stage.Pipeline.Make<MeshRenderer>();
            thing.GameObject.AddComponent<MeshFilter>()!.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Cube);
            (thing.Transform.Position, thing.Transform.LocalScale, thing.ShadowCastingMode) = (place, size ?? Vector3.One, mode);
            thing.SharedMaterial = new Material(Shader.Find("Drovan/Unlit")!);
            _things.Add(thing);
            return thing;
        }
    }

    private const string AllShown = "1201111";
    /// <summary>
    /// The thing that casts shadows becomes ShadowsOnly (2 turns into 3). The one with shadows off
    /// has nothing left to draw and is disabled (0 turns into a dash).
    /// </summary>
    private const string TwoHidden = "13-1111";

    [Theory]
    [InlineData("plain")]
    [InlineData("half size")]
    [InlineData("dynamic")]
    [InlineData("dynamic, upscaled")]
    [InlineData("samples")]
    [InlineData("frame debugger")]
    public void What_stands_behind_a_wall_only_casts_shadows_until_the_wall_goes(string way) => graphics.Run(() =>
    {
        using var yard = new Yard(
            stage =>
            {
                FrameGraphRendererData renderer = stage.Pipeline.Renderer;
                stage.Switch<DRSFeature>(way == "dynamic, upscaled");
                renderer.RenderScale = way == "half size" ? 0.5f : 1;
                if (way == "samples")
                    (renderer.AAMethod, renderer.msaaSampleCount) = (AntiAliasingMethod.MSAA, MsaaQuality._4x);
            },
            debugsFrames: way == "frame debugger");
        yard.Stage.Camera.GetDrovanAdditionalCameraData().DynamicResolutionSettings =
            new() { enabled = way.StartsWith("dynamic", StringComparison.Ordinal), forceResolution = true, forcedPercentage = 50 };
        // Tuple items are evaluated from left to right, so these are the states after frames 1, 2
        // and 5. The first frame's result is applied in the second.
        Assert.Equal((AllShown, TwoHidden, TwoHidden), (yard.StatesAfter(1), yard.StatesAfter(1), yard.StatesAfter(3)));
        // Leaves Enabled and the shadow mode alone, so the wall's own character stays 1.
        yard.Wall.ForceRenderingOff = true;
        yard.Stage.Camera.Transform.Position += Vector3.UnitY * 2; // to look over the near cube
        Assert.Equal(AllShown, yard.StatesAfter(2));
    });

    [Fact]
    public void A_result_for_other_lists_is_dropped_and_renderers_that_leave_get_their_state_back() => graphics.Run(() =>
    {
        using var yard = new Yard();
        yard.StatesAfter(1);
        // Reversing keeps the count, so a result for the old order has the right length but would
        // fit the wrong renderers.
        yard.Generator.RendererList.Reverse();
        Authoring.ValuesEdited(yard.Generator);
        // Delivers the result of the frame above, which would hide two things if the list had
        // stayed the same.
        GraphicsDevice.Current.FinishReadbacks();
        Assert.Equal(AllShown, yard.States);

        yard.Generator.RendererList.Reverse();
        Authoring.ValuesEdited(yard.Generator);
        Assert.Equal(TwoHidden, yard.StatesAfter(2));
        // The renderers get their state back, and a result still under way must not hide them
        // again when the readbacks finish.
        yard.Culling.OnPassCulled(null!);
        GraphicsDevice.Current.FinishReadbacks();
        Assert.Equal((AllShown, TwoHidden), (yard.States, yard.StatesAfter(2)));
        yard.Generator.Enabled = false;
        Assert.Equal((AllShown, AllShown), (yard.States, yard.StatesAfter(2)));
    });
}
