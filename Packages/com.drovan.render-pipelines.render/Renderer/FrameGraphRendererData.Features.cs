/*
 * Finds features by name or class and switches them on and off together with their relations.
 * UpdateHashCode fills the two look-up tables, and the relation map is built from the declared
 * types and the name table when a switch first needs it. A public switch clears the visited sets,
 * walks the map recursively through Enable and Disable, and then invalidates the hash, so that the
 * next read of hashCode refreshes the tables too. A name or class that is not registered gives
 * false or a warning.
 */
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Drovan.Rendering;

/// <summary>How the features of one renderer stand to one of them.</summary>
public sealed class RuntimeFeatureMap
{
    public readonly List<FrameGraphRenderFeature> dependencies = [];
    /// <summary>
    /// The mirror of dependencies: if A needs B, B is in A's dependencies and A in B's dependentBy.
    /// Disable follows this list, Enable the other.
    /// </summary>
    public readonly List<FrameGraphRenderFeature> dependentBy = [];
    public readonly List<FrameGraphRenderFeature> incompatible = [];
}

/// <summary>The registry of the renderer's features.</summary>
public sealed partial class FrameGraphRendererData
{
    /// <summary>
    /// UpdateHashCode assigns entries in list order, so of two features with the same name the
    /// later one is found. The class table works alike.
    /// </summary>
    private readonly Dictionary<string, FrameGraphRenderFeature> m_RenderFeatureNameToFeature = [];
    private readonly Dictionary<Type, FrameGraphRenderFeature> m_RenderFeatureTypeToFeature = [];
    /// <summary>
    /// Kept until UpdateRuntimeFeatureMap runs, which a switch triggers only for a feature without
    /// an entry. After a change of declared relations, call that method.
    /// </summary>
    private readonly Dictionary<FrameGraphRenderFeature, RuntimeFeatureMap> m_RenderFeatureMap = [];

    // What a switch has reached already: declared relations may run in a circle.
    private readonly HashSet<FrameGraphRenderFeature> _enabled = [];
    /// <summary>
    /// Separate from _enabled, since one switch may reach the same feature both ways.
    /// </summary>
    private readonly HashSet<FrameGraphRenderFeature> _disabled = [];

    public bool GetRenderFeature(string featureName, [NotNullWhen(true)] out FrameGraphRenderFeature? feature) =>
        m_RenderFeatureNameToFeature.TryGetValue(featureName, out feature);

    /// <summary>
    /// Looks for exactly the class T: asking for a base class does not find a feature of a derived
    /// one.
    /// </summary>
    public bool GetRenderFeature<T>([NotNullWhen(true)] out T? feature) where T : FrameGraphRenderFeature
    {
        feature = m_RenderFeatureTypeToFeature.GetValueOrDefault(typeof(T)) as T;
        return feature != null;
    }

    /// <summary>Fills the set with the classes of all active features.</summary>
    public void GetFeatureStatus(HashSet<Type> renderFeatureSet)
    {
        renderFeatureSet.Clear();
        foreach (FrameGraphRenderFeature feature in m_RenderFeatures)
        {
            if (feature != null && feature.isActive)
                renderFeatureSet.Add(feature.GetType());
        }
    }

    public bool GetFeatureStatus(string featureName) => GetRenderFeature(featureName, out FrameGraphRenderFeature? feature) && feature.isActive;

    public bool GetFeatureStatus<T>() where T : FrameGraphRenderFeature => GetRenderFeature(out T? feature) && feature.isActive;

    /// <summary>The data of an active feature, when it is of the wanted class.</summary>
    public bool GetRenderFeatureData<TFeature, TData>([NotNullWhen(true)] out TData? data)
        where TFeature : FrameGraphRenderFeature
        where TData : FrameGraphRenderFeatureData
    {
        // The result is null, and the method returns false, in three cases: the feature is
        // unknown, it is off, or its data is of another class.
        data = GetRenderFeature(out TFeature? feature) && feature.isActive ? feature.featureData as TData : null;
        return data is not null;
    }

    public bool GetRenderFeatureData<TData>(string featureName, [NotNullWhen(true)] out TData? data) where TData : FrameGraphRenderFeatureData
    {
        data = GetRenderFeature(featureName, out FrameGraphRenderFeature? feature) && feature.isActive ? feature.featureData as TData : null;
        return data is not null;
    }

    /// <summary>Switches a feature on, with all that it needs, and off what it excludes.</summary>
    public void EnableRenderFeature(FrameGraphRenderFeature feature)
    {
        // Both sets are emptied because Enable also calls Disable for what the feature excludes.
        // Left-over entries would make the walk skip features.
        _enabled.Clear();
        _disabled.Clear();
        Enable(feature);
        m_IsInvalidated = true;
    }

    /// <summary>Switches a feature off, with all that needs it.</summary>
    public void DisableRenderFeature(FrameGraphRenderFeature feature)
    {
        // Disable does not lead back to Enable, so the other set plays no part here.
        _disabled.Clear();
        Disable(feature);
        m_IsInvalidated = true;
    }

    public void EnableRenderFeature(string featureName)
    {
        if (GetRenderFeature(featureName, out FrameGraphRenderFeature? feature))
            EnableRenderFeature(feature);
        else
            WarnMissing(featureName);
    }

