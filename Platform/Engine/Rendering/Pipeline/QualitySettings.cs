namespace Engine.Rendering;

/// <summary>Settings that the program lowers on weak devices.</summary>
public static class QualitySettings
{
    /// <summary>Index of the engine's own quality level. Only stored.</summary>
    public static int Level { get; set; }

    /// <summary>The pipeline of the current level; null leaves it to the graphics settings.</summary>
    public static RenderPipelineAsset? PipelineAsset { get; set; }

    /// <summary>Samples of the window's own picture.</summary>
    public static int AntiAliasing { get; set; } = 1;
}
