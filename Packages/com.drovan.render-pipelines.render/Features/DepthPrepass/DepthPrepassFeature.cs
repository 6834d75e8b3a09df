namespace Drovan.Rendering;

public sealed class DepthPrepassFeature : FrameGraphRenderFeature<DepthPrepassFeatureData>
{
    public DepthPrepassFeature() => AddPassCreator<DepthPrepassCreator>();
}

[Serializable]
public sealed class DepthPrepassFeatureData : DrawObjectData;

public sealed class DepthPrepassCreator : PlainPassCreator<DepthPrepass>;
