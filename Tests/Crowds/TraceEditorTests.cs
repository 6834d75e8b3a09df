/*
 * Checks the editor that writes routes, animation looks and probe light into a GpuDrivenNpc crowd.
 * The constructor couples a GPUDrivenTraceEditor to a crowd of one figure. Tests set the editor's
 * fields and flags, let a frame or a direct call carry them out, and compare the figure's data or
 * the node buffer that Uploaded reads back. The last test leaves the editor aside and checks the
 * spherical harmonics math by itself.
 */
using System.Numerics;
using Drovan.Rendering;
using Drovan.RenderPipeline.NPC;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Crowds;

public sealed class TraceEditorTests : IDisposable
{
    private readonly CrowdStage _stage = new();
    private readonly GpuDrivenNpc _crowd;
    private readonly GPUDrivenTraceEditor _editor;

    public TraceEditorTests()
    {
        _crowd = _stage.Crowd([_stage.Standing(1)]);
        _editor = _stage.Pipeline.Make<GPUDrivenTraceEditor>();
        _editor.Transform.Position = new Vector3(5, 6, 7);
        (_editor.gpuDrivenNpc, _editor.SelectNpcIndex) = (_crowd, 0);
    }

    private NpcData Figure => _crowd.npcDatas![_editor.SelectNpcIndex];

    public void Dispose()
    {
        // The probes are static, so those of one test would otherwise light the next.
        IndirectLighting.Probes = null;
        _stage.Dispose();
    }

    /// <summary>
    /// Reads the device's buffer, so it shows what was really uploaded. The crowd must have created
    /// that buffer by then.
    /// </summary>
    private TraceNodeData[] Uploaded()
    {
        var nodes = new TraceNodeData[_crowd.npcRenderData.traceNodeDatasBuffer!.Count];
        _crowd.npcRenderData.traceNodeDatasBuffer.GetData<TraceNodeData>(nodes);
        return nodes;
    }

    [Fact]
    public void An_edited_route_is_stored_with_unwrapped_headings_and_times_within_the_loop()
    {
        _editor.load = true;
        MainLoop.RunFrame(0);
        _editor.AddNode().Transform.SetParent(_editor.Transform); // the eleventh
        _editor.nodesEditor[0]!.Transform.Rotation = Rotation.FromEuler(new Vector3(0, -10, 0));
        GPUDrivenTraceNode second = _editor.nodesEditor[1]!;
        second.Transform.SetPose(new Vector3(1, 2, 3), Rotation.FromEuler(new Vector3(0, 10, 0)));
        (second.NodeStartTime, second.AnimationIndex) = (12, 2);
        (_editor.loopTotalTime, _editor.visibleTime, _editor.offsetTime, _editor.turnSpeed, _editor.save) = (10, 12, 25, 3, true);
        MainLoop.RunFrame(0);

        TraceNodeData[] route = Uploaded();
        // In a loop of 10 the visible time 12 is cut to 10, while the offset 25 wraps round to 5.
        // The save flag is cleared once it has been acted on.
        Assert.Equal((new Vector4(10, 10, 5, 0), 3f, false), (Figure.npcParm0, _crowd.npcRenderData.TurnSpeed, _editor.save));
        // Headings are stored in radians. -10 degrees becomes 350 (6.1087), and the next node's 10
        // becomes 370 (6.4577), so that the way between them is a turn of 20 degrees and not of
        // 340 the other way.
        Assert.Equal(6.1087f, route[0].traceNodePosition.W, 0.001f);
        Assert.Equal(6.4577f, route[1].traceNodePosition.W, 0.001f);
        // The start time 12 is cut to the loop's end at 10.
        Assert.Equal((new Vector3(1, 2, 3), new Vector4(0, 10, 0, 2)), (route[1].traceNodePosition.AsVector3(), route[1].TraceNodeParm));

        _editor.Load();
        // A loop of 0 has nothing to wrap into; the offset must come out as 0 and not as NaN.
        _editor.loopTotalTime = 0;
        _editor.Save();
        // Loading rebuilds the children from the stored route of ten, so the eleventh node is
        // gone.
        Assert.Equal((10, 0f), (_editor.Transform.ChildCount, Figure.npcParm0.Z));
        Assert.True(Vector4.Distance(route[1].traceNodePosition, Uploaded()[1].traceNodePosition) < 0.001f);
    }

