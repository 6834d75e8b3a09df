using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Describes a renderer: its switches, its features, and the settings that order their passes. It also switches features
/// on and off, with all that depends on them, and tells by its hash when cameras need a new renderer.
/// </summary>
/// <remarks>Look-ups by name and class see the features as they were when <see cref="hashCode"/> was last read.</remarks>
public sealed partial class FrameGraphRendererData : SettingsAsset
{
    public string m_RendererName = "Frame Graph Renderer";
    public List<FrameGraphRenderFeature> m_RenderFeatures = [];
    public FrameGraphRendererSettings? m_RendererSettings;

    private readonly List<ShaderTagId> m_ForwardShaderTagIds = [];
    private readonly List<ShaderTagId> m_ForwardOnlyShaderTagIds = [];
    private readonly FrameGraphRendererPassInfoComparer m_FrameGraphRendererPassInfoComparer = new();
    private bool m_IsInvalidated = true;
    private int m_HashCode;
    private int m_RendererSettingsHashCode;
    private bool m_OnlyBackBuffer;

    public IReadOnlyList<FrameGraphRenderFeature> renderFeatures => m_RenderFeatures;

    public FrameGraphRendererSettings? rendererSettings => m_RendererSettings;

    /// <summary>Every active feature works when the camera draws straight into the back buffer.</summary>
    public bool onlyBackBuffer => m_OnlyBackBuffer;

    /// <summary>Another value means that renderers made from this asset are out of date.</summary>
    public int hashCode
    {
        get
        {
            if (m_IsInvalidated || m_RendererSettings is { isInvalidated: true })
                UpdateHashCode();
            return m_HashCode;
        }
    }

    /// <summary>The tags of passes that draw an object lit, in order.</summary>
    public ShaderTagId[] forwardShaderTagIds
    {
        get
        {
            if (m_ForwardShaderTagIds.Count == 0)
                m_ForwardShaderTagIds.AddRange(PipelineShaderTags.AllForward);
            return [.. m_ForwardShaderTagIds];
        }
    }

    /// <summary>The tags of passes that deferred lighting cannot replace.</summary>
    public ShaderTagId[] forwardOnlyShaderTagIds
    {
        get
        {
            if (m_ForwardOnlyShaderTagIds.Count == 0)
            {
                m_ForwardOnlyShaderTagIds.AddRange(
                    [PipelineShaderTags.ForwardOnly, PipelineShaderTags.DefaultUnlit, PipelineShaderTags.LegacyForward]);
            }
            return [.. m_ForwardOnlyShaderTagIds];
        }
    }

    public void SetDirty() => m_IsInvalidated = true;

    /// <summary>A new renderer with the passes of all active features, in order.</summary>
    public FrameGraphRenderer CreateFrameGraphRenderer()
    {
        var renderer = new FrameGraphRenderer(this);
        foreach (FrameGraphRenderFeature feature in m_RenderFeatures)
        {
            if (feature != null && feature.isActive)
                feature.CreateRenderPasses(renderer);
        }
        renderer.SortRendererBasePasses(m_FrameGraphRendererPassInfoComparer);
        return renderer;
    }

    /// <summary>Lets every feature find its creators in the settings.</summary>
    public void UpdateRenderPassCreator()
    {
        foreach (FrameGraphRenderFeature feature in m_RenderFeatures)
        {
            if (feature != null)
                feature.UpdateRenderPassCreators(m_RendererSettings);
        }
    }

    private void UpdateHashCode()
    {
        int settingsHash = m_RendererSettings != null ? m_RendererSettings.hashCode : 0;
        if (settingsHash != m_RendererSettingsHashCode)
        {
            UpdateRenderPassCreator();
            m_RendererSettingsHashCode = settingsHash;
        }

        m_RenderFeatureNameToFeature.Clear();
        m_RenderFeatureTypeToFeature.Clear();
        m_OnlyBackBuffer = true;
        int hash = RendererHash.Seed;
        foreach (FrameGraphRenderFeature feature in m_RenderFeatures)
        {
            if (feature == null)
                continue;
            int featureHash = feature.GetInstanceHashCode();
            m_RenderFeatureNameToFeature[feature.Name] = feature;
            m_RenderFeatureTypeToFeature[feature.GetType()] = feature;
            if (feature.isActive)
                m_OnlyBackBuffer &= feature.supportOnlyBackBuffer;
            hash = RendererHash.Mix(hash, featureHash);
        }
        unchecked
        {
            hash += settingsHash;
            hash = hash * RendererHash.Factor + (int)antiAliasingMethod;
            hash = hash * RendererHash.Factor + (int)m_MSAA;
            hash = hash * RendererHash.Factor + (int)m_FXAA;
            hash = hash * RendererHash.Factor + (m_SupportsLightCookies ? 1 : 0);
            hash = hash * RendererHash.Factor + (int)m_AdditionalLightsCookieFormat;
            hash = hash * RendererHash.Factor + (int)m_AdditionalLightsCookieResolution;
            hash = hash * RendererHash.Factor + (isPostProcessingEnable ? 1 : 0);
            m_HashCode = hash * RendererHash.Factor + GetHashCode();
        }
        m_IsInvalidated = false;
    }
}
