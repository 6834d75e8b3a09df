using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Drovan.RenderPipeline.NPC;

/// <summary>Hands a crowd's data to its shaders (Crowds/route.glsl, crowd.shader), the same way alone and in a batch.</summary>
internal sealed class CrowdShaderValues
{
    internal static readonly GlobalKeyword UnitCull = new("UNIT_CULL");
    private static readonly GlobalKeyword HiZDepth = new("_HIZ_DEPTH_ON");
    private static readonly GlobalKeyword BoneBuffer = new("_HAS_GPU_SKIN_BONE_BUFFER");

    /// <summary>Moving limbs reach further than the mesh at rest.</summary>
    private const float ReachOfAnimations = 1.25f;

    private readonly int _nodes = Shader.PropertyToId("traceNodeDatasBuffer");
    private readonly int _parameters = Shader.PropertyToId("npcParmDatasBuffer");
    private readonly int _nodeCount = Shader.PropertyToId("TraceNodeDataCount");
    private readonly int _time = Shader.PropertyToId("_Time_G");
    private readonly int _animations = Shader.PropertyToId("animationUVsBuffer");
    private readonly int _bones = Shader.PropertyToId("gpuSkinBoneMatBuffer");
    private readonly int _colors = Shader.PropertyToId("clothColorsBuffer");
    private readonly int _turnSpeed = Shader.PropertyToId("TurnSpeed");
    private readonly int _boneCount = Shader.PropertyToId("gpuDrivenBoneCount");
    private readonly int _textureSize = Shader.PropertyToId("gpuDrivenAnimationTextureSize");
    private readonly int _results = Shader.PropertyToId("cullingResultBuffer");
    private readonly int _radius = Shader.PropertyToId("cullingRadius");
    private readonly int _depthTest = Shader.PropertyToId("zTestModle");

    /// <summary>The first figure of each crowd of a batch, then the number of all.</summary>
    internal int Offsets { get; } = Shader.PropertyToId("npcDataOffsetBuffer");

    internal void SetFigures(CommandBufferEx cmd, bool isBatch, GraphicsBuffer nodes, GraphicsBuffer lights, GraphicsBuffer parameters, GraphicsBuffer results)
    {
        cmd.SetKeyword(UnitCull, isBatch);
        cmd.DisableKeyword(HiZDepth);
        cmd.SetGlobalBuffer(_nodes, nodes);
        cmd.SetGlobalBuffer(GpuDrivenCulling.Lights, lights);
        cmd.SetGlobalBuffer(_parameters, parameters);
        cmd.SetGlobalBuffer(_results, results);
        cmd.SetGlobalInt(_nodeCount, GpuDrivenNpc.traceNodeDataCount);
        cmd.SetGlobalFloat(_time, (float)Time.Now);
    }

    /// <param name="bones">Null when the animation texture has them.</param>
    internal void SetLooks(
        CommandBufferEx cmd, GraphicsBuffer animations, GraphicsBuffer? bones, GraphicsBuffer colors, float turnSpeed, int boneCount, int textureSize)
    {
        cmd.SetGlobalBuffer(_animations, animations);
        cmd.SetKeyword(BoneBuffer, bones is not null);
        if (bones is not null)
            cmd.SetGlobalBuffer(_bones, bones);
        cmd.SetGlobalBuffer(_colors, colors);
        cmd.SetGlobalFloat(_turnSpeed, turnSpeed);
        cmd.SetGlobalInt(_boneCount, boneCount);
        cmd.SetGlobalInt(_textureSize, textureSize);
    }

    /// <summary>Equal depths always pass, or the figures would fail against their own prepass.</summary>
    internal void SetDepthTest(CommandBufferEx cmd, bool onlyEqual) =>
        cmd.SetGlobalFloat(_depthTest, (float)(onlyEqual ? Engine.Rendering.CompareFunction.Equal : Engine.Rendering.CompareFunction.LessEqual));

    /// <summary>Counts the figures in view into the argument records, which must begin with no instances.</summary>
    internal void Cull(CommandBufferEx cmd, ComputeShader shader, GraphicsBuffer arguments, ReadOnlySpan<uint> emptyRecords, int figures, float meshRadius)
    {
        cmd.SetBufferData(arguments, emptyRecords);
        cmd.SetComputeBufferParam(shader, GpuDrivenNpc.cullingKernelIndex, GpuDrivenCulling.Arguments, arguments);
        cmd.SetComputeFloatParam(shader, _radius, meshRadius * ReachOfAnimations);
        cmd.SetGlobalInt(GpuDrivenCulling.InstanceCount, figures);
        GpuDrivenCulling.Dispatch(cmd, shader, GpuDrivenNpc.cullingKernelIndex, figures);
    }
}
