using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>The colours of the texel-density view.</summary>
public sealed class TexelDensitySettings : SettingsAsset
{
    /// <summary>For surfaces without a texture, and for densities in no band.</summary>
    public Color DefaultColor = new(0, 0, 0, 1);
    public List<TexelDensityData> DensityList = [];
}

/// <summary>A band of densities, in texels for a unit of the world, with its colour.</summary>
[Serializable]
public sealed class TexelDensityData
{
    public float MinDensity;
    public float MaxDensity;
    public Color ModelColor;

    public Vector4 GetColor() => ModelColor.ToVector4();

    public Vector4 GetDensityRange() => new(MinDensity, MaxDensity, 0, 0);
}
