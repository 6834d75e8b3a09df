using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;

namespace Tests.RenderPipeline;

/// <summary>The shipped pipeline with a back buffer of some size; takes back what it has set and the objects it made.</summary>
internal sealed class PipelineHarness : IDisposable
{
    private readonly AssetHandle<DrovanRenderPipelineAsset> _handle = AssetSystem.LoadNow<DrovanRenderPipelineAsset>("RenderPipeline");
    private readonly List<GameObject> _objects = [];
    private readonly Material? _sky = SceneLighting.Skybox;
    private readonly (int Width, int Height) _size = (Screen.Width, Screen.Height);

    internal PipelineHarness(int width, int height)
    {
        Screen.SetResolution(width, height, FullScreenMode.Windowed, default);
        // What earlier tests have left behind must not shine into the picture.
        foreach (GameObject left in SceneManager.ActiveObjects().Where(o => o.TryGetComponent(out Light? _) || o.TryGetComponent(out Camera? _)).ToArray())
            EngineObject.DestroyImmediate(left);
        Renderer.AAMethod = AntiAliasingMethod.None; // tests look at single pixels
        GraphicsSettings.PipelineAsset = Asset;
    }

    internal DrovanRenderPipelineAsset Asset => _handle.Result ?? throw _handle.Error!;

    internal FrameGraphRendererData Renderer => Asset.rendererDataList[0]!;

    /// <summary>What draws; there after the first frame.</summary>
    internal static DrovanRenderPipeline Pipeline => (DrovanRenderPipeline)RenderPipelineHost.Current!;

    internal T Make<T>(string name = "") where T : Component
    {
        var made = new GameObject(name.Length > 0 ? name : typeof(T).Name);
        _objects.Add(made);
        return made.AddComponent<T>()!;
    }

    internal static Color32[] Draw()
    {
        RenderPipelineHost.RenderFrame();
        return Pictures.Read(BackBuffer.Texture);
    }

    public void Dispose()
    {
        foreach (GameObject made in _objects)
            EngineObject.DestroyImmediate(made);
        SceneLighting.Skybox = _sky; // even a black surface of a later test would mirror it
        GraphicsSettings.PipelineAsset = null;
        RenderPipelineHost.Reset();
        CustomDynamicResolutionHandler.instance.Reset();
        _handle.Release();
        Screen.SetResolution(_size.Width, _size.Height, FullScreenMode.Windowed, default);
    }
}
