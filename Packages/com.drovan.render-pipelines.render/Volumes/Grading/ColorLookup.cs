using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>A table from colours to colours, both in sRGB: a strip of squares, one for each step of blue.</summary>
[VolumeMenu("Color Lookup")]
public sealed class ColorLookup : VolumeComponent
{
    public readonly TextureParameter texture = new(null);
    public readonly FloatParameter contribution = new(1, min: 0, max: 1);

    public bool IsActive() => contribution.Value > 0 && ValidateLut();

    public bool IsTileCompatible() => true;

    /// <summary>The table has the size that the pipeline asks for, and its texels are read as they are.</summary>
    private bool ValidateLut()
    {
        DrovanRenderPipelineAsset? asset = DrovanRenderPipeline.asset;
        Texture? table = texture.Value;
        if (asset == null || table == null)
            return false;
        int size = (int)asset.colorGradingLutSize;
        GraphicsFormat format = table.GraphicsFormat;
        return table is Texture2D or RenderTexture { Dimension: TextureDimension.Texture2D }
            && table.Height == size && table.Width == size * size && !format.IsSrgb();
    }
}