    public void DisableRenderFeature(string featureName)
    {
        if (GetRenderFeature(featureName, out FrameGraphRenderFeature? feature))
            DisableRenderFeature(feature);
        else
            WarnMissing(featureName);
    }

    public void EnableRenderFeature<T>() where T : FrameGraphRenderFeature
    {
        if (GetRenderFeature(out T? feature))
            EnableRenderFeature(feature);
        else
            WarnMissing(typeof(T).Name);
    }

    public void DisableRenderFeature<T>() where T : FrameGraphRenderFeature
    {
        if (GetRenderFeature(out T? feature))
            DisableRenderFeature(feature);
        else
            WarnMissing(typeof(T).Name);
    }

    /// <summary>
    /// Finds for each declared relation the feature that is meant: the one whose object bears the name of the class.
    /// </summary>
    public void UpdateRuntimeFeatureMap()
    {
        // Relations are resolved through the name table, so read hashCode first; with an empty
        // table the entries would be made without relations.
        m_RenderFeatureMap.Clear();
        foreach (FrameGraphRenderFeature feature in m_RenderFeatures)
        {
            if (feature == null)
                continue;
            // Made even for a feature that declares nothing, so that RelationsOf does not rebuild
            // the map each time such a feature is switched.
            RuntimeFeatureMap map = EntryOf(feature);
            foreach (Type type in feature.dependencies)
            {
                // A relation to a feature that this renderer lacks is ignored.
                if (!GetRenderFeature(type.Name, out FrameGraphRenderFeature? needed))
                    continue;
                map.dependencies.Add(needed);
                EntryOf(needed).dependentBy.Add(feature);
            }
            foreach (Type type in feature.incompatible)
            {
                if (!GetRenderFeature(type.Name, out FrameGraphRenderFeature? excluded))
                    continue;
                // Exclusion works both ways whichever side declares it. If A and B each name the
                // other, both rounds would add the same pair, hence AddOnce.
                AddOnce(map.incompatible, excluded);
                AddOnce(EntryOf(excluded).incompatible, feature);
            }
        }
    }

    /// <summary>For authoring: each feature takes the settings' template of its class and name, or is switched off.</summary>
    public void SyncRenderFeaturesWithSettings()
    {
        foreach (FrameGraphRenderFeature feature in m_RenderFeatures)
        {
            // Without settings each feature goes off, so there is no need to follow dependents.
            if (m_RendererSettings == null)
            {
                feature.isActive = false;
                feature.featureTemplate = null;
            }
            else if (feature.featureTemplate == null || !m_RendererSettings.m_RenderFeatures.Contains(feature.featureTemplate))
            {
                // Reached when the template is missing or no longer in the settings. If none is
                // found, the feature goes off along with its dependents; if one is found, isActive
                // stays as it was.
                m_RendererSettings.GetRenderFeature(feature.GetType(), feature.Name, out FrameGraphRenderFeature? template);
                if (template == null)
                    DisableRenderFeature(feature);
                feature.featureTemplate = template;
            }
        }
        // Needed even if no switch ran: the branch without settings and a new template do not
        // invalidate the hash themselves.
        m_IsInvalidated = true;
    }

    private void Enable(FrameGraphRenderFeature feature)
    {
        // Ends circles: if A needs B and B needs A, the walk goes A, B, and returns at the second
        // A.
        if (!_enabled.Add(feature))
            return;
        RuntimeFeatureMap map = RelationsOf(feature);
        feature.isActive = true;
        foreach (FrameGraphRenderFeature needed in map.dependencies)
            Enable(needed);
        // Disable spreads further: if this feature excludes Y, and Z needs Y, then Y and Z both go
        // off.
        foreach (FrameGraphRenderFeature excluded in map.incompatible)
            Disable(excluded);
    }

    private void Disable(FrameGraphRenderFeature feature)
    {
        if (!_disabled.Add(feature))
            return;
        RuntimeFeatureMap map = RelationsOf(feature);
        feature.isActive = false;
        foreach (FrameGraphRenderFeature dependent in map.dependentBy)
            Disable(dependent);
    }

    private RuntimeFeatureMap RelationsOf(FrameGraphRenderFeature feature)
    {
        // One rebuild is enough for a whole walk, as it also gives an entry to each feature named
        // in a relation. A feature outside the list ends up with an empty entry and is switched
        // alone.
        if (!m_RenderFeatureMap.ContainsKey(feature))
            UpdateRuntimeFeatureMap();
        return EntryOf(feature);
    }

    private RuntimeFeatureMap EntryOf(FrameGraphRenderFeature feature)
    {
        if (!m_RenderFeatureMap.TryGetValue(feature, out RuntimeFeatureMap? map))
            m_RenderFeatureMap.Add(feature, map = new RuntimeFeatureMap());
        return map;
    }

    private static void AddOnce(List<FrameGraphRenderFeature> list, FrameGraphRenderFeature feature)
    {
        if (!list.Contains(feature))
            list.Add(feature);
    }

    private static void WarnMissing(string name) => Log.Warning("Can't find render feature: " + name);
}
