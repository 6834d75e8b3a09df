/*
 * Puts the two light shaft passes into a renderer, occlusion first, since the bloom pass relies on
 * the record that the occlusion pass fills. Each pass looks up its shader passes right after it is
 * created, and the bloom pass depends on the feature data as well as on the volume's switches.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Streaks that run across the picture from where the main light stands.</summary>
public sealed class LightShaftFeature : FrameGraphRenderFeature<LightShaftFeatureData>
{
    public LightShaftFeature()
    {
        AddPassCreator<LightShaftOcclusionPassCreator>(
            afterPassCreationHandler: static (pass, _) => (pass as LightShaftOcclusionPass)?.SetupLightShaftOcclusionPass());
        AddPassCreator<LightShaftBloomPassCreator>(
            BeforeLightShaftBloomPassCreation, static (pass, _) => (pass as LightShaftBloomPass)?.SetupLightShaftBloomPass());
        AddDependency<ExponentialHeightFogFeature>();
    }

    /// <summary>
    /// Also false when there is no feature data or it is of another type.
    /// </summary>
    private bool BeforeLightShaftBloomPassCreation(RendererPassCreator passCreator, FrameGraphRenderer renderer) =>
        featureData is LightShaftFeatureData { enableLightShaftBloom: true };
}

[Serializable]
public sealed class LightShaftFeatureData : FrameGraphRenderFeatureData
{
    /// <summary>The renderer has the pass for the bright streaks.</summary>
    public bool enableLightShaftBloom;

    public override int GetFeatureDataHashCode() => enableLightShaftBloom ? 1 : 0;
}

public sealed class LightShaftOcclusionPassCreator : PlainPassCreator<LightShaftOcclusionPass>;

public sealed class LightShaftBloomPassCreator : PlainPassCreator<LightShaftBloomPass>;
