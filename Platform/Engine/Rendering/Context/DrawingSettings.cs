using System.Runtime.CompilerServices;

namespace Engine.Rendering;

/// <summary>What decides the order of drawing, the first flags before the later ones.</summary>
[Flags]
public enum SortingCriteria
{
    None = 0,
    SortingLayer = 1,
    RenderQueue = 2,
    BackToFront = 4,

    /// <summary>In steps of distance, so that like objects can stay together.</summary>
    QuantizedFrontToBack = 8,
    OptimizeStateChanges = 16,
    CanvasOrder = 32,
    RendererPriority = 64,
    CommonOpaque = SortingLayer | RenderQueue | QuantizedFrontToBack | OptimizeStateChanges | CanvasOrder,
    CommonTransparent = SortingLayer | RenderQueue | BackToFront | OptimizeStateChanges,
}

/// <summary>
/// The values that differ by object and that shaders want. Motion vectors and light indices act; the others are only
/// stored, since nothing is baked: every object has the scene's ambient light and reflection.
/// </summary>
[Flags]
public enum PerObjectData
{
    None = 0,
    LightProbe = 1,
    ReflectionProbes = 2,
    LightProbeProxyVolume = 4,
    Lightmaps = 8,
    LightData = 16,

    /// <summary>Gives shaders the last frame's matrix, and leaves out all objects whose motion is the camera's alone.</summary>
    MotionVectors = 32,
    LightIndices = 64,
    ReflectionProbeData = 128,
    OcclusionProbe = 256,
    ShadowMask = 512,
}

/// <summary>From where, and by what, objects are sorted.</summary>
public record struct SortingSettings(Camera Camera, SortingCriteria Criteria = SortingCriteria.None);

/// <summary>How the objects of a culling result are drawn: by which passes of their shaders and in which order.</summary>
public struct DrawingSettings
{
    public const int MaximumPasses = 16;

    private PassNames _passNames;

    public DrawingSettings(ShaderTagId passName, SortingSettings sorting)
    {
        Sorting = sorting;
        EnableInstancing = true;
        SetShaderPassName(0, passName);
    }

    public SortingSettings Sorting { get; set; }

    public PerObjectData PerObjectData { get; set; }

    /// <summary>The visible light that is not among an object's further lights; -1 for none.</summary>
    public int MainLightIndex { get; set; } = -1;

    /// <summary>Only stored: objects are joined by instancing.</summary>
    public bool EnableDynamicBatching { get; set; }

    public bool EnableInstancing { get; set; }

    /// <summary>Takes the place of every object's material, with the pass of <see cref="OverrideMaterialPass"/>.</summary>
    public Material? OverrideMaterial { get; set; }

    public int OverrideMaterialPass { get; set; }

    /// <summary>Takes the place of every material's shader; the materials' values stay.</summary>
    public Shader? OverrideShader { get; set; }

    public int OverrideShaderPass { get; set; }

    public int PassNameCount { get; private set; }

    [InlineArray(MaximumPasses)]
    private struct PassNames
    {
        private ShaderTagId _first;
    }

    public readonly ShaderTagId GetShaderPassName(int index) => _passNames[index];

    /// <summary>All passes with one of the tags are drawn, in order of the tags.</summary>
    public void SetShaderPassName(int index, ShaderTagId passName)
    {
        _passNames[index] = passName;
        PassNameCount = Math.Max(PassNameCount, index + 1);
    }
}

/// <summary>Which objects of a culling result are drawn.</summary>
public record struct FilteringSettings(RenderQueueRange Queues, int LayerMask = -1, uint RenderingLayerMask = uint.MaxValue);
