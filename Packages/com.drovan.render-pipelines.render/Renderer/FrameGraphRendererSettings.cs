using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Drovan.Rendering;

/// <summary>One pass of a renderer: the creator that makes it, and the feature that it belongs to.</summary>
[Serializable]
public sealed class FrameGraphRenderPassInfo
{
    public FrameGraphRenderFeature? renderFeature;
    public RendererPassCreator? renderPass;
}

/// <summary>
/// The features that renderers can have, and one list of all their passes: its order is the order of drawing.
/// </summary>
public sealed class FrameGraphRendererSettings : SettingsAsset
{
    public List<FrameGraphRenderFeature> m_RenderFeatures = [];
    public List<FrameGraphRenderPassInfo> m_RenderPasses = [];

    private readonly Dictionary<FrameGraphRenderFeature, Dictionary<Type, int>> m_RenderPassQueue = [];
    private bool m_IsInvalidated = true;
    private int m_HashCode;

    public bool isInvalidated => m_IsInvalidated;

    public IReadOnlyList<FrameGraphRenderFeature> renderFeatures => m_RenderFeatures;

    public IReadOnlyList<FrameGraphRenderPassInfo> renderPasses => m_RenderPasses;

    public int hashCode
    {
        get
        {
            if (m_IsInvalidated)
                UpdateHashCode();
            return m_HashCode;
        }
    }

    /// <summary>The lists were changed.</summary>
    public void SetDirty() => m_IsInvalidated = true;

    /// <summary>The template of a class and name.</summary>
    public bool GetRenderFeature(Type feature, string featureName, [NotNullWhen(true)] out FrameGraphRenderFeature? featureTemplate)
    {
        featureTemplate = m_RenderFeatures.Find(template => template != null && template.GetType() == feature && template.Name == featureName);
        return featureTemplate != null;
    }

    /// <summary>The creator that is listed for a template, or none.</summary>
    public RendererPassCreator? GetRenderPassCreator(FrameGraphRenderFeature? feature, Type passCreator)
    {
        if (feature == null || !m_RenderPassQueue.TryGetValue(feature, out Dictionary<Type, int>? creators))
            return null;
        return creators.TryGetValue(passCreator, out int index) ? m_RenderPasses[index].renderPass : null;
    }

    /// <summary>Also gives each creator its place in the list as its priority.</summary>
    private void UpdateHashCode()
    {
        m_RenderPassQueue.Clear();
        int hash = RendererHash.Seed;
        for (int i = 0; i < m_RenderPasses.Count; i++)
        {
            FrameGraphRenderPassInfo info = m_RenderPasses[i];
            if (info.renderFeature == null || info.renderPass == null)
                continue; // an entry whose feature or creator is missing makes no pass
            info.renderPass.rendererPassPriority = i;
            if (!m_RenderPassQueue.TryGetValue(info.renderFeature, out Dictionary<Type, int>? creators))
                m_RenderPassQueue.Add(info.renderFeature, creators = []);
            creators[info.renderPass.GetType()] = i;
            hash = RendererHash.Mix(RendererHash.Mix(hash, info.renderFeature.GetInstanceHashCode()), info.renderPass.GetHashCode());
        }
        m_HashCode = unchecked(hash + GetHashCode());
        m_IsInvalidated = false;
    }
}

/// <summary>The arithmetic of the hashes by which cameras notice that their renderer is out of date.</summary>
internal static class RendererHash
{
    internal const int Seed = 692443;
    internal const int Factor = 937;

    internal static int Mix(int hash, int value) => unchecked((hash + value) * Factor);
}
