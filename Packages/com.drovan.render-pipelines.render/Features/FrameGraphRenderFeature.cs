using Engine;

namespace Drovan.Rendering;

/// <summary>Asked before a pass is made; false leaves it out.</summary>
public delegate bool BeforePassCreationHandler(RendererPassCreator passCreator, FrameGraphRenderer renderer);

/// <summary>Sets up a pass that was just made.</summary>
public delegate void AfterPassCreationHandler(RendererBasePass pass, FrameGraphRenderer renderer);

/// <summary>
/// Adds passes to a renderer. It names the classes of its pass creators; the creators themselves, and with them the order
/// of all passes, stand in the renderer settings.
/// </summary>
public abstract class FrameGraphRenderFeature : SettingsAsset, IDisposable
{
    public bool m_IsActive = true;
    public FrameGraphRenderFeatureResource? m_FeatureResourceAsset;

    /// <summary>The feature of the renderer settings under which this one's creators are listed.</summary>
    public FrameGraphRenderFeature? m_FeatureTemplate;

    /// <summary>Off: the template's data counts.</summary>
    public bool overrideFeatureData = true;

    private readonly List<Type> m_Dependencies = [];
    private readonly List<Type> m_Incompatible = [];

    // One entry for each creator class, in all four lists.
    private readonly List<Type> m_PassCreatorTypes = [];
    private readonly List<BeforePassCreationHandler> m_BeforePassCreationHandlers = [];
    private readonly List<AfterPassCreationHandler> m_AfterPassCreationHandlers = [];
    private readonly List<RendererPassCreator?> m_PassCreators = [];

    /// <summary>Without own data and without a template there is none.</summary>
    public abstract FrameGraphRenderFeatureData? featureData { get; }

    public virtual bool isActive
    {
        get => m_IsActive;
        set => m_IsActive = value;
    }

    /// <summary>The feature also works when the camera draws straight into the back buffer.</summary>
    public virtual bool supportOnlyBackBuffer => false;

    public FrameGraphRenderFeatureResource? featureResourceAsset => m_FeatureResourceAsset;

    public FrameGraphRenderFeature? featureTemplate
    {
        get => m_FeatureTemplate;
        set => m_FeatureTemplate = value;
    }

    public IReadOnlyList<Type> dependencies => m_Dependencies;

    public IReadOnlyList<Type> incompatible => m_Incompatible;

    public IReadOnlyList<Type> passCreatorTypes => m_PassCreatorTypes;

    public IReadOnlyList<BeforePassCreationHandler> beforePassCreationHandlers => m_BeforePassCreationHandlers;

    public IReadOnlyList<AfterPassCreationHandler> afterPassCreationHandlers => m_AfterPassCreationHandlers;

    public IReadOnlyList<RendererPassCreator?> passCreators => m_PassCreators;

    public void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    /// <summary>Finds the creators in the settings; one that is not listed there leaves an empty slot.</summary>
    public void UpdateRenderPassCreators(FrameGraphRendererSettings? rendererSettings)
    {
        m_PassCreators.Clear();
        foreach (Type type in m_PassCreatorTypes)
            m_PassCreators.Add(rendererSettings != null ? rendererSettings.GetRenderPassCreator(m_FeatureTemplate, type) : null);
    }

    /// <summary>Makes the feature's passes and hands them to the renderer. Empty slots are skipped.</summary>
    public virtual void CreateRenderPasses(FrameGraphRenderer frameGraphRenderer)
    {
        for (int i = 0; i < m_PassCreators.Count; i++)
        {
            RendererPassCreator? creator = m_PassCreators[i];
            if (creator == null || !m_BeforePassCreationHandlers[i](creator, frameGraphRenderer))
                continue;
            if (creator.CreateRendererBasePass(frameGraphRenderer.rendererData) is not { } pass)
                continue;
            pass.renderFeatureData = featureData;
            pass.featureResourceAsset = m_FeatureResourceAsset;
            m_AfterPassCreationHandlers[i](pass, frameGraphRenderer);
            frameGraphRenderer.AddRendererBasePass(pass, creator.rendererPassPriority);
        }
    }

    /// <summary>Stands for everything that needs a new renderer when it changes.</summary>
    public virtual int GetInstanceHashCode()
    {
        unchecked
        {
            int hash = InstanceId;
            hash = hash * RendererHash.Factor + (isActive ? 1 : 0);
            hash = hash * RendererHash.Factor + (m_FeatureResourceAsset != null ? m_FeatureResourceAsset.InstanceId : 0);
            hash = hash * RendererHash.Factor + (m_FeatureTemplate != null ? m_FeatureTemplate.InstanceId : 0);
            hash = hash * RendererHash.Factor + (overrideFeatureData ? 1 : 0);
            return hash * RendererHash.Factor + (featureData?.GetFeatureDataHashCode() ?? 0);
        }
    }

    protected virtual void Dispose(bool disposing)
    {
    }

    // The following are for constructors: the lists never change afterwards.

    protected void AddDependency<T>() where T : FrameGraphRenderFeature => m_Dependencies.Add(typeof(T));

    protected void AddIncompatible<T>() where T : FrameGraphRenderFeature => m_Incompatible.Add(typeof(T));

    protected void AddPassCreator<T>(
        BeforePassCreationHandler? beforePassCreationHandler = null,
        AfterPassCreationHandler? afterPassCreationHandler = null)
        where T : RendererPassCreator
    {
        m_PassCreatorTypes.Add(typeof(T));
        m_BeforePassCreationHandlers.Add(beforePassCreationHandler ?? BeforePassCreation);
        m_AfterPassCreationHandlers.Add(afterPassCreationHandler ?? AfterPassCreation);
    }

    private static bool BeforePassCreation(RendererPassCreator passCreator, FrameGraphRenderer renderer) => true;

    private static void AfterPassCreation(RendererBasePass pass, FrameGraphRenderer renderer)
    {
    }
}

public abstract class FrameGraphRenderFeatureTemplate<TData> : FrameGraphRenderFeature where TData : FrameGraphRenderFeatureData, new()
{
    public TData m_FeatureData = new();

    public override FrameGraphRenderFeatureData? featureData
    {
        get
        {
            if (overrideFeatureData)
                return m_FeatureData;
            return m_FeatureTemplate != null ? m_FeatureTemplate.featureData : null;
        }
    }
}

/// <summary>The base of every feature.</summary>
public abstract class FrameGraphRenderFeature<TData> : FrameGraphRenderFeatureTemplate<TData> where TData : FrameGraphRenderFeatureData, new();

/// <summary>Marks features of which a renderer can have several.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class MultipleInstancesAttribute(bool allowMultiple) : Attribute
{
    public bool AllowMultiple { get; } = allowMultiple;
}

public static class FrameGraphRenderFeatureExtensions
{
    public static bool AllowsMultipleInstances(this Type feature) =>
        Attribute.GetCustomAttribute(feature, typeof(MultipleInstancesAttribute)) is MultipleInstancesAttribute { AllowMultiple: true };
}
