using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

public enum CameraRenderType
{
    Base = 0,

    /// <summary>Draws on over the picture of the base camera whose stack lists it, and takes over its rectangle and target.</summary>
    Overlay = 1,
}

/// <summary>
/// The pipeline's settings of a camera. It owns the camera's renderer and builds it anew when the settings that it was
/// made from have changed. The pipeline adds one to every camera that it draws.
/// </summary>
[SingleComponent]
public sealed class DrovanAdditionalCameraData : SceneComponent
{
    private const ulong LowFeatures = uint.MaxValue;

    /// <summary>The cameras that show the scene to its makers.</summary>
    public static readonly List<Camera> SceneAdditionalCamera = [];

    /// <summary>Draws into this texture in place of the camera's own target.</summary>
    public RenderTexture? m_CameraRenderTarget;

    public CameraRenderType renderType;

    /// <summary>Among the asset's renderers of game cameras.</summary>
    public int rendererIndex;

    public int m_VolumeLayerMask = 1;

    /// <summary>Where volumes are felt; none stands for the camera's own place.</summary>
    public Transform? m_VolumeTrigger;

    public bool enablePostProcess;
    public bool sceneViewAdditionalCamera;
    public DynamicResolutionSettings DynamicResolutionSettings = new();

    /// <summary>The overlay cameras of a base camera, in order.</summary>
    public List<Camera> cameraStack = [];

    // Set by the pipeline every frame, from the camera's place in its stack.
    internal bool isBackBufferUnorm;
    internal bool shouldRenderToBackBufferOrRT;
    internal bool shouldModifyGamma;
    internal bool followedByUIRenderer;

    private Camera? m_Camera;
    private Camera? m_CameraOwner;
    private FrameGraphRendererData? m_FrameGraphRendererData;
    private int cachedHashCode;
    private int cachedPipelineHashCode;

    /// <summary>One for each time that the camera is drawn in a frame: several stacks may list it.</summary>
    private readonly List<Use> _uses = [];

    public Camera Camera => m_Camera != null ? m_Camera : m_Camera = GetComponent<Camera>()!;

    public bool InvertCulling { get; set; }

    public int volumeLayerMask
    {
        get => m_VolumeLayerMask;
        set => m_VolumeLayerMask = value;
    }

    public Transform? volumeTrigger
    {
        get => m_VolumeTrigger;
        set => m_VolumeTrigger = value;
    }

    /// <summary>The description of the camera's renderer, or none.</summary>
    public FrameGraphRendererData? frameGraphRendererData
    {
        get
        {
            DrovanRenderPipelineAsset? asset = DrovanRenderPipeline.asset;
            return asset == null ? null : m_FrameGraphRendererData = asset.GetRendererAsset(Camera.CameraType, rendererIndex);
        }
    }

    /// <summary>Without a renderer there is no picture, and an overlay has none of its own.</summary>
    internal bool IsDrawnAsBase => renderType != CameraRenderType.Overlay && frameGraphRendererData != null;

    public void SetRenderType(CameraRenderType type) => renderType = type;

    public CameraRenderType GetRenderType() => renderType;

    /// <summary>The camera whose stack an overlay camera was last drawn in.</summary>
    public void SetBaseCamera(Camera? camera) => m_CameraOwner = camera;

    public Camera? GetBaseCamera() => m_CameraOwner;

    /// <summary>
    /// The camera's renderer, built anew when its settings have changed; none when the asset has none for it. A camera that
    /// is drawn again in the same frame gets another one, since the first still holds what it has recorded.
    /// </summary>
    public FrameGraphRenderer? GetOrCreateFrameGraphRenderer(int repetition = 0)
    {
        DrovanRenderPipelineAsset? asset = DrovanRenderPipeline.asset;
        FrameGraphRendererData? data = frameGraphRendererData;
        if (asset == null || data == null)
            return null;

        bool changed = cachedHashCode != data.hashCode;
        cachedHashCode = data.hashCode;
        if (asset.IsDirty)
            changed |= cachedPipelineHashCode != asset.UpdateHashCode();
        if (changed)
            ReleaseFrameGraphRenderer();
        Use use = GetUse(repetition);
        if (use.m_FrameGraphRenderer is null)
        {
            use.m_FrameGraphRenderer = asset.GetOrCreateFrameGraphRenderer(Camera.CameraType, rendererIndex);
            cachedPipelineHashCode = asset.Hash;
            CreateVolumeStack(repetition).MarkChanged();
        }
        return use.m_FrameGraphRenderer;
    }

