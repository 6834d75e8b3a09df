namespace Drovan.Rendering;

/// <summary>The settings of a render feature.</summary>
[Serializable]
public class FrameGraphRenderFeatureData
{
    /// <summary>Stands for the settings that need a new renderer when they change.</summary>
    public virtual int GetFeatureDataHashCode() => 0;
}
