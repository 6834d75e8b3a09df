/*
 * Checks how a CameraStackList turns cameras into an ordered list of entries, and which entry
 * shows the picture or changes its gamma. A test adds cameras through Add, which also collects
 * them in a shared list; Build then refills the entries from that list and the pipeline asset.
 * Settings changed on a camera or on the asset therefore show only after another Build. Dispose
 * restores the colour space and releases the harness.
 */
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class CameraStackTests : IDisposable
{
    private readonly PipelineHarness _pipeline = new(64, 36);
    private readonly CameraStackList _list = new();
    private readonly List<Camera> _cameras = [];

    public void Dispose()
    {
        GraphicsSettings.ColorSpace = ColorSpace.Linear;
        _pipeline.Dispose();
    }

    private Camera Add(string name, float depth = 0, CameraType type = CameraType.Game, CameraRenderType role = CameraRenderType.Base)
    {
        Camera camera = _pipeline.Make<Camera>(name);
        camera.Depth = depth;
        camera.CameraType = type;
        camera.GetDrovanAdditionalCameraData().renderType = role;
        _cameras.Add(camera);
        return camera;
    }

    /// <summary>
    /// Gives the entries' names in drawing order. A quote marks an entry whose Repetition is above
    /// zero, so a camera met a second time reads as shared'.
    /// </summary>
    private string Build()
    {
        _list.Build(_cameras, _pipeline.Asset);
        return string.Join(' ', _list.Entries.Select(e => e.Component.Name + (e.Repetition > 0 ? "'" : "")));
    }

    [Fact]
    public void Cameras_are_drawn_by_kind_then_by_whole_depth_and_stay_in_order()
    {
        // Depths of 0.9 and 0.2 both count as 0, so b stays before a as added. 1e20 does not fit
        // an int and must still come last.
        Add("high", 1e20f);
        Add("b", 0.9f);
        Add("a", 0.2f);
        Add("low", -1);
        Add("mirror", 5, CameraType.Reflection);
        Assert.Equal("mirror low b a high", Build());
    }

    [Fact]
    public void Overlays_follow_their_base_camera_and_are_left_out_with_it()
    {
        Camera first = Add("first");
        Camera second = Add("second", 1);
        Camera shared = Add("shared", role: CameraRenderType.Overlay);
        Camera disabled = Add("disabled", role: CameraRenderType.Overlay);
        Add("alone", role: CameraRenderType.Overlay);
        disabled.Enabled = false;
        first.GetDrovanAdditionalCameraData().cameraStack.AddRange([disabled, shared]);
        second.GetDrovanAdditionalCameraData().cameraStack.Add(shared);
        Assert.Equal("first shared second shared'", Build());

        using var log = new LogCapture();
        // No renderer has this index, so first falls out with its overlays. The entry under second
        // is then the only one for shared and loses its quote.
        first.GetDrovanAdditionalCameraData().rendererIndex = 7;
        Assert.Equal("second shared", Build());
        RenderPipelineHost.RenderFrame();
        Assert.Equal(LogLevel.Warning, Assert.Single(log.Lines).Level);
        Assert.Equal(2, PipelineHarness.Pipeline.Renderers.Distinct().Count());
    }

    [Theory]
    [InlineData(CameraRenderType.Base, false, false, true, false)]
    [InlineData(CameraRenderType.Overlay, false, false, false, false)]
    [InlineData(CameraRenderType.Overlay, true, false, true, false)]
    [InlineData(CameraRenderType.Overlay, true, true, false, true)] // the interface is composed in gamma space
    public void Who_shows_the_picture_depends_on_the_next_camera(
        CameraRenderType next, bool isUI, bool forceGammaUI, bool showsPicture, bool modifiesGamma)
    {
        var withUI = new FrameGraphRendererData { m_RenderFeatures = [new DrawUIFeature { Name = "DrawUIFeature" }] };
        _ = withUI.hashCode;
        // Inserted at index 1, so the renderer indices 1 and 2 below mean these two, and
        // RemoveRange(1, 2) takes out the same pair.
        _pipeline.Asset.rendererDataList.InsertRange(1, [withUI, new FrameGraphRendererData { isUIRendererAsset = isUI }]);
        _pipeline.Asset.forceRenderGammaUI = forceGammaUI;
        Camera camera = Add("camera");
        camera.GetDrovanAdditionalCameraData().rendererIndex = 1;
        Camera follower = Add("next", 1, role: next);
        follower.GetDrovanAdditionalCameraData().rendererIndex = 2;
        if (next == CameraRenderType.Overlay)
            camera.GetDrovanAdditionalCameraData().cameraStack.Add(follower);
        Build();
        // The asset is put back before the asserts, so a failed one cannot leave it changed.
        _pipeline.Asset.rendererDataList.RemoveRange(1, 2);
        _pipeline.Asset.forceRenderGammaUI = false;

        StackedCamera entry = _list.Entries[0];
        Assert.Equal((showsPicture, modifiesGamma), (entry.ShouldRenderToBackBufferOrRT, entry.ShouldModifyGamma));
        // Nothing comes after the last entry, so it shows the picture in every row.
        Assert.Equal((true, false), (_list.Entries[1].ShouldRenderToBackBufferOrRT, _list.Entries[1].ShouldModifyGamma));
    }
}
