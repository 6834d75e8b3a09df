/*
 * Turns each render hook into a pass number and a choice whether the crowd must be culled again,
 * then hands both to CommandExecute, which binds the buffers, culls if due and draws indirectly.
 * The choice travels in cullingOnce, while _latestCulling remembers the frame and distance of the
 * last culling so that later hooks can reuse its results. A crowd has just one set of results, so
 * culling for shadows replaces what was found for the figures.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Drovan.RenderPipeline.NPC;

/// <summary>When a crowd is culled, and its draws. Whichever camera draws, the main camera's view counts.</summary>
public sealed partial class GpuDrivenNpc
{
    /// <summary>Only culls, at the distance of shadows.</summary>
    public const int ShaderPass_PreDrawShadow = -2;

    /// <summary>Only culls.</summary>
    public const int ShaderPass_NONE = -1;
    /// <summary>
    /// Numbers from here up select a pass of the material and are drawn; negative ones only cull.
    /// </summary>
    public const int ShaderPass_Forward = 0;
    public const int ShaderPass_Shadow = 1;
    public const int ShaderPass_DepthOnly = 2;
    public const int ShaderPass_NPCMask = 3;
    public const int ShaderPass_PWMask = 4;

    private const float FigureDistance = 50;
    private const float ShadowDistance = 10;

    private static Camera? s_Camera;
    private static int frameCount;

    /// <summary>The next draw culls first.</summary>
    private bool cullingOnce;

    /// <summary>Null while the results name no figures yet.</summary>
    private (int Frame, float Distance)? _latestCulling;

    /// <summary>The main camera, looked up once a frame for all crowds.</summary>
    public static Camera? GetCatchMainCamera()
    {
        // A missing camera is looked up again at each call, even within the same frame.
        if (frameCount != Time.FrameCount || s_Camera == null)
        {
            s_Camera = Camera.Main;
            frameCount = Time.FrameCount;
        }
        return s_Camera;
    }

    /// <summary>What turns a stored depth into a distance, and the camera's matrix for the device.</summary>
    public static Vector4 GetZBufferParams(Camera camera, out Matrix4x4 currentViewProjMat)
    {
        currentViewProjMat = camera.WorldToCamera * Projections.ForDevice(camera.Projection);
        float byFar = Reciprocal(camera.FarClipPlane);
        float ratio = camera.FarClipPlane * Reciprocal(camera.NearClipPlane);
        // With near 0.5 and far 100 the ratio is 200. Reversed depth gives (199, 1, 1.99, 0.01),
        // so 1 / (1.99 * depth + 0.01) is 0.5 at depth 1 and 100 at depth 0. Otherwise 1 / (2 -
        // 1.99 * depth) is 0.5 at depth 0 and 100 at depth 1.
        return GraphicsCapabilities.Current.ReversedDepth
            ? new Vector4(ratio - 1, 1, (ratio - 1) * byFar, byFar)
            : new Vector4(1 - ratio, ratio, (1 - ratio) * byFar, ratio * byFar);

        // A plane at zero yields 0 instead of infinity.
        static float Reciprocal(float value) => MathF.Abs(value) < 8 * float.Epsilon ? 0 : 1 / value;
    }

    public void CommandExecute_DrawObject(CommandBufferEx cmd, bool flag)
    {
        // Results of this frame at distance 50 are reused. If shadows were culled at 10 in
        // between, the comparison fails and the figures are culled again.
        cullingOnce = !unitCullAndDraw || _latestCulling != (Time.FrameCount, FigureDistance);
        CommandExecute(cmd, ShaderPass_Forward, drawObject: true);
        cullingOnce = true;
    }

    public void CommandExecute_Shadow(CommandBufferEx cmd, bool flag)
    {
        if (unitCullAndDraw)
            cullingOnce = false;
        CommandExecute(cmd, ShaderPass_Shadow, drawObject: false);
    }

    public void CommandExecute_DepthOnly(CommandBufferEx cmd, bool flag)
    {
        CommandExecute(cmd, ShaderPass_DepthOnly, drawObject: false);
        cullingOnce = true;
    }

    public void CommandExecute_EarlyZ(CommandBufferEx cmd, bool flag)
    {
        if (useEarlyZ && earlyZ_Before)
            CommandExecute(cmd, ShaderPass_DepthOnly, drawObject: false);
    }

    public void CommandExecute_PreDrawObject(CommandBufferEx cmd, bool flag)
    {
        // Culls at 50 ahead of the opaque draw, which skips its own culling if these are still the
        // latest results.
        if (unitCullAndDraw)
            CommandExecute(cmd, ShaderPass_NONE, drawObject: false);
    }

    public void CommandExecute_PreDrawShadow(CommandBufferEx cmd, bool flag)
    {
        if (unitCullAndDraw)
            CommandExecute(cmd, ShaderPass_PreDrawShadow, drawObject: false);
    }

    public void CommandExecute_NPCMask(CommandBufferEx cmd, bool flag) => DrawMask(cmd, ShaderPass_NPCMask);

    /// <summary>Stands on no hook.</summary>
    public void CommandExecute_PWMask(CommandBufferEx cmd, bool flag) => DrawMask(cmd, ShaderPass_PWMask);

    /// <summary>Culls if that is due, and draws a pass of the material.</summary>
    /// <param name="drawObject">The early depth is drawn first, where the crowd has one.</param>
    public void CommandExecute(CommandBufferEx cmd, int pass, bool drawObject)
    {
        NPCRenderData data = npcRenderData;
        // Returns before the sample begins, so that each begin keeps its end. The argument buffer
        // exists only after a build, which also made _values and the buffers bound below.
        if (beManaged || bufferWithArgs is null || !GpuDrivenBuffers.CanDraw(data.mesh, data.material))
            return;
        cmd.BeginSample(GpuDrivenCulling.SampleName);
        _values.SetFigures(cmd, isBatch: false, data.traceNodeDatasBuffer!, data.lightProbesDataBuffer!, data.npcParmDatasBuffer!, data.cullingResultBuffer!);
        _values.SetLooks(
            cmd, data.animationUVsBuffer!, data.gpuSkinBoneMatBuffer, data.clothColorsBuffer!,
            data.TurnSpeed, data.gpuDrivenBoneCount, data.gpuDrivenAnimationTextureSize);

        // Without culling, the argument record has held the full count since the build. With it, a
        // culling that is due must succeed; otherwise an earlier one is enough, even from a past
        // frame.
        bool knowsFigures = !useComputerCulling || (cullingOnce ? Cull(cmd, pass) : _latestCulling is not null);
        if (knowsFigures && pass >= 0)
        {
            cmd.SetKeyword(GpuDrivenCulling.ComputerCulling, useComputerCulling);
            if (drawObject && useEarlyZ && !earlyZ_Before)
                cmd.DrawMeshInstancedIndirect(data.mesh, subMeshIndex, data.material, ShaderPass_DepthOnly, bufferWithArgs);
            _values.SetDepthTest(cmd, onlyEqual: useEarlyZ);
            cmd.DrawMeshInstancedIndirect(data.mesh, subMeshIndex, data.material, pass, bufferWithArgs);
        }
        cmd.EndSample(GpuDrivenCulling.SampleName);
    }

    private void DrawMask(CommandBufferEx cmd, int pass)
    {
        if (unitCullAndDraw)
            cullingOnce = false;
        CommandExecute(cmd, pass, drawObject: true);
        cullingOnce = true;
    }

    private bool Cull(CommandBufferEx cmd, int pass)
    {
        Camera? camera = GetCatchMainCamera();
        if (camera == null || computeShader == null)
            return false;
        // The "or" belongs to the pattern, so computeCullingOnce gives both shadow passes 50
        // instead of 10.
        float distance = !computeCullingOnce && pass is ShaderPass_Shadow or ShaderPass_PreDrawShadow ? ShadowDistance : FigureDistance;
        GpuDrivenBuffers.WriteArguments(args, npcRenderData.mesh, npcRenderData.material, instances: 0);
        GpuDrivenCulling.SetView(cmd, computeShader, camera, distance);
        _values.Cull(cmd, computeShader, bufferWithArgs!, args, npcParmDatas.Count, GpuDrivenCulling.RadiusOf(npcRenderData.mesh));
        // A failed attempt returns earlier and leaves the previous entry standing.
        _latestCulling = (Time.FrameCount, distance);
        return true;
    }
}
