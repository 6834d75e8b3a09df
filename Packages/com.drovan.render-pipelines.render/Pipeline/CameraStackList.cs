using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>One drawing of a camera in a frame.</summary>
internal sealed class StackedCamera
{
    internal DrovanAdditionalCameraData Component = null!;

    /// <summary>The camera whose stack this one is drawn in; none for a base camera.</summary>
    internal Camera? Owner;

    /// <summary>How often the camera was drawn before in this frame.</summary>
    internal int Repetition;

    /// <summary>A base camera that clears no colours, after another one on the same part of the same target.</summary>
    internal bool GoesOnWithPicture;

    internal bool ShouldRenderToBackBufferOrRT;
    internal bool ShouldModifyGamma;
    internal bool FollowedByUIRenderer;

    internal void ApplyFlags()
    {
        Component.isBackBufferUnorm = GraphicsSettings.ColorSpace == ColorSpace.Gamma;
        Component.shouldRenderToBackBufferOrRT = ShouldRenderToBackBufferOrRT;
        Component.shouldModifyGamma = ShouldModifyGamma;
        Component.followedByUIRenderer = FollowedByUIRenderer;
        ApplyOwner();
    }

    internal void ApplyOwner()
    {
        if (ReferenceEquals(Owner, null))
            return;
        Component.SetBaseCamera(Owner);
        if (Component.renderType != CameraRenderType.Overlay)
            return; // a base camera that a stack lists has a place of its own

        // It draws on over the base camera's picture, which has one place alone.
        Component.m_CameraRenderTarget = Owner.GetDrovanAdditionalCameraData().m_CameraRenderTarget;
        Component.Camera.PipelineTarget = Component.m_CameraRenderTarget.Alive();
        Component.Camera.TargetTexture = Owner.TargetTexture;
        Component.Camera.Rect = Owner.Rect;
    }
}

/// <summary>The cameras of a frame in the order in which they are drawn: each base camera, then its overlays.</summary>
internal sealed class CameraStackList
{
    private readonly List<Camera> _sorted = [];
    private readonly List<StackedCamera> _idle = [];

    internal List<StackedCamera> Entries { get; } = [];

    internal void Build(List<Camera> cameras, DrovanRenderPipelineAsset settings)
    {
        Sort(cameras);
        _idle.AddRange(Entries);
        Entries.Clear();
        foreach (Camera camera in _sorted)
            AddStack(camera.GetDrovanAdditionalCameraData());
        for (int i = 0; i < Entries.Count; i++)
            SetFlags(Entries[i], i + 1 < Entries.Count ? Entries[i + 1].Component : null, settings);
    }

    /// <summary>Cameras of higher types first, so that reflections are there when others need them; then by depth.</summary>
    internal static int CameraComparison(Camera x, Camera y) =>
        x.CameraType != y.CameraType ? ((int)y.CameraType).CompareTo((int)x.CameraType) : WholeDepth(x).CompareTo(WholeDepth(y));

    private static int WholeDepth(Camera camera) => (int)camera.Depth; // keeps within the range of whole numbers

    /// <summary>Cameras that compare equal keep their order, or they would flicker.</summary>
    private void Sort(List<Camera> cameras)
    {
        _sorted.Clear();
        foreach (Camera camera in cameras)
        {
            int place = _sorted.Count;
            while (place > 0 && CameraComparison(_sorted[place - 1], camera) > 0)
                place--;
            _sorted.Insert(place, camera);
        }
    }

    /// <summary>A camera without a renderer is left out; without the base camera its overlays have nothing to draw on.</summary>
    private void AddStack(DrovanAdditionalCameraData component)
    {
        if (!component.IsDrawnAsBase)
            return;
        Add(component, null);
        foreach (Camera overlay in component.cameraStack)
        {
            if (overlay == null || !overlay.IsActiveAndEnabled)
                continue;
            DrovanAdditionalCameraData overlayComponent = overlay.GetDrovanAdditionalCameraData();
            if (overlayComponent.frameGraphRendererData != null)
                Add(overlayComponent, component.Camera);
        }
    }

    private void Add(DrovanAdditionalCameraData component, Camera? owner)
    {
        StackedCamera entry = _idle.Count > 0 ? _idle[^1] : new StackedCamera();
        if (_idle.Count > 0)
            _idle.RemoveAt(_idle.Count - 1);
        entry.Component = component;
        entry.Owner = owner;
        entry.Repetition = 0;
        entry.GoesOnWithPicture = false;
        bool keepsColors = component.Camera.ClearMode is CameraClearMode.Depth or CameraClearMode.Nothing;
        foreach (StackedCamera other in Entries)
        {
            if (ReferenceEquals(other.Component, component))
                entry.Repetition++;
            entry.GoesOnWithPicture |= keepsColors && other.Component.IsDrawnAsBase && HaveSamePlace(other.Component, component);
        }
        Entries.Add(entry);
    }

    private static bool HaveSamePlace(DrovanAdditionalCameraData one, DrovanAdditionalCameraData other) =>
        one.m_CameraRenderTarget == other.m_CameraRenderTarget
        && one.Camera.TargetTexture == other.Camera.TargetTexture
        && one.Camera.Rect == other.Camera.Rect;

    /// <summary>Who shows the picture, and in which encoding, depends on the camera that draws next.</summary>
    private static void SetFlags(StackedCamera entry, DrovanAdditionalCameraData? next, DrovanRenderPipelineAsset settings)
    {
        bool gammaUI = settings.forceRenderGammaUI && GraphicsSettings.ColorSpace == ColorSpace.Linear;
        bool nextIsOverlay = next != null && next.renderType == CameraRenderType.Overlay;
        bool nextIsUI = nextIsOverlay && next!.frameGraphRendererData is { isUIRendererAsset: true };
        bool isDrawUIEnabled = RendererUtils.GetFeatureStatus<DrawUIFeature>(entry.Component.frameGraphRendererData);
        entry.FollowedByUIRenderer = nextIsUI;
        entry.ShouldRenderToBackBufferOrRT = !nextIsOverlay || (nextIsUI && !gammaUI);
        entry.ShouldModifyGamma = nextIsUI && gammaUI && isDrawUIEnabled;
    }
}
