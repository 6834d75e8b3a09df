/*
 * Starts a camera's part of the frame graph: it provides the colour and depth targets, keeps two
 * frames of matrices and records the camera's global shader values. Adding the pass saves the
 * dynamic resolution, set-up chooses the targets and moves the matrix history on, and running it
 * records the constants. Since other cameras are handled between these steps, set-up and run each
 * restore the shared state first. Set-ups must follow the drawing order of the cameras, because an
 * overlay takes its targets from the camera that was set up just before it.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// The first pass of every camera. It makes the camera's targets, or takes over those of the camera below in the stack,
/// and records the values that all of the camera's shaders read.
/// </summary>
public sealed class SetupPerCameraConstants : RendererBasePass
{
    private const string PassName = "Setup Pre Camera Constants";

    /// <summary>The camera that was set up last; overlay cameras draw on the targets with which it ends.</summary>
    private static RenderingData? _lastCamera;

    // The last frame's matrix, then this frame's.
    private readonly Matrix4x4[] m_ViewProjectionMatrix = new Matrix4x4[2];
    private readonly Matrix4x4[] m_ViewMatrix = new Matrix4x4[2];
    private readonly Matrix4x4[] m_ProjectionMatrix = new Matrix4x4[2];
    private readonly Matrix4x4[] m_InverseViewMatrix = new Matrix4x4[2];

    /// <summary>The camera's dynamic resolution: the shared handler goes on to the next camera while this one is recorded.</summary>
    private readonly CustomDynamicResolutionHandler _dynamicResolution = new();

    private DrawCameraData m_DrawCameraData = null!;
    private SubmitPassData m_SubmitPassData = null!;
    /// <summary>
    /// False until the first set-up has filled the histories; until then their second elements hold
    /// no matrix to look back to.
    /// </summary>
    private bool m_PreviousFrameDataValid;

    /// <summary>The targets with which the camera begins; a pass that changes the picture's size puts others in their place.</summary>
    private (SwapChainResource? Color, TextureResource? Depth) _firstTargets;

    /// <summary>
    /// Looked up when asked, not stored, so an overlay gets the target that the last camera's data
    /// names by then, even if a pass has replaced the first one.
    /// </summary>
    private static SwapChainResource? LastCameraColor => _lastCamera?.rendererColorTargetResource;

    private static TextureResource? LastCameraDepth => _lastCamera?.rendererDepthTargetResource;

    /// <summary>
    /// Depth counts here too: that mode clears the depth but leaves the colours standing.
    /// </summary>
    private bool KeepsColors => m_RenderingData.cameraData.camera.ClearMode is CameraClearMode.Depth or CameraClearMode.Nothing;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_DrawCameraData = frameData.Get<DrawCameraData>();
        m_SubmitPassData = frameData.Get<SubmitPassData>();
        m_Builder = frameGraph.AddPass(PassName, FGPassFlag.NeverCull, null, hasSample: true, supportRenderPass: false, this);
        m_RenderingData = renderingData;

        CustomDynamicResolutionHandler handler = CustomDynamicResolutionHandler.instance;
        _dynamicResolution.CopyStateFrom(handler);
        // Taken while the shared handler still holds this camera's state, the same state that was
        // just copied.
        m_DrawCameraData.currentDrsScale = handler.GetCurrentScale();
        m_DrawCameraData.currentDrsScreenSize = handler.GetCurrentViewportSize();
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // A camera's component can stand in several stacks, and the entry applied last has set its
        // owner and target. This entry's owner is therefore applied again before anything is read
        // from it.
        m_RenderingData.Place?.ApplyOwner();
        CustomDynamicResolutionHandler.instance.CopyStateFrom(_dynamicResolution);
        CameraData cameraData = m_RenderingData.cameraData;
        // An overlay draws on only if both targets of the last camera exist; lacking either, it
        // gets targets of its own like a base camera.
        if (cameraData.renderType == CameraRenderType.Overlay && LastCameraColor is not null && LastCameraDepth is not null)
        {
            m_RenderingData.rendererColorTargetResource = m_Builder.ConsumeResource(LastCameraColor);
            m_RenderingData.rendererDepthTargetResource = m_Builder.ConsumeResource(LastCameraDepth);
        }
        else
        {
            CreateTargets(cameraData);
        }
        // Set only after the overlay has taken its targets; any earlier, it would find itself as
        // the last camera.
        _lastCamera = m_RenderingData;
        // Kept apart from the rendering data, whose targets a later pass's set-up may replace
        // before this pass runs. The run puts these back, so that the camera begins on them.
        _firstTargets.Color = m_Builder.ProduceResource(m_RenderingData.rendererColorTargetResource);
        _firstTargets.Depth = m_Builder.ProduceResource(m_RenderingData.rendererDepthTargetResource);
        // Stands for no picture: SubmitPass consumes it, which ties the end of the camera to this
        // pass.
        m_SubmitPassData.epilogueResource = m_Builder.CreateDummyResource();
        UpdateMatrixHistory(cameraData);
        if (RendererUtils.UsesTemporalAA(m_RenderingData))
            UpdateJitteredProjection(cameraData);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        m_RenderingData.Place?.ApplyOwner();
        CustomDynamicResolutionHandler.instance.CopyStateFrom(_dynamicResolution);
        (m_RenderingData.rendererColorTargetResource, m_RenderingData.rendererDepthTargetResource) = _firstTargets;
        if (KeepsColors)
        {
            // What they hold from before the frame must not be discarded at their first bind.
            RenderTargetComparer.RecordWrite(_firstTargets.Color!);
            RenderTargetComparer.RecordWrite(_firstTargets.Depth!);
        }
        DrovanRenderPipeline.SetupPreCameraConstants(context, m_RenderingData, m_DrawCameraData);
        RecordMatrixHistory(context.CurrentCommandBufferEX);
        DrovanRenderPipeline.SetupPreCameraKeyword(context, m_RenderingData);
    }

    private void CreateTargets(CameraData cameraData)
    {
        SwapChainResource color = m_Builder.CreateSwapChainTexture(
            new TextureDesc(m_RenderingData.rendererColorTargetDescriptor), GlobalString.ColorRenderTarget, optimized: true);
        color.clearColor = cameraData.camera.BackgroundColor.ToProject();
        color.onlyBackBuffer = m_RenderingData.onlyBackBuffer;
        // Only the colour can be the back buffer; the depth below is a texture of the graph in
        // either case.
        if (color.onlyBackBuffer)
            color.SetBackBuffer(m_RenderingData);
        if (KeepsColors)
            m_Builder.KeepPicturesInPool();
        m_RenderingData.rendererColorTargetResource = color;
        m_RenderingData.rendererDepthTargetResource = m_Builder.CreateTexture(
            new TextureDesc(m_RenderingData.rendererDepthTargetDescriptor), GlobalString.DepthRenderTarget, optimized: true);
    }

    private void UpdateMatrixHistory(CameraData cameraData)
    {
        // The history uses the projection as the device wants it, without jitter, so that
        // differences between frames come from movement alone.
        Matrix4x4 projection = Projections.ForDevice(cameraData.projectionMatrix);
        Matrix4x4 view = cameraData.viewMatrix;
        // The view comes first in the product, as matrices here multiply row vectors.
        Push(m_ViewProjectionMatrix, view * projection);
        Push(m_ViewMatrix, view);
        Push(m_ProjectionMatrix, projection);
        Push(m_InverseViewMatrix, RendererUtils.Inverse(view));
        // Set only after all four histories are filled. If it were set after the first, the others
        // would take their empty second element for last frame's matrix.
        m_PreviousFrameDataValid = true;
        // Needs the histories already moved on: index 0 now holds the last frame's matrices, or
        // this frame's own on the first.
        cameraData.clipToPrevClipMatrix = RendererUtils.ClipToLastClip(view, projection, m_ViewMatrix[0], m_ProjectionMatrix[0]);
    }

    /// <summary>The first frame counts as its own last one.</summary>
    private void Push(Matrix4x4[] history, in Matrix4x4 current)
    {
        // With matrices A, B and C in three frames, the history holds A, A, then A, B, then B, C.
        // The old element 1 must be moved before it is overwritten.
        history[0] = m_PreviousFrameDataValid ? history[1] : current;
        history[1] = current;
    }

    /// <summary>
    /// Index 0 goes out as the previous frame's values and index 1 as this frame's without jitter.
    /// </summary>
    private void RecordMatrixHistory(CommandBufferEx cmd)
    {
        cmd.SetGlobalMatrix(ShaderPropertyId.previousVPMatrix, m_ViewProjectionMatrix[0]);
        cmd.SetGlobalMatrix(ShaderPropertyId.previousVMatrix, m_ViewMatrix[0]);
        cmd.SetGlobalMatrix(ShaderPropertyId.previousPMatrix, m_ProjectionMatrix[0]);
        cmd.SetGlobalMatrix(ShaderPropertyId.previousVIMatrix, m_InverseViewMatrix[0]);
        cmd.SetGlobalMatrix(ShaderPropertyId.nonJitteredVPMatrix, m_ViewProjectionMatrix[1]);
        cmd.SetGlobalMatrix(ShaderPropertyId.nonJitteredPMatrix, m_ProjectionMatrix[1]);
    }

    private static void UpdateJitteredProjection(CameraData cameraData)
    {
        Camera camera = cameraData.camera;
        // The offset follows the frame number. The result goes into a matrix of its own, so the
        // plain projection stays as the history needs it.
        Jitter.CalculateJitter(Time.FrameCount, out Vector2 jitter);
        cameraData.jitteredProjectionMatrix = camera.Orthographic
            ? Jitter.GetJitteredOrthographicProjectionMatrix(camera, jitter)
            : Jitter.GetJitteredPerspectiveProjectionMatrix(camera, jitter);
    }
}
