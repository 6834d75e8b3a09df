namespace Engine.Rendering;

/// <summary>Finds what cameras see.</summary>
internal static class SceneCulling
{
    private static readonly Dictionary<int, CullingResults> ResultsByCamera = [];

    internal static CullingResults Cull(in CullingParameters parameters)
    {
        int camera = parameters.Camera.InstanceId;
        if (!ResultsByCamera.TryGetValue(camera, out CullingResults? results))
            ResultsByCamera.Add(camera, results = new CullingResults());
        results.VisibleRenderers.Clear();
        foreach (Renderer renderer in SceneRenderers.All)
        {
            if ((1 << renderer.GameObject.Layer & parameters.CullingMask) != 0 && !renderer.ForceRenderingOff)
                results.VisibleRenderers.Add(renderer);
        }
        return results;
    }
}