    public void ReleaseFrameGraphRenderer()
    {
        foreach (Use use in _uses)
        {
            use.m_FrameGraphRenderer?.Release();
            use.m_FrameGraphRenderer = null;
        }
    }

    /// <summary>The camera's record, filled with what holds in this frame.</summary>
    public CameraData GetCameraData(int repetition = 0)
    {
        CameraData data = GetUse(repetition).m_CameraData;
        Camera camera = Camera;
        camera.PipelineTarget = m_CameraRenderTarget.Alive();
        data.camera = camera;
        data.cameraType = camera.CameraType;
        data.renderType = renderType;
        data.viewport = camera.Rect;
        data.pixelViewport = camera.PixelRect;
        data.postProcessEnabled = enablePostProcess && frameGraphRendererData is { isPostProcessingEnable: true };
        data.actualWidth = camera.PixelWidth;
        data.actualHeight = camera.PixelHeight;
        data.featureFlags = LowFeatures;
        data.forceRequiresDepthTexture = data.forceRequiresOpaqueTexture = renderType != CameraRenderType.Overlay;
        camera.DepthTextureMode |= DepthTextureMode.Depth | DepthTextureMode.MotionVectors;
        data.SetViewAndProjectionMatrix(camera.WorldToCamera, camera.Projection);
        data.volumeStack = CreateVolumeStack(repetition);
        if (camera.CameraType == CameraType.Reflection)
            InvertCulling = true;
        data.invertCulling = InvertCulling;
        data.isBackBufferUnorm = isBackBufferUnorm;
        data.shouldRenderToBackBufferOrRT = shouldRenderToBackBufferOrRT;
        data.shouldModifyGamma = shouldModifyGamma;
        data.followedByUIRenderer = followedByUIRenderer;
        data.targetTexture = m_CameraRenderTarget;
        data.dynamicResolutionSettings = DynamicResolutionSettings;
        return data;
    }

    /// <summary>Each stack that lists the camera has its own: it feels other volumes, and a change is reported only once.</summary>
    public VolumeStack CreateVolumeStack(int repetition = 0) => GetUse(repetition).volumeStack ??= VolumeManager.CreateStack();

    /// <summary>Does nothing, like the two that follow: tools that were written for earlier versions call them.</summary>
    public void SetDynamicResolutionFeature()
    {
    }

    public void Initialize()
    {
    }

    public void DetachFromSceneAdditionalCamera()
    {
    }

    /// <summary>The renderer ends whenever the pipeline asset is edited.</summary>
    public void SetDirtyAction()
    {
        RemoveDirtyAction();
        DrovanRenderPipelineAsset.OnDirty += OnDirty;
    }

    public void RemoveDirtyAction() => DrovanRenderPipelineAsset.OnDirty -= OnDirty;

    public void OnDirty() => ReleaseFrameGraphRenderer();

    /// <summary>The settings were edited by hand.</summary>
    public void OnValidate()
    {
        ReleaseFrameGraphRenderer();
        SetDirtyAction();
        ListAsSceneCamera(sceneViewAdditionalCamera);
    }

    protected override void Awake() => SetDirtyAction();

    protected override void OnEnable()
    {
        ReleaseFrameGraphRenderer();
        SetDirtyAction();
        if (sceneViewAdditionalCamera)
            ListAsSceneCamera(true);
    }

    protected override void OnDisable()
    {
        ReleaseFrameGraphRenderer();
        RemoveDirtyAction();
        if (sceneViewAdditionalCamera)
            ListAsSceneCamera(false);
    }

    protected override void OnDestroy()
    {
        ReleaseFrameGraphRenderer();
        RemoveDirtyAction();
        foreach (Use use in _uses)
            use.volumeStack?.Dispose();
        _uses.Clear();
    }

    private Use GetUse(int repetition)
    {
        while (_uses.Count <= repetition)
            _uses.Add(new Use());
        return _uses[repetition];
    }

    private void ListAsSceneCamera(bool listed)
    {
        if (renderType != CameraRenderType.Base)
            return;
        SceneAdditionalCamera.Remove(Camera);
        if (listed)
            SceneAdditionalCamera.Add(Camera);
    }

    private sealed class Use
    {
        internal readonly CameraData m_CameraData = new();
        internal FrameGraphRenderer? m_FrameGraphRenderer;
        internal VolumeStack? volumeStack;
    }
}
