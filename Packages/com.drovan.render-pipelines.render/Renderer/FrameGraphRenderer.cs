/*
 * Runs one camera through a frame in two steps that share one RenderingData and one FrameData. The
 * caller sets cameraData, then Cull works out the scale, runs the pre-cull callbacks, culls,
 * prepares lights and shadows and runs the post-cull callbacks; after that Draw records the passes
 * and empties the FrameData. Passes and callbacks are registered beforehand and the passes sorted,
 * as CreateFrameGraphRenderer does through the active features. Release disposes the passes and
 * the cookie manager.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Work that a feature does for a camera before or after its culling.</summary>
public delegate void OnCameraPreCull(FrameGraphRenderer renderer, FrameData frameData);

public delegate void OnCameraPostCull(FrameGraphRenderer renderer, FrameData frameData);

/// <summary>A callback and a label for people.</summary>
public readonly record struct RendererPassDelegateInfo<T>(T delegateFunction, string profilerName) where T : Delegate;

/// <summary>A pass and its place among the others.</summary>
public sealed class FrameGraphRendererPassInfo(RendererBasePass rendererBasePass, int priority) : IDisposable
{
    private int m_RendererPassPriority = priority;

    public RendererBasePass rendererBasePass { get; } = rendererBasePass;

    /// <summary>
    /// The pass list is sorted only when SortRendererBasePasses is called, so a value set after
    /// that does not move the pass.
    /// </summary>
    public int rendererPassPriority
    {
        get => m_RendererPassPriority;
        set => m_RendererPassPriority = value;
    }

    /// <summary>
    /// The info owns its pass: ending the one ends the other.
    /// </summary>
    public void Dispose()
    {
        rendererBasePass.Dispose();
        m_RendererPassPriority = 0;
    }
}

/// <summary>Lower priorities first.</summary>
public sealed class FrameGraphRendererPassInfoComparer : IComparer<FrameGraphRendererPassInfo>
{
    /// <summary>
    /// CompareTo gives the right sign for the whole int range, where a subtraction could overflow.
    /// Neither side may be null.
    /// </summary>
    public int Compare(FrameGraphRendererPassInfo? x, FrameGraphRendererPassInfo? y) =>
        x!.rendererPassPriority.CompareTo(y!.rendererPassPriority);
}

/// <summary>
/// Draws one camera: it holds the passes of all active features and, every frame, prepares the camera's data and records
/// the passes into the frame graph that all cameras share. The camera's component owns it.
/// </summary>
public class FrameGraphRenderer
{
    private const string DefaultName = "Frame Graph Renderer";

    private readonly FrameGraphRendererData m_RendererData;
    private readonly string rendererName;
    /// <summary>
    /// Handed to the callbacks in Cull and to the passes in Draw, which clears it at its end, so
    /// that nothing in it reaches the next frame.
    /// </summary>
    private readonly FrameData m_FrameData = new();
    private readonly RenderingData m_RenderingData = new();
    private readonly SetupPerCameraConstants setup = new();
    private readonly BeginSamplePass beginRendererPass = new();
    private readonly BeginSamplePass beginSamplePass = new();
    private readonly EndSamplePass endSamplePass = new();
    private readonly SubmitPass submitPass = new();
    private readonly List<FrameGraphRendererPassInfo> rendererBasePasses = [];
    private readonly List<RendererPassDelegateInfo<OnCameraPreCull>> onCameraPreCullDelegate = [];
    private readonly List<RendererPassDelegateInfo<OnCameraPostCull>> onCameraPostCullDelegate = [];
    private LightCookieManager? m_LightCookieManager;
    private string? _CachedCameraName;
    private Camera? _CachedCamera;

    public FrameGraphRenderer(FrameGraphRendererData rendererData)
    {
        m_RendererData = rendererData;
        rendererName = string.IsNullOrEmpty(rendererData.m_RendererName) ? DefaultName : rendererData.m_RendererName;
        // The manager takes format and resolution once, here. Both, and the switch itself, go into
        // the asset's hash, so a change calls for a new renderer instead of an update of this one.
        // Without cookies the rendering data holds null.
        if (rendererData.m_SupportsLightCookies)
        {
            LightCookieManager.Settings settings = LightCookieManager.Settings.Create();
            settings.atlas.format = rendererData.additionalLightsCookieFormat;
            settings.atlas.resolution = rendererData.additionalLightsCookieResolution;
            m_LightCookieManager = new LightCookieManager(settings);
        }
        m_RenderingData.lightCookieManager = m_LightCookieManager;
    }

    /// <summary>The camera that is drawn next; set before <see cref="Cull"/>.</summary>
    public CameraData cameraData { get; set; } = null!;

    public FrameGraphRendererData rendererData => m_RendererData;

    public RenderingData renderingData => m_RenderingData;

    internal IReadOnlyList<FrameGraphRendererPassInfo> Passes => rendererBasePasses;

    /// <summary>Kept, so that no frame asks the camera's object for it; a later change of the name does not show.</summary>
    public string cameraname
    {
        get
        {
            if (CameraNameHasChanged())
            {
                _CachedCamera = GetCurrentCamera();
                _CachedCameraName = GetCurrentCameraName();
            }
            return _CachedCameraName!;
        }
        // A name set here lasts only while the cached camera stays the current one; before the
        // first read, or after a change of camera, the getter overwrites it.
        set => _CachedCameraName = value;
    }

    public void AddRendererBasePass(RendererBasePass rendererBasePass, int renderPassQueue) =>
        rendererBasePasses.Add(new FrameGraphRendererPassInfo(rendererBasePass, renderPassQueue));

    /// <summary>
    /// List.Sort is not stable: passes of equal priority may end up in any order, so two passes
    /// whose order matters need different numbers. Call it after the last AddRendererBasePass,
    /// which only appends.
    /// </summary>
    public void SortRendererBasePasses(FrameGraphRendererPassInfoComparer comparer) => rendererBasePasses.Sort(comparer);

    public void AddOnCameraPreCull(OnCameraPreCull onCameraPreCull, string profilerName) =>
        onCameraPreCullDelegate.Add(new RendererPassDelegateInfo<OnCameraPreCull>(onCameraPreCull, profilerName));

    public void AddOnCameraPostCull(OnCameraPostCull onCameraPostCull, string profilerName) =>
        onCameraPostCullDelegate.Add(new RendererPassDelegateInfo<OnCameraPostCull>(onCameraPostCull, profilerName));

    /// <summary>Finds what the camera sees and fills its rendering data.</summary>
    public void Cull(FrameGraph frameGraph)
    {
        // Draw and cameraname take the camera from the rendering data, not from the property, so a
        // newly set camera counts only from here on.
        m_RenderingData.cameraData = cameraData;
        m_RenderingData.renderScale = RendererUtils.GetRenderScale(this);
        RendererUtils.UpdateDynamicResolution(cameraData, m_RenderingData.renderScale, RendererUtils.CanUpscale(cameraData, m_RendererData));

        foreach (RendererPassDelegateInfo<OnCameraPreCull> callback in onCameraPreCullDelegate)
            callback.delegateFunction(this, m_FrameData);
        RendererUtils.UpdateVolume(cameraData);
        // The steps feed each other: shadow culling data is prepared ahead of the culling, light
        // data after it, and the shadow rendering data last because it takes the light data as
        // input.
        RendererUtils.PrepareShadowCullingData(ref m_RenderingData.shadowData, m_RendererData);
        RendererUtils.Cull(this, frameGraph.Context.Context, cameraData);
        RendererUtils.PrepareLightData(ref m_RenderingData.lightData, m_RenderingData, m_RendererData);
        RendererUtils.PrepareShadowRenderingData(ref m_RenderingData.shadowData, ref m_RenderingData.lightData, m_RendererData);
        // These callbacks find light and shadow data prepared; the pre-cull ones run before the
        // volume update and the culling.
        foreach (RendererPassDelegateInfo<OnCameraPostCull> callback in onCameraPostCullDelegate)
            callback.delegateFunction(this, m_FrameData);
        RendererUtils.UpdatePreCameraRenderingData(this, frameGraph, cameraData);
    }

    /// <summary>Records the camera's passes, in samples of the renderer's and the camera's name.</summary>
    public void Draw(FrameGraph frameGraph)
    {
        frameGraph.SetCameraID(m_RenderingData.cameraData);
        setup.AddFrameGraphPass(frameGraph, m_RenderingData, m_FrameData);
        // The renderer's sample opens first and so encloses the camera's, which ends right after
        // the passes. The submit pass then gets the renderer's name.
        beginRendererPass.AddFrameGraphPass(frameGraph, rendererName);
        beginSamplePass.AddFrameGraphPass(frameGraph, cameraname);
        DoRecord(frameGraph);
        endSamplePass.AddFrameGraphPass(frameGraph, cameraname);
        submitPass.AddFrameGraphPass(frameGraph, m_RenderingData, rendererName, m_FrameData);
        m_FrameData.Clear();
    }

    /// <summary>
    /// Walks the list as it stands, so it must be sorted by now. The passes get the same two data
    /// objects, which lets a later pass use what an earlier one stored.
    /// </summary>
    public void DoRecord(FrameGraph frameGraph)
    {
        foreach (FrameGraphRendererPassInfo pass in rendererBasePasses)
            pass.rendererBasePass.AddFrameGraphPass(frameGraph, m_RenderingData, m_FrameData);
    }

    /// <summary>Ends the renderer's passes. It must not draw any more.</summary>
    public virtual void Release()
    {
        // The null and the emptied lists make a second call do nothing.
        m_LightCookieManager?.Dispose();
        m_LightCookieManager = null;
        foreach (FrameGraphRendererPassInfo pass in rendererBasePasses)
            pass.Dispose();
        rendererBasePasses.Clear();
        onCameraPreCullDelegate.Clear();
        onCameraPostCullDelegate.Clear();
    }

    private Camera GetCurrentCamera() => m_RenderingData.cameraData.camera;

    private string GetCurrentCameraName() => GetCurrentCamera().Name;

    /// <summary>
    /// Compares references, so another camera with the same name still counts as a change.
    /// </summary>
    private bool CameraNameHasChanged() =>
        _CachedCamera == null || _CachedCameraName is null || !ReferenceEquals(_CachedCamera, GetCurrentCamera());
}
