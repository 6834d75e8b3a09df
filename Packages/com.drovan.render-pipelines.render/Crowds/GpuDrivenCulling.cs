using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Drovan.RenderPipeline.NPC;

/// <summary>What the culling of crowds and of props has in common (Crowds/culling.glsl).</summary>
internal static class GpuDrivenCulling
{
    internal const string SampleName = "GPU DRIVEN";
    internal static readonly GlobalKeyword ComputerCulling = new("COMPUTER_CULLING");
    internal static readonly int Arguments = Shader.PropertyToId("_bufferWithArgs");
    internal static readonly int InstanceCount = Shader.PropertyToId("instanceCount");
    internal static readonly int BatchCount = Shader.PropertyToId("batchCount");
    internal static readonly int DrawIndex = Shader.PropertyToId("drawIndex");
    internal static readonly int Lights = Shader.PropertyToId("lightProbesDataBuffer");

    private static readonly int ZBufferParams = Shader.PropertyToId("_ZBufferParams");
    private static readonly int CullingFar = Shader.PropertyToId("cullingFar");
    private static readonly int ViewProjection = Shader.PropertyToId("CurrentViewProjMat");

    /// <param name="far">Nothing is drawn beyond this distance along the view; -1 for no such limit.</param>
    internal static void SetView(CommandBufferEx cmd, ComputeShader shader, Camera camera, float far)
    {
        cmd.SetComputeVectorParam(shader, ZBufferParams, GpuDrivenNpc.GetZBufferParams(camera, out Matrix4x4 viewProjection));
        cmd.SetComputeFloatParam(shader, CullingFar, far);
        cmd.SetGlobalMatrix(ViewProjection, viewProjection);
    }

    /// <summary>With a thread for each item.</summary>
    internal static void Dispatch(CommandBufferEx cmd, ComputeShader shader, int kernel, int items) =>
        cmd.DispatchCompute(shader, kernel, (items + GpuDrivenNpc.cullingTheardCount - 1) / GpuDrivenNpc.cullingTheardCount, 1, 1);

    /// <summary>Of a ball around the mesh's origin that holds all of it.</summary>
    internal static float RadiusOf(Mesh? mesh) => mesh != null ? (Vector3.Abs(mesh.Bounds.Center) + mesh.Bounds.Extents).Length() : 0;
}
