namespace Engine.Rendering;

/// <summary>What holds for all drawing of the project.</summary>
public static class GraphicsSettings
{
    public static ColorSpace ColorSpace { get; set; } = ColorSpace.Linear;

    /// <summary>Makes the pipeline that draws every frame, unless the quality settings have another.</summary>
    public static RenderPipelineAsset? PipelineAsset { get; set; }

    /// <summary>The asset in use: that of the quality settings, else the general one.</summary>
    public static RenderPipelineAsset? CurrentPipelineAsset
    {
        get
        {
            if (QualitySettings.PipelineAsset != null)
                return QualitySettings.PipelineAsset;
            return PipelineAsset != null ? PipelineAsset : null;
        }
    }

    /// <summary>Lights have their intensity in the linear space.</summary>
    public static bool LightsUseLinearIntensity { get; set; }

    public static bool LightsUseColorTemperature { get; set; }

    /// <summary>Only stored: values are always kept between draws that share them.</summary>
    public static bool UseShaderBatching { get; set; } = true;

    public static uint DefaultRenderingLayerMask { get; set; } = 1;

    /// <summary>Shaders that name a pipeline are for that one alone.</summary>
    public static string PipelineTag { get; set; } = "";
}
