/*
 * Holds the choices RenderObjectPass draws by: which objects, which shader passes, which states
 * and which replacement look. The pass turns the pass names into tags once, in
 * SetupRenderObjectPass, but reads filters, states and overrides again each time it is added and
 * set up. The hash covers just the names.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

public enum OverrideMaterialMode
{
    None = 0,
    Material = 1,
    Shader = 2,
}

/// <summary>A draw of chosen objects, with another material or other states if wanted.</summary>
[Serializable]
public sealed class RenderObjectFeatureData : FrameGraphRenderFeatureData
{
    public string passName = "Render Object Pass";
    public ClearFlags clearFlags;
    public FilterSettings filterSettings = new();
    public Material? overrideMaterial;
    public int overrideMaterialPassIndex;
    public Shader? overrideShader;
    public int overrideShaderPassIndex;
    /// <summary>
    /// Decides which pair the pass reads: Material uses overrideMaterial with its index, Shader
    /// uses overrideShader with its index, None uses neither.
    /// </summary>
    public OverrideMaterialMode overrideMode;
    public bool overrideDepthState;
    public CompareFunction depthCompareFunction = CompareFunction.LessEqual;
    public bool enableWrite = true;
    public StencilStateData stencilSettings = new();

    /// <summary>Only stored.</summary>
    public CustomCameraSettings cameraSettings = new();

    public override int GetFeatureDataHashCode()
    {
        // Order counts: names A and B give hash(A) * Factor + hash(B), wrapping on overflow. Null
        // or no names give 0. .NET seeds string hashes per process, so the value must not be
        // saved.
        int hash = 0;
        foreach (string name in filterSettings.PassNames ?? [])
            hash = unchecked(hash * RendererHash.Factor + string.GetHashCode(name, StringComparison.Ordinal));
        return hash;
    }
}

[Serializable]
public sealed class FilterSettings
{
    public DrawObjectQueue renderQueueType;
    /// <summary>
    /// -1 has every bit set, so no layer is left out.
    /// </summary>
    public int LayerMask = -1;

    /// <summary>Tags of the shader passes that are drawn.</summary>
    public string[]? PassNames;
}

[Serializable]
public sealed class StencilStateData
{
    public bool overrideStencilState;
    public int stencilReference;
    public CompareFunction stencilCompareFunction = CompareFunction.Always;
    public StencilOperation passOperation;
    public StencilOperation failOperation;
    public StencilOperation zFailOperation;
}

[Serializable]
public sealed class CustomCameraSettings
{
    public bool overrideCamera;
    public bool restoreCamera = true;
    public Vector4 offset;
    public float cameraFieldOfView = 60;
}
