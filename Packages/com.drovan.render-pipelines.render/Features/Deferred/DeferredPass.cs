namespace Drovan.Rendering;

public sealed class DeferredPass : RendererBasePass;
