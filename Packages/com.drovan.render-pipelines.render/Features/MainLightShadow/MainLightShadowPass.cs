namespace Drovan.Rendering;

public sealed class MainLightShadowPass : RendererBasePass;
