using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The frame graph for devices with native render passes. It merges no passes yet: each binds its own targets.</summary>
public sealed class NativeFrameGraph : FrameGraph;

/// <summary>Finds passes that can share a native render pass. It finds none yet.</summary>
public sealed class NativeRenderPassCompiler
{
    public void Clear()
    {
    }
}

/// <summary>Opens and closes native render passes. None are opened yet.</summary>
public sealed class NativeRenderPassDispatcher
{
    public void Init(RenderContext context)
    {
    }

    public void Clear()
    {
    }
}
