namespace Drovan.Rendering;

public sealed class UpscalePass : RendererBasePass;
