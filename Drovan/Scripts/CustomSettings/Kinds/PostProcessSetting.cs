/*
 * Applies one quality level's post-processing in two parts: a volume made from its profile, and
 * changes to the active pipeline asset and its renderers. The volume comes first and needs no
 * pipeline asset. Reverting takes away only the volume; what was changed on the asset and the
 * renderers stays.
 */
using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Drovan;

/// <summary>Brings the level's volume profile, lowers colour grading for good, and chooses the effects.</summary>
public sealed class PostProcessSetting : CustomSetting
{
    /// <summary>
    /// Static, so all instances share one volume, and applying one level's setting replaces the
    /// volume another has made.
    /// </summary>
    private static readonly SettingVolume OwnVolume = new("PostProcessSettingVolume");

    public bool enablePostProcessing = true;
    public ColorGradingLutSizeEnum colorGradingLutSize = ColorGradingLutSizeEnum._32;
    public bool sampleColorGradingLUT = true;
    public ColorGradingModeEnum colorGradingMode = ColorGradingModeEnum.HighDynamicRange;

    /// <summary>Render features by name.</summary>
    public OrderedDictionary<string, bool> postProcessDict = [];

    /// <summary>The renderers share it from then on.</summary>
    public PostProcessStatus postProcessStatus = new();

    public VolumeProfile? volumeProfile;

    public PostProcessSetting() => displayName = "Post-processing";

    public override void ApplyCustomSetting()
    {
        ApplyPostProcessVolumeProfile();
        if (!ActivePipeline.TryGet(out DrovanRenderPipelineAsset? asset))
            return;
        asset.colorGradingLutSize = Lower(colorGradingLutSize, asset.colorGradingLutSize);
        // Can only switch off: once the asset holds false, a later setting with true leaves it
        // false. The same goes for IsPostProcessingEnable below.
        asset.sampleColorGradingLut &= sampleColorGradingLUT;
        asset.colorGradingMode = Lower(colorGradingMode, asset.colorGradingMode);
        foreach (FrameGraphRendererData renderer in ActivePipeline.RenderersOf(asset))
        {
            // Unlike the values around it, this works both ways: a feature that one level disabled
            // comes back when another lists it as true.
            ActivePipeline.SwitchFeatures(renderer, postProcessDict, nameof(PostProcessSetting));
            if (renderer.GetRenderFeatureData<UberPostFeature, UberPostFeatureData>(out UberPostFeatureData? uber))
                uber.postProcessStatus = postProcessStatus;
            renderer.IsPostProcessingEnable &= enablePostProcessing;
        }
    }

    public override void RevertCustomSetting() => OwnVolume.Remove();

    public void ApplyPostProcessVolumeProfile()
    {
        // Removed before the check, so a level without a profile, or with post-processing off,
        // also clears the previous level's volume.
        OwnVolume.Remove();
        if (volumeProfile == null || !enablePostProcessing)
        {
            Log.Warning("PostProcessSetting: Volume profile is missingor post processing is disabled");
            return;
        }
        OwnVolume.Create(volumeProfile);
        Log.Info("PostProcessSetting: Volume profile: " + volumeProfile.Name);
    }
}
