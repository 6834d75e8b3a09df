using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Draws every frame: it puts the cameras in order, lets each camera's renderer record its passes into one frame graph,
/// and runs the graph after the last camera.
/// </summary>
public sealed partial class DrovanRenderPipeline : Engine.Rendering.RenderPipeline
{
    public const string k_ShaderTagName = "DrovanPipeline";
    public const int k_DefaultRenderingLayerMask = 1;
    public const int k_DepthStencilBufferBits = 32;
    public const int k_DepthStencilBufferBits24 = 24;

    /// <summary>Decided when the class is first used.</summary>
    public static readonly bool IsOpenGL =
        GraphicsCapabilities.Current.Api is GraphicsApi.OpenGLCore or GraphicsApi.OpenGLES2 or GraphicsApi.OpenGLES3;

    /// <summary>
    /// Edge length in pixels of the screen tiles by which lights are found. The passes that build them double it, for the
    /// rest of the run, until the tiles fit their buffers.
    /// </summary>
    public static int s_TileSize = 2;

    /// <summary>Depth targets have 32 bits, else 24.</summary>
    public static bool use32Depth = true;

    // What a light constant holds when there is no light to fill it.
    public static readonly Vector4 k_DefaultLightPosition = new(0, 0, 1, 0);
    public static readonly Vector4 k_DefaultLightColor = new(0, 0, 0, 1);
    public static readonly Vector4 k_DefaultLightAttenuation = new(0, 1, 0, 1);
    public static readonly Vector4 k_DefaultLightSpotDirection = new(0, 0, 1, 0);
    public static readonly Vector4 k_DefaultLightsProbeChannel = Vector4.Zero;

    /// <summary>Room for each of the shaders' blocks of lamps, their cookies and their shadows. OpenGL promises only half as much.</summary>
    private const int LampBlockBytes = 32 * 1024;

    private readonly CameraStackList _cameraDataComponents = new();
    private readonly List<FrameGraphRenderer> frameGraphRenderers = [];
    private readonly FrameGraph mFrameGraph;
    private readonly DrovanRenderPipelineAsset mPipelineAsset;

    public DrovanRenderPipeline(DrovanRenderPipelineAsset asset)
    {
        QualitySettings.AntiAliasing = 1; // samples are chosen for each camera
        mFrameGraph = asset.useRenderPass ? new NativeFrameGraph() : new FrameGraph();
        mPipelineAsset = asset;
        if (GraphicsCapabilities.Current.MaxUniformBlockBytes is < LampBlockBytes and int allowed)
        {
            Log.Error($"The graphics driver allows uniform blocks of {allowed} bytes, and lamps need {LampBlockBytes}: what they light cannot be drawn. "
                + "Update the driver, or use the software driver.");
        }
    }

    /// <summary>The asset in use, when it is one of this pipeline.</summary>
    public static DrovanRenderPipelineAsset? asset => GraphicsSettings.CurrentPipelineAsset as DrovanRenderPipelineAsset;

    /// <summary>Depth bins of light clustering.</summary>
    public static int s_ZBinMax => IsOpenGL ? 1024 : 4096;

    /// <summary>Entries of four floats that a buffer of light clustering can hold.</summary>
    public static int s_BufferMaxF4 => IsOpenGL ? 1024 : 4096;

    public static int s_lightsPerTile => IsOpenGL ? JobLightCluster.lightsPerTile32 : JobLightCluster.lightsPerTile256;

    internal FrameGraph FrameGraph => mFrameGraph;

    internal IReadOnlyList<FrameGraphRenderer> Renderers => frameGraphRenderers;

    protected override void Render(RenderContext context, List<Camera> cameras)
    {
        CollectRenderers(cameras);
        BeginFrameRendering(context, cameras);
        ApplyGraphicsSettings();
        mFrameGraph.Init(context);
        SetupPerFrameShaderConstants();
        Shader.SetKeyword(SoftShadows, false); // the main light's shadow pass switches it for each camera
        FrameRender(context);
        mFrameGraph.Clear();
        EndFrameRendering(context, cameras);
    }

    /// <summary>Overlays draw on over what the camera below them has begun.</summary>
    protected override bool FillsTargetOf(Camera camera)
    {
        DrovanAdditionalCameraData component = camera.GetDrovanAdditionalCameraData();
        return component.IsDrawnAsBase && component.m_CameraRenderTarget == null;
    }

    protected override void Dispose(bool disposing)
    {
        base.Dispose(disposing);
        mFrameGraph.Shutdown();
        GraphicsSettings.PipelineTag = "";
    }

    /// <summary>Finds the renderer of each camera that is drawn, in order.</summary>
    private void CollectRenderers(List<Camera> cameras)
    {
        _cameraDataComponents.Build(cameras, mPipelineAsset);
        frameGraphRenderers.Clear();
        foreach (StackedCamera entry in _cameraDataComponents.Entries)
        {
            entry.ApplyFlags();
            CameraData data = entry.Component.GetCameraData(entry.Repetition);
            FrameGraphRenderer renderer = entry.Component.GetOrCreateFrameGraphRenderer(entry.Repetition)!;
            renderer.cameraData = data;
            frameGraphRenderers.Add(renderer);
        }
    }

    private void FrameRender(RenderContext context)
    {
        FrameGraphRenderer? baseRenderer = null;
        for (int i = 0; i < frameGraphRenderers.Count; i++)
        {
            FrameGraphRenderer renderer = frameGraphRenderers[i];
            Camera camera = renderer.cameraData.camera;
            BeginCameraRendering(context, camera);
            renderer.renderingData.Place = _cameraDataComponents.Entries[i];
            renderer.renderingData.Place.ApplyOwner();
            bool isOverlay = renderer.cameraData.renderType == CameraRenderType.Overlay;
            if (!isOverlay)
                baseRenderer = renderer;
            renderer.renderingData.TargetOwner = isOverlay && !renderer.rendererData.isUIRendererAsset ? baseRenderer : null;
            renderer.Cull(mFrameGraph);
            if (isOverlay)
                renderer.renderingData.onlyBackBuffer = frameGraphRenderers[i - 1].renderingData.onlyBackBuffer; // it draws on there
            renderer.Draw(mFrameGraph);
            EndCameraRendering(context, camera);
        }
        mFrameGraph.ExecuteRenderGraph();
        if (asset is { supportsInsetShadowCast: true })
            InsetShadowCasterManager.Instance.ClearUpdatedCasters();
    }

    private static void ApplyGraphicsSettings()
    {
        GraphicsSettings.LightsUseLinearIntensity = GraphicsSettings.ColorSpace == ColorSpace.Linear;
        GraphicsSettings.LightsUseColorTemperature = true;
        GraphicsSettings.UseShaderBatching = asset!.useSRPBatcher;
        GraphicsSettings.DefaultRenderingLayerMask = k_DefaultRenderingLayerMask;
        GraphicsSettings.PipelineTag = k_ShaderTagName;
    }
}
