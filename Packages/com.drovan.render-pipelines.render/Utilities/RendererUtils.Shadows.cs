/*
 * Fills a camera's ShadowData in two steps, one on each side of culling. PrepareShadowCullingData
 * takes the volume settings from the current stack, so UpdateVolume must have run, and sets the
 * shadow distance that Cull hands on. PrepareShadowRenderingData needs the visible lights: it
 * takes cascades and map sizes from the asset alone, or from the volume with the asset as a
 * ceiling, then adds a bias and a resolution for the lights in their order.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

public static partial class RendererUtils
{
    /// <summary>
    /// Three splits part four cascades, as many as the Vector3 of splits can hold.
    /// </summary>
    private const int MaxCascades = 4;

    /// <summary>What culling must know about shadows.</summary>
    public static void PrepareShadowCullingData(ref ShadowData shadowData, FrameGraphRendererData rendererAsset)
    {
        MainLightShadowSettings volume = VolumeManager.Stack!.GetComponent<MainLightShadowSettings>();
        // Kept for the second step: TakeFromVolume and GetBias read it from here and expect it to
        // be set.
        shadowData.mainLightShadowSettings = volume;
        shadowData.supportsMainLightShadows =
            rendererAsset.GetRenderFeatureData<MainLightShadowFeature, MainLightShadowFeatureData>(out MainLightShadowFeatureData? data)
            && data.isShadowEnabled;
        DrovanRenderPipelineAsset asset = DrovanRenderPipeline.asset!;
        // Without main light shadows culling gets a distance of zero. Otherwise the volume can
        // only shorten the asset's distance: 80 asked with 50 allowed gives 50.
        if (!shadowData.supportsMainLightShadows)
            shadowData.shadowDistance = 0;
        else if (asset.m_UsePipelineSettings)
            shadowData.shadowDistance = asset.m_MaxShadowDistance;
        else
            shadowData.shadowDistance = Math.Min(volume.shadowDistance.Value, asset.m_MaxShadowDistance);
    }

    /// <summary>The cascades, and biases and resolutions by visible light.</summary>
    public static void PrepareShadowRenderingData(ref ShadowData shadowData, ref LightData lightData, FrameGraphRendererData rendererAsset)
    {
        DrovanRenderPipelineAsset asset = DrovanRenderPipeline.asset!;
        if (asset.m_UsePipelineSettings)
            TakeFromAsset(ref shadowData, asset);
        else
            TakeFromVolume(ref shadowData, asset);

        // The lists are made once, then emptied and refilled, so whoever holds them sees them
        // change at the next call.
        shadowData.bias ??= [];
        shadowData.resolution ??= [];
        shadowData.bias.Clear();
        shadowData.resolution.Clear();
        shadowData.supportsAdditionalLightShadows = false;
        ReadOnlySpan<VisibleLight> lights = lightData.visibleLights;
        for (int i = 0; i < lights.Length; i++)
        {
            // An entry without a light object still adds its defaults, so that an index means the
            // same light here and in visibleLights.
            Light? light = lights[i].Light;
            bool isMain = i == lightData.mainLightIndex;
            if (!isMain && light != null && lights[i].LightType is LightType.Spot or LightType.Point && light!.Shadows != LightShadows.None)
                shadowData.supportsAdditionalLightShadows = true;
            DrovanAdditionalLightData? data = light != null ? light.GetComponent<DrovanAdditionalLightData>() : null;
            shadowData.bias.Add(GetBias(shadowData, asset, light, data));
            shadowData.resolution.Add(GetResolution(asset, light, data));
            // With the main light at index 2 of 10, both lists end here with three entries. If
            // there is no main light the index is -1, which i never equals, and the loop runs to
            // the end.
            if (isMain && !asset.m_AdditionalLightShadowsSupported)
                break;
        }

        shadowData.additionalLightsShadowmapWidth = (int)asset.m_AdditionalLightsShadowMapResolution;
        shadowData.additionalLightsShadowmapHeight = (int)asset.m_AdditionalLightsShadowMapResolution;
        shadowData.isKeywordAdditionalLightShadowsEnabled = false;
        shadowData.isKeywordSoftShadowsEnabled = false;
        shadowData.supportsInsetShadowCast = asset.supportsInsetShadowCast;
        shadowData.insetShadowCasterCount = asset.insetShadowCasterCount;
        shadowData.insetShadowQuality = (int)asset.insetShadowQuality;
    }

    private static void TakeFromAsset(ref ShadowData shadowData, DrovanRenderPipelineAsset asset)
    {
        shadowData.mainLightShadowCascadesCount = Math.Clamp(asset.m_MaxShadowCascades, 1, MaxCascades);
        shadowData.supportsSoftShadows = asset.m_SupportsSoftShadow;
        shadowData.softShadowQuality = (int)asset.m_MaxSoftShadowQuality;
        shadowData.mainLightShadowmapWidth = (int)asset.m_MaxShadowMapResolution;
        shadowData.mainLightShadowmapHeight = (int)asset.m_MaxShadowMapResolution;
        shadowData.shadowmapDepthBufferBits = (int)asset.m_MaxShadowDepthBufferBits;
        // Two cascades with a split of 0.25 give (0.25, 1, 0). The last arm stands for four, as
        // the clamp lets no other count through.
        shadowData.mainLightShadowCascadesSplit = shadowData.mainLightShadowCascadesCount switch
        {
            1 => new Vector3(1, 0, 0),
            2 => new Vector3(asset.m_Cascade2Split, 1, 0),
            3 => new Vector3(asset.m_Cascade3Split, 0),
            _ => asset.m_Cascade4Split,
        };
        shadowData.mainLightShadowCascadeBorder = asset.mainLightShadowCascadeBorder;
    }

    private static void TakeFromVolume(ref ShadowData shadowData, DrovanRenderPipelineAsset asset)
    {
        MainLightShadowSettings volume = shadowData.mainLightShadowSettings!;
        // The asset caps the volume: 4 cascades asked with 2 allowed gives 2. The switch below
        // goes by the capped count, so it then takes (cascadeSplit0, 1, 0) and cascadeBorder1.
        int cascades = Math.Clamp(Math.Min(volume.mainLightShadowCascadesCount.Value, asset.m_MaxShadowCascades), 1, MaxCascades);
        int size = Math.Min((int)volume.mainLightShadowmapResolution.Value, (int)asset.m_MaxShadowMapResolution);
        shadowData.mainLightShadowCascadesCount = cascades;
        shadowData.supportsSoftShadows = volume.supportsSoftShadows.Value && asset.m_SupportsSoftShadow;
        // The lower enum number wins, so this is a cap only while the numbers rise with the
        // quality.
        shadowData.softShadowQuality = Math.Min((int)volume.softShadowQuality.Value, (int)asset.m_MaxSoftShadowQuality);
        shadowData.mainLightShadowmapWidth = size;
        shadowData.mainLightShadowmapHeight = size;
        shadowData.shadowmapDepthBufferBits =
            Math.Min((int)volume.mainLightShadowmapDepthBufferBits.Value, (int)asset.m_MaxShadowDepthBufferBits);
        (shadowData.mainLightShadowCascadesSplit, CascadeBorderParameter border) = cascades switch
        {
            1 => (new Vector3(1, 0, 0), volume.cascadeBorder0),
            2 => (new Vector3(volume.cascadeSplit0.Value, 1, 0), volume.cascadeBorder1),
            3 => (new Vector3(volume.cascadeSplit0.Value, volume.cascadeSplit1.Value, 0), volume.cascadeBorder2),
            _ => (new Vector3(volume.cascadeSplit0.Value, volume.cascadeSplit1.Value, volume.cascadeSplit2.Value), volume.cascadeBorder3),
        };
        shadowData.mainLightShadowCascadeBorder = border.Value;
    }

    private static Vector4 GetBias(in ShadowData shadowData, DrovanRenderPipelineAsset asset, Light? light, DrovanAdditionalLightData? data)
    {
        // The light's own bias goes first, then the asset's, then the volume's. The caller fetches
        // data from the light, so the light exists wherever data does.
        if (data is { m_CustomBias: true })
            return new Vector4(light!.ShadowBias, light.ShadowNormalBias, 0, 0);
        if (asset.m_UsePipelineSettings)
            return new Vector4(asset.m_ShadowBias, 0, 0);
        MainLightShadowSettings volume = shadowData.mainLightShadowSettings!;
        return new Vector4(volume.depthBias.Value, volume.normalBias.Value, 0, 0);
    }

    private static int GetResolution(DrovanRenderPipelineAsset asset, Light? light, DrovanAdditionalLightData? data)
    {
        // A light without the component gets the default tier. The custom tier reads the light's
        // own resolution, and the others are looked up in the asset.
        int tier = data.Alive()?.m_AdditionalLightsShadowResolutionTier ?? DrovanAdditionalLightData.AdditionalLightsShadowDefaultResolutionTier;
        return tier == DrovanAdditionalLightData.AdditionalLightsShadowResolutionTierCustom
            ? light!.ShadowResolution
            : asset.GetAdditionalLightsShadowResolution(tier);
    }
}
