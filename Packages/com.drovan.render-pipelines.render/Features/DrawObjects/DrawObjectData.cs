namespace Drovan.Rendering;

/// <summary>The data of features that draw objects.</summary>
[Serializable]
public class DrawObjectData : FrameGraphRenderFeatureData
{
    public int layerMask = -1;
}
