using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Tests the occluders' boxes against the depth pyramid, as the main camera sees them. When the answer has come back, a frame
/// or more later, it hides the renderers of which no box can be seen, and starts the next test. No feature creates the pass.
/// </summary>
public sealed class HiZCullingComputePass : RendererBasePass
{
    /// <summary>As the number of a run: the results have not been cleared yet.</summary>
    private const int m_MaxCullingID = int.MaxValue;
    private const int GroupSize = 64;
    private static readonly int SizeLimitId = Shader.PropertyToId("sizeLimit");
    private static readonly int ResultId = Shader.PropertyToId("cullingResult");

    private readonly ComputeShader? m_HiZCullingComputeShader;
    private readonly int m_ClearResultKernel;
    private readonly int m_HiZCullingKernel;
    private readonly Action<AsyncReadback> _takeResult;
    private HiZPassData m_HiZData = null!;
    private GraphicsBuffer? m_CullingResultBuffer;

    /// <summary>For each renderer the last run that has seen it.</summary>
    private uint[] m_CullingResult = [];
    private int m_CullingID = m_MaxCullingID;
    private bool m_WaitForLastResult;
    private bool m_RendererDirty;

    /// <summary>The run whose result is on its way, and the occluders' version that it has tested; null when it is not wanted any more.</summary>
    private (int Run, int Version)? _awaited;

    public HiZCullingComputePass(ComputeShader? hizCullingComputeShader)
    {
        m_HiZCullingComputeShader = hizCullingComputeShader;
        m_ClearResultKernel = DepthMipmapComputePass.FindKernel(hizCullingComputeShader, "ClearResult");
        m_HiZCullingKernel = DepthMipmapComputePass.FindKernel(hizCullingComputeShader, "HiZCulling");
        _takeResult = TakeResult;
        InitCullingResultBuffer();
    }

    private static OccluderManager Occluders => OccluderManager.Instance;

    /// <param name="framedebugger_enabled">Every frame records the same commands, also while a result is on its way.</param>
    public void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData, bool framedebugger_enabled)
    {
        m_HiZData = frameData.Get<HiZPassData>();
        m_RenderingData = renderingData;
        m_HiZData.openframedebugger = framedebugger_enabled;
        m_Builder = frameGraph.AddPass("HiZCulling", FGPassFlag.FeatureControl | FGPassFlag.AsyncCompute, null, hasSample: true, supportRenderPass: false, this);
        InitCullingResultBuffer();
    }

    /// <summary>There are boxes to test; they are on the device now.</summary>
    public bool OccluderValid()
    {
        Occluders.Update();
        return Occluders.RendererList.Count > 0 && Occluders.m_BoundsComputeBuffer is { IsReleased: false };
    }

    /// <summary>Gives the results an entry for each renderer.</summary>
    public void InitCullingResultBuffer()
    {
        int renderers = Occluders.RendererList.Count;
        if (!OccluderValid() || m_CullingResultBuffer?.Count == renderers)
            return;
        Release();
        Array.Resize(ref m_CullingResult, renderers);
        m_CullingResultBuffer = new GraphicsBuffer(renderers, sizeof(uint));
        m_CullingID = m_MaxCullingID;
    }

    /// <summary>For the pass's owner. A result that is on its way is dropped.</summary>
    public void Release()
    {
        m_CullingResultBuffer?.Release();
        m_CullingResultBuffer = null;
        _awaited = null;
    }

    /// <summary>Shows what the pass has hidden.</summary>
    public void ClearRendererStatus()
    {
        _awaited = null;
        for (int i = 0; m_RendererDirty && i < Occluders.RendererList.Count; i++)
            Occluders.SetVisible(i, true);
        m_RendererDirty = false;
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        if (m_HiZData.m_HIZDepthMipmapTexture is { } pyramid)
            m_Builder.ConsumeResource(pyramid);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        Camera? camera = Camera.Main;
        if (m_WaitForLastResult && !m_HiZData.openframedebugger || !OccluderValid() || m_CullingResultBuffer is null)
            return;
        if (camera == null || m_HiZData.m_HIZDepthMipmapTexture is not { } pyramid || m_ClearResultKernel < 0 || m_HiZCullingKernel < 0)
            return;

        // Entries of earlier runs count as hidden, so the results need no clearing from run to run.
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        if (m_HiZData.openframedebugger || m_CullingID == m_MaxCullingID)
        {
            m_CullingID = 0;
            Dispatch(cmd, m_ClearResultKernel, m_CullingResultBuffer.Count, 0);
        }
        m_CullingID++;
        RendererUtils.SetCameraViewProjMatrices(cmd, m_RenderingData, renderingToBackBufferTarget: false);
        TestBoxes(cmd, camera, pyramid);

        if (!m_WaitForLastResult && GraphicsCapabilities.Current.SupportsAsyncReadback)
        {
            _awaited = (m_CullingID, Occluders.Version);
            cmd.RequestAsyncReadback(m_CullingResultBuffer, _takeResult);
        }
        m_WaitForLastResult = true;
    }

    public override void OnPassCulled(RenderPipelineContext context) => ClearRendererStatus();

    private void TestBoxes(CommandBufferEx cmd, Camera camera, TextureResource pyramid)
    {
        ComputeShader shader = m_HiZCullingComputeShader!;
        RenderTextureDescriptor size = pyramid.descriptor.descriptor;
        cmd.SetComputeIntParam(shader, "cullingID", m_CullingID);
        cmd.SetComputeVectorParam(shader, "pixelSize", new Vector4(size.Width, size.Height, 0, 0));
        cmd.SetComputeMatrixParam(shader, "WorldToClipMatrix", camera.WorldToCamera * Projections.ForDevice(camera.Projection));
        cmd.SetComputeTextureParam(shader, m_HiZCullingKernel, "depthMipmap", pyramid);
        cmd.SetComputeBufferParam(shader, m_HiZCullingKernel, "boundings", Occluders.m_BoundsComputeBuffer!);
        Dispatch(cmd, m_HiZCullingKernel, Occluders.m_BoundsComputeBuffer!.Count, size.MipCount - 1);
    }

    private void Dispatch(CommandBufferEx cmd, int kernel, int items, int lastLevel)
    {
        ComputeShader shader = m_HiZCullingComputeShader!;
        cmd.SetComputeIntParams(shader, SizeLimitId, m_WaitForLastResult ? 0 : items, lastLevel);
        cmd.SetComputeBufferParam(shader, kernel, ResultId, m_CullingResultBuffer!);
        cmd.DispatchCompute(shader, kernel, (items + GroupSize - 1) / GroupSize, 1, 1);
    }

    private void TakeResult(AsyncReadback readback)
    {
        m_WaitForLastResult = false;
        if (readback.HasError || _awaited is not var (run, version) || version != Occluders.Version)
            return; // its indices may mean other renderers by now
        readback.GetData<uint>().CopyTo(m_CullingResult);
        SetRendererStatus(run);
    }

    private void SetRendererStatus(int run)
    {
        for (int i = 0; i < m_CullingResult.Length; i++)
            Occluders.SetVisible(i, m_CullingResult[i] == run);
        m_RendererDirty = true;
    }
}
