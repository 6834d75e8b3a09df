namespace Engine.Rendering;

public enum ShadowmaskMode
{
    Shadowmask = 0,
    DistanceShadowmask = 1,
}

/// <summary>How many bones move a vertex at most.</summary>
public enum SkinWeights
{
    OneBone = 1,
    TwoBones = 2,
    FourBones = 4,
}

/// <summary>Settings that the program lowers on weak devices.</summary>
public static class QualitySettings
{
    private static readonly string[] LevelNames = ["Very Low", "Low", "Medium", "High", "Very High"];
    private static readonly RenderPipelineAsset?[] Pipelines = new RenderPipelineAsset?[LevelNames.Length];

    /// <summary>The engine's own quality levels. Each has a pipeline asset; all else holds for all of them.</summary>
    public static IReadOnlyList<string> Names => LevelNames;

    /// <summary>An index into <see cref="Names"/>; one beyond the ends counts as the end.</summary>
    public static int Level { get; set => field = Math.Clamp(value, 0, LevelNames.Length - 1); }

    /// <summary>The pipeline of the current level; null leaves it to the graphics settings.</summary>
    public static RenderPipelineAsset? PipelineAsset
    {
        get => Pipelines[Level];
        set => Pipelines[Level] = value;
    }

    /// <summary>Samples of the window's own picture.</summary>
    public static int AntiAliasing { get; set; } = 1;

    /// <summary>Only stored, as is all that follows: textures are always in memory with all their levels.</summary>
    public static bool StreamingMipmapsActive { get; set; }

    public static bool StreamingMipmapsAddAllCameras { get; set; } = true;

    /// <summary>In megabytes.</summary>
    public static float StreamingMipmapsMemoryBudget { get; set; } = 512;

    public static int StreamingMipmapsMaxLevelReduction { get; set; } = 2;

    public static int StreamingMipmapsRenderersPerFrame { get; set; } = 512;

    public static int StreamingMipmapsMaxFileRequests { get; set; } = 1024;

    public static bool RealtimeReflectionProbes { get; set; }

    public static bool BillboardsFaceCameraPosition { get; set; }

    public static float ResolutionScalingFixedDpiFactor { get; set; } = 1;

    public static ShadowmaskMode ShadowmaskMode { get; set; }

    public static SkinWeights SkinWeights { get; set; } = SkinWeights.FourBones;

    public static int ParticleRaycastBudget { get; set; } = 256;

    /// <summary>In milliseconds.</summary>
    public static int AsyncUploadTimeSlice { get; set; } = 4;

    /// <summary>In megabytes.</summary>
    public static int AsyncUploadBufferSize { get; set; } = 16;

    public static bool AsyncUploadPersistentBuffer { get; set; } = true;
}
