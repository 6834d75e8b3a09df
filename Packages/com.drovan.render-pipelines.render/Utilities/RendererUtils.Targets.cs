/*
 * Settles the size, format and sample count of a camera's targets and the options that its passes
 * read from RenderingData. UpdatePreCameraRenderingData lets dynamic resolution choose a scale if
 * its feature is active, then makes the colour descriptor, the depth descriptor from it, and the
 * post-processing data. A camera with a TargetOwner takes over the owner's last colour target
 * instead of making one, so the owner must be prepared first. The dynamic resolution handler is
 * shared, and its answers depend on its latest update.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

public static partial class RendererUtils
{
    private static readonly Rect WholeTarget = new(0, 0, 1, 1);

    /// <summary>The last step of the preparation: all that passes read beside lights and shadows.</summary>
    public static void UpdatePreCameraRenderingData(FrameGraphRenderer renderer, FrameGraph frameGraph, CameraData cameraData)
    {
        RenderingData data = renderer.renderingData;
        FrameGraphRendererData settings = renderer.rendererData;
        DrovanRenderPipelineAsset asset = DrovanRenderPipeline.asset!;
        bool isGame = cameraData.cameraType == CameraType.Game;

        // Must come before the feature checks below, as they look into this set; so does the one
        // inside UsesTemporalAA.
        settings.GetFeatureStatus(data.renderFeatureSet);
        if (GetFeatureStatus<DRSFeature>(data))
            data.currentScale = SetUpDynamicResData(cameraData, data.renderScale);
        // The graph's context gets the same answer on the next line, so that passes and graph
        // agree about native passes.
        data.useRenderPass = asset.useRenderPass && isGame && SupportNativeRenderPass() && frameGraph is NativeFrameGraph;
        frameGraph.Context.useRenderPass = data.useRenderPass;
        // A device that cannot render to Rgba8SNorm gets the accurate encoding whatever the
        // setting says.
        data.accurateGbufferNormals =
            settings.accurateGbufferNormals || !RenderingUtils.SupportsGraphicsFormat(GraphicsFormat.Rgba8SNorm, FormatUsage.Render);
        // Renderer and camera must both ask for the texture, here and for depth: either one can
        // refuse it.
        data.forceRequiresOpaqueTexture = settings.forceRequiresOpaqueTexture && cameraData.forceRequiresOpaqueTexture;
        data.forceRequireDepthTexture = settings.forceRequiresDepthTexture && cameraData.forceRequiresDepthTexture;
        data.shouldRenderToBackBufferOrRT = cameraData.shouldRenderToBackBufferOrRT;
        data.shouldModifyGamma = cameraData.shouldModifyGamma;
        data.needsAlpha = settings.needsAlpha;
        data.msaaSamples = (int)settings.m_MSAA;
        data.fxaaQuality = settings.m_FXAA;
        data.isHdrEnable = cameraData.camera.AllowHdr && asset.supportHDR;
        data.downsampling = settings.m_OpaqueDownsampling;
        data.depthDownsampling = settings.m_DepthDownsampling;
        data.HiZCpuReadBack = asset.hizCpuReadBack;
        data.antiAliasingMethod = settings.antiAliasingMethod;

        // An owner's target is taken with its own format and samples, so this camera's HDR, alpha
        // and MSAA settings do not shape it. For a new target m_MSAA counts only if MSAA is the
        // method: with FXAA and a setting of 4 it is still 1.
        data.rendererColorTargetDescriptor = data.TargetOwner is { } owner
            ? LastColorTarget(owner)
            : CreateRenderTextureDescriptor(
                cameraData, data.renderScale, data.isHdrEnable,
                data.antiAliasingMethod == AntiAliasingMethod.MSAA ? data.msaaSamples : 1, data.needsAlpha, data.forceRequiresOpaqueTexture);
        if (UsesTemporalAA(data))
            data.rendererColorTargetDescriptor.MsaaSamples = 1; // a target texture may have more, but the motion is drawn with this depth
        // Comes after the sample count is final, because depth copies it and must match the colour
        // target it is bound with.
        data.rendererDepthTargetDescriptor = ToDepthDescriptor(data.rendererColorTargetDescriptor);
        SetupPostProcessData(data);

        data.highQualityDBuffer = settings.highQualityDBuffer;
        data.hasUberPost = false;
        data.hasFinalPass = false;
        data.forceRenderGammaUI = GraphicsSettings.ColorSpace != ColorSpace.Gamma && asset.forceRenderGammaUI;
        data.isUIRendererAsset = settings.isUIRendererAsset;
        // One need for a texture in between, to scale, convert or read the picture, rules out
        // drawing straight to the back buffer. The test reads fields set above and must stay after
        // them; a scale of 0.99 is enough to fail it.
        data.onlyBackBuffer = asset.m_EnableOnlyBackBuffer && isGame && settings.onlyBackBuffer
            && !data.forceRequireDepthTexture && !data.forceRequiresOpaqueTexture && !data.useRenderPass
            && !data.isHdrEnable && data.renderScale == 1 && CustomDynamicResolutionHandler.instance.GetCurrentScale() == 1
            && !cameraData.WantsEncodedColors && cameraData.camera.Rect == WholeTarget;
        data.upsampleEnabled = GetFeatureStatus<UpsampleFeature>(data) && GraphicsCapabilities.Current.ShaderLevel > 44;
    }

    /// <summary>Native render passes: only on interfaces that have sub-passes.</summary>
    public static bool SupportNativeRenderPass() =>
        GraphicsCapabilities.Current.Api is GraphicsApi.Vulkan or GraphicsApi.Metal or GraphicsApi.Direct3D12;

    /// <summary>The camera's colour target.</summary>
    public static RenderTextureDescriptor CreateRenderTextureDescriptor(
        CameraData cameraData, float renderScale, bool isHdrEnabled, int msaaSamples, bool needsAlpha, bool requiresOpaqueTexture)
    {
        GraphicsCapabilities device = GraphicsCapabilities.Current;
        Camera camera = cameraData.camera;
        RenderTextureDescriptor descriptor;
        // A live target texture brings its own format and samples: msaaSamples and needsAlpha are
        // then ignored, and isHdrEnabled matters only for the scene view. A destroyed one counts
        // as none.
        if (cameraData.targetTexture is { IsDestroyed: false } target)
        {
            descriptor = target.Descriptor;
            // Changes the camera as well as the descriptor: its viewport becomes the whole
            // texture, before renderScale is applied.
            camera.PixelRect = cameraData.pixelViewport = new Rect(0, 0, target.Width, target.Height);
            if (cameraData.cameraType == CameraType.SceneView && !isHdrEnabled)
                descriptor.GraphicsFormat = device.GetFormat(DefaultFormat.LowRange);
        }
        else
        {
            descriptor = new RenderTextureDescriptor(camera.PixelWidth, camera.PixelHeight, MakeRenderTextureGraphicsFormat(isHdrEnabled, needsAlpha))
            {
                MsaaSamples = msaaSamples,
                Srgb = GraphicsSettings.ColorSpace == ColorSpace.Linear,
            };
        }
        // Fractions are cut off: 1001 pixels at 0.75 become 750. The minimum matters for tiny
        // targets, as 1 pixel at 0.5 would give 0.
        descriptor.Width = Math.Max(1, (int)(descriptor.Width * renderScale));
        descriptor.Height = Math.Max(1, (int)(descriptor.Height * renderScale));
        descriptor.EnableRandomWrite = false;
        descriptor.BindMultisampled = false;
        descriptor.UseDynamicScale = camera.AllowDynamicResolution;

        // Some devices have four samples but not two.
        if (device.Api == GraphicsApi.Vulkan && descriptor.MsaaSamples == 2 && device.GetSupportedSampleCount(descriptor) == 1)
            descriptor.MsaaSamples = 4;
        // Runs after the change from two samples to four, so that the four is checked against the
        // device too.
        descriptor.MsaaSamples = device.GetSupportedSampleCount(descriptor);
        if (requiresOpaqueTexture && !device.SupportsStoreAndResolve)
            descriptor.MsaaSamples = 1;
        return descriptor;
    }

    public static GraphicsFormat MakeRenderTextureGraphicsFormat(bool isHdrEnabled, bool needsAlpha)
    {
        if (!isHdrEnabled)
            return GraphicsCapabilities.Current.GetFormat(DefaultFormat.LowRange);
        // The packed format takes 32 bits a pixel instead of 64 but has no alpha. Support is
        // tested for blending and not just for rendering, since draws may blend into the target.
        if (!needsAlpha && RenderingUtils.SupportsGraphicsFormat(GraphicsFormat.B10G11R11Float, FormatUsage.Blend))
            return GraphicsFormat.B10G11R11Float;
        return RenderingUtils.SupportsGraphicsFormat(GraphicsFormat.Rgba16Float, FormatUsage.Blend)
            ? GraphicsFormat.Rgba16Float
            : GraphicsCapabilities.Current.GetFormat(DefaultFormat.HighRange);
    }

    /// <summary>Tells the dynamic resolution about the camera that comes next.</summary>
    internal static void UpdateDynamicResolution(CameraData cameraData, float renderScale, bool canUpscale)
    {
        // Rounds up, while the descriptor's size is cut off: 1001 pixels at 0.75 give 751 here and
        // 750 there.
        var size = new Vector2Int(
            (int)MathF.Ceiling(renderScale * cameraData.camera.PixelWidth),
            (int)MathF.Ceiling(renderScale * cameraData.camera.PixelHeight));
        CustomDynamicResolutionHandler.instance.Update(
            cameraData.dynamicResolutionSettings, size, cameraData.renderType == CameraRenderType.Base && canUpscale);
    }

    /// <summary>Some pass brings a scaled picture to its full size before it is shown, or before an overlay draws on over it.</summary>
    internal static bool CanUpscale(CameraData cameraData, FrameGraphRendererData settings) =>
        cameraData.shouldRenderToBackBufferOrRT
        || GetFeatureStatus<DRSFeature>(settings)
        || GetFeatureStatus<UpsampleFeature>(settings)
        || UpscalesTemporally(settings);

    /// <summary>The size of a camera's targets when it begins to draw, as a share of its own.</summary>
    internal static float GetRenderScale(FrameGraphRenderer renderer) =>
        renderer.renderingData.TargetOwner is not { } owner ? renderer.rendererData.renderScale
        : UpscalesTemporally(owner.rendererData) ? 1
        : owner.renderingData.renderScale;

    /// <summary>
    /// When this holds, temporal anti-aliasing itself brings the picture to full size, so
    /// GetRenderScale gives 1 to a camera that goes on with the target.
    /// </summary>
    private static bool UpscalesTemporally(FrameGraphRendererData settings) =>
        settings.antiAliasingMethod == AntiAliasingMethod.TAA
        && settings.GetRenderFeatureData<TemporalAAFeature, TemporalAAFeatureData>(out TemporalAAFeatureData? temporal)
        && temporal.taaMethod == TemporalAAMethod.SGSR2;

    /// <summary>The colour target with which a base camera ends.</summary>
    private static RenderTextureDescriptor LastColorTarget(FrameGraphRenderer renderer)
    {
        // A camera of 1920 by 1080 at a scale of 0.5 starts with 960 by 540. After temporal
        // upscaling the next camera gets 1920 by 1080, otherwise 960 by 540; the other properties
        // stay as they were.
        RenderTextureDescriptor first = renderer.renderingData.rendererColorTargetDescriptor;
        Vector2 full = renderer.cameraData.PixelSize;
        return UpscalesTemporally(renderer.rendererData) ? first with { Width = (int)full.X, Height = (int)full.Y } : first;
    }

    private static float SetUpDynamicResData(CameraData cameraData, float renderScale)
    {
        // The scene view asks for full size. Passing true fits because the caller comes here only
        // with an active DRSFeature, which CanUpscale accepts too.
        UpdateDynamicResolution(cameraData, cameraData.cameraType == CameraType.SceneView ? 1 : renderScale, canUpscale: true);
        CustomDynamicResolutionHandler handler = CustomDynamicResolutionHandler.instance;
        Vector2Int size = handler.GetCurrentViewportSize();
        cameraData.actualWidth = size.X;
        cameraData.actualHeight = size.Y;
        return handler.GetCurrentScale();
    }

    private static RenderTextureDescriptor ToDepthDescriptor(in RenderTextureDescriptor color)
    {
        RenderTextureDescriptor depth = color;
        // With 4 samples shaders read the depth sample by sample; with 1 it is an ordinary
        // texture.
        depth.BindMultisampled = depth.MsaaSamples > 1;
        depth.ColorFormat = RenderTextureFormat.Depth;
        depth.DepthBufferBits = DrovanRenderPipeline.use32Depth
            ? DrovanRenderPipeline.k_DepthStencilBufferBits
            : DrovanRenderPipeline.k_DepthStencilBufferBits24;
        depth.UseMipMap = false;
        depth.AutoGenerateMips = false;
        return depth;
    }

    private static void SetupPostProcessData(RenderingData renderingData)
    {
        DrovanRenderPipelineAsset asset = DrovanRenderPipeline.asset!;
        // The fallback has eight bits a channel and cannot hold values above 1 as they are, so
        // useRGBM is set along with it.
        bool canBlendPacked = RenderingUtils.SupportsGraphicsFormat(GraphicsFormat.B10G11R11Float, FormatUsage.Blend);
        GraphicsFormat eightBits = GraphicsSettings.ColorSpace == ColorSpace.Linear ? GraphicsFormat.Rgba8Srgb : GraphicsFormat.Rgba8UNorm;
        // The grading mode goes by the asset's HDR support and not the camera's: a camera without
        // HDR still gets the asset's mode.
        renderingData.postProcessData = new PostProcessData
        {
            stack = VolumeManager.Stack,
            isDirty = VolumeManager.IsDirty,
            defaultHDRFormat = canBlendPacked ? GraphicsFormat.B10G11R11Float : eightBits,
            useRGBM = !canBlendPacked,
            colorGradingLutSize = (int)asset.colorGradingLutSize,
            colorGradingMode = asset.supportHDR ? asset.colorGradingMode : ColorGradingModeEnum.LowDynamicRange,
            sampleColorGradingLut = asset.sampleColorGradingLut,
        };
    }
}
