/*
 * Applies a level's shadow choices in three places: a global volume that carries the profile, the
 * pipeline asset's limits, and the main light feature of its renderers. ApplyCustomSetting starts
 * with the "Default" profile; UGCShadowSetting then swaps it for that of the current scene type,
 * if there is one, and does so again at scene changes. Reverting removes the volume alone, so
 * limits and feature switches stay as they were last written.
 */
using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Drovan;

/// <summary>Switches the main light's shadows, lowers their limits for good, and brings their volume profile.</summary>
public class ShadowSetting : CustomSetting
{
    /// <summary>
    /// Shared by all instances, derived ones included, so a newly applied setting replaces the
    /// volume of the one before instead of adding a second.
    /// </summary>
    private static readonly SettingVolume OwnVolume = new("ShadowSettingVolume");

    public bool m_SupportsMainLightShadow = true;
    public ShadowMapResolution m_MaxShadowMapResolution = ShadowMapResolution._4096;
    public ShadowMapDepthBufferBits m_MaxShadowDepthBufferBits = ShadowMapDepthBufferBits._16;
    public float m_MaxShadowDistance = 150;
    public int m_MaxShadowCascades = 4;
    public bool m_SupportsSoftShadow = true;
    public SoftShadowQuality m_MaxSoftShadowQuality = SoftShadowQuality.High;

    /// <summary>Under "Default", and under the names of scene types.</summary>
    public OrderedDictionary<string, VolumeProfile?> m_VolumeProfileDict = [];

    public ShadowSetting() => displayName = "Shadows";

    public override void ApplyCustomSetting()
    {
        // Comes before the asset check, so the volume is handled even when no such pipeline asset
        // is active.
        ApplyShadowVolumeProfile("Default");
        if (!ActivePipeline.TryGet(out DrovanRenderPipelineAsset? asset))
            return;
        asset.m_MaxShadowMapResolution = Lower(m_MaxShadowMapResolution, asset.m_MaxShadowMapResolution);
        asset.m_MaxShadowDepthBufferBits = Lower(m_MaxShadowDepthBufferBits, asset.m_MaxShadowDepthBufferBits);
        asset.m_MaxShadowDistance = Math.Min(m_MaxShadowDistance, asset.m_MaxShadowDistance);
        // With 4 here and 2 in the asset, 2 stays.
        asset.m_MaxShadowCascades = Math.Min(m_MaxShadowCascades, asset.m_MaxShadowCascades);
        asset.m_SupportsSoftShadow &= m_SupportsSoftShadow;
        asset.m_MaxSoftShadowQuality = Lower(m_MaxSoftShadowQuality, asset.m_MaxSoftShadowQuality);
        foreach (FrameGraphRendererData renderer in ActivePipeline.RenderersOf(asset))
        {
            if (ActivePipeline.IsForeignTo(renderer, nameof(MainLightShadowFeature)))
                continue;
            // Written both ways, so a later setting with true brings back what an earlier one
            // switched off.
            if (m_SupportsMainLightShadow)
                renderer.EnableRenderFeature<MainLightShadowFeature>();
            else
                renderer.DisableRenderFeature<MainLightShadowFeature>();
            Log.Info("ShadowSetting: MainLightShadowFeature is " + (m_SupportsMainLightShadow ? "enabled" : "disabled"));
        }
    }

    public override void RevertCustomSetting() => OwnVolume.Remove();

    public void ApplyShadowVolumeProfile(string profileName)
    {
        VolumeProfile? profile = m_VolumeProfileDict.GetValueOrDefault(profileName);
        // Goes before the check: with no profile under the name, or with shadows switched off, the
        // volume of the previous profile is gone too.
        OwnVolume.Remove();
        if (profile == null || !m_SupportsMainLightShadow)
        {
            Log.Warning($"ShadowSetting: Volume profile for \"{profileName}\" is missing or main light shadow is disabled");
            return;
        }
        OwnVolume.Create(profile);
        Log.Info("ShadowSetting: Volume profile: " + profile.Name);
    }
}
