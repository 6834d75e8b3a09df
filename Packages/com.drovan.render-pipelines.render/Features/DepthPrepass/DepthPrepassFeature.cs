using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The depth of all opaque objects is drawn before their colours.</summary>
public sealed class DepthPrepassFeature : FrameGraphRenderFeature<DepthPrepassFeatureData>
{
    public DepthPrepassFeature() =>
        AddPassCreator<DepthPrepassCreator>(afterPassCreationHandler: static (pass, _) =>
            (pass as DepthPrepass)?.SetupDepthPrepass(StencilState.Default, 0));
}

[Serializable]
public sealed class DepthPrepassFeatureData : DrawObjectData;

public sealed class DepthPrepassCreator : PlainPassCreator<DepthPrepass>;
