namespace Drovan.Rendering;

public static class GraphBuilderExtensions
{
    /// <summary>Imports a history texture, which must exist, together with the scale at which it was drawn.</summary>
    public static TextureResource ImportTexture(this GraphBuilder builder, HistRTHandle rtHandle)
    {
        TextureResource resource = builder.ImportTexture(rtHandle.rt!);
        resource.DynamicResScale = rtHandle.scale;
        return resource;
    }
}