    [Fact]
    public void An_empty_crowd_gets_figures_and_the_looks_of_an_animator()
    {
        // Taken before the crowd is emptied, since the animator has to give the same table again.
        List<Vector4> table = _crowd.npcRenderData.animationUVs!;
        (_crowd.npcDatas, _crowd.npcRenderData) = (null, new NPCRenderData());
        _editor.gpuSkinAnimator = _stage.Load<GameObject>("Templates/Villager").GetComponent<GPUSkinAnimator>();
        _editor.Add();
        _editor.Add();
        (_editor.allPositionOffsetAdd, _editor.allPositionOffset, _editor.setRandomAnimationIndex, _editor.setRandomAnimationOffset) = (Vector3.One, true, true, true);
        MainLoop.RunFrame(0);

        Assert.Equal(table, _crowd.npcRenderData.animationUVs);
        // Two figures with ten nodes each, and the figure added last is the selected one.
        Assert.Equal((1, 20, 5), (_editor.SelectNpcIndex, Uploaded().Length, _crowd.npcRenderData.gpuDrivenBoneCount));
        Assert.All(Uploaded(), node => Assert.True(node.traceNodePosition == new Vector4(1, 1, 1, 0) && node.TraceNodeParm.W is 0 or 1 or 2));
        Assert.NotEqual(_crowd.npcDatas![0].npcParm0.W, _crowd.npcDatas[1].npcParm0.W);
    }

    [Fact]
    public void Every_node_gets_the_light_of_the_probes_near_it_or_else_the_ambient_light()
    {
        _crowd.npcDatas = [_stage.Standing(0), _stage.Standing(1), _stage.Standing(4)];
        float[] Red() => [.. _crowd.npcDatas.Select(figure => MathF.Round(figure.lightProbesData![0].SHAr.W, 3))];
        _editor.SetLightProbeDataAll();
        Assert.Equal([0.214f, 0.214f, 0.214f], Red());

        // 54 floats are the coefficients of two probes, 27 each, so the third position has none.
        var probes = IndirectLighting.Probes = new LightProbes { Positions = [default, new(4, 0, 0), Vector3.One], Coefficients = new float[54] };
        probes.BakedProbes[1][0, 0] = 1;
        _editor.SetLightProbeDataAll();
        // The middle figure is 1 away from the dark probe and 3 from the red one. Weights by
        // inverse square give (1/9) / (1 + 1/9) = 0.1, so the third position does not count.
        Assert.Equal([0, 0.1f, 1], Red());
        Assert.Equal(new Vector4(0, 0, 0, 1), GPUDrivenTraceNode.GetProbeData(new Vector3(4, 0, 0), null)["SHAr"]);
    }

    [Fact]
    public void Packed_harmonics_give_the_same_light_and_a_medium_sees_the_mean_of_it()
    {
        // The fixed seed gives the same coefficients in each run.
        var random = new Random(1);
        SphericalHarmonicsL2 probe = default;
        foreach (ref float coefficient in probe)
            coefficient = random.NextSingle();
        var packed = new Vector4[7];
        SphericalHarmonicMath.PackCoefficients(packed, probe);
        for (int i = 0; i < 20; i++)
        {
            Vector3 direction = Vector3.Normalize(new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) - new Vector3(0.5f));
            Assert.True(Vector3.Distance(probe.Evaluate(direction), SphericalHarmonicMath.EvaluateAmbientProbe(direction, packed)) < 1e-5f);
        }

        // Light from a direction is 3/2 of what a surface gets of the first band, and the phase function keeps g of that.
        SphericalHarmonicsL2 tilted = SphericalHarmonicsL2.FromGradient(new Vector3(3), new Vector3(2), new Vector3(1));
        ZonalHarmonicsL2 phase = ZonalHarmonicsL2.GetHenyeyGreensteinPhaseFunction(0.5f);
        SphericalHarmonicsL2 seen = SphericalHarmonicMath.Convolve(SphericalHarmonicMath.RescaleCoefficients(SphericalHarmonicMath.UndoCosineRescaling(tilted), 2), phase);
        SphericalHarmonicMath.PackCoefficients(packed, SphericalHarmonicMath.PremultiplyCoefficients(seen));
        // The gradient is a constant 2 with a slope of 1 upwards. The slope becomes 1.5, then 0.75
        // through g = 0.5, and the factor 2 makes the sum 5.5.
        Assert.Equal(2 * (2 + 1.5f * 0.5f), SphericalHarmonicMath.EvaluateAmbientProbe(Vector3.UnitY, packed).X, 0.001f);
        // Overwrites the coefficients that phase held. With g = 0 forward and backward weigh the
        // same, so the middle band is 0.
        ZonalHarmonicsL2.GetCornetteShanksPhaseFunction(phase, 0);
        Assert.Equal([0.282095f, 0, 0.0630785f], phase.coeffs);
    }
}
