using System.Diagnostics.CodeAnalysis;
using Drovan.Rendering;
using Engine;

namespace Drovan;

/// <summary>The pipeline asset in use, as the quality settings change it.</summary>
internal static class ActivePipeline
{
    /// <summary>Warns when there is none.</summary>
    internal static bool TryGet([NotNullWhen(true)] out DrovanRenderPipelineAsset? asset)
    {
        asset = DrovanRenderPipeline.asset;
        if (asset == null)
            Log.Warning("Render pipeline asset is null");
        return asset != null;
    }

    /// <summary>Those that exist, ready to be asked for their features.</summary>
    internal static IEnumerable<FrameGraphRendererData> RenderersOf(DrovanRenderPipelineAsset asset)
    {
        foreach (FrameGraphRendererData? renderer in asset.rendererDataList)
        {
            if (renderer == null)
                continue;
            _ = renderer.hashCode; // one that has never drawn knows no feature yet
            yield return renderer;
        }
    }

    /// <param name="setting">Whose name the log gives.</param>
    internal static void SwitchFeatures(FrameGraphRendererData renderer, OrderedDictionary<string, bool> features, string setting)
    {
        foreach ((string name, bool on) in features)
        {
            if (IsForeignTo(renderer, name))
                continue;
            if (on)
                renderer.EnableRenderFeature(name);
            else
                renderer.DisableRenderFeature(name);
            Log.Info($"{setting}: {(on ? "EnableRenderFeature" : "DisableRenderFeature")} {name}");
        }
    }

    /// <summary>The interface's renderer has none of the scene's features, and that is no slip to warn of.</summary>
    internal static bool IsForeignTo(FrameGraphRendererData renderer, string feature) =>
        renderer.isUIRendererAsset && !renderer.GetRenderFeature(feature, out _);
}
