namespace Engine.Rendering;

/// <summary>A place in a texture that is drawn to. The default names none.</summary>
/// <param name="Encodes">Plain bytes are drawn to as if they were sRGB: colours are blended linear and stored encoded.</param>
internal readonly record struct TargetSlot(RenderTexture? Texture, int MipLevel = 0, int Layer = 0, bool Encodes = false);

/// <summary>The fixed state of a draw.</summary>
internal struct DrawState
{
    internal const int MaximumTargets = 8;

    internal RenderStateBlock Blocks;

    /// <summary>One for each colour target, in place of the one in the blocks; or null.</summary>
    internal BlendState[]? TargetBlends;
    internal bool InvertCulling;
    internal bool Wireframe;

    /// <summary>The near and the far plane cut nothing off, whatever the blocks say.</summary>
    internal bool ClampsDepth;

    /// <summary>Added to what the shader asks for.</summary>
    internal float DepthBias;
    internal float DepthSlopeBias;
}

/// <summary>Everything that one draw on the device needs.</summary>
internal struct DrawCall
{
    internal ShaderVariant Variant;
    internal Material Material;

    /// <summary>Values in front of the material's, or null.</summary>
    internal PropertySheet? Values;

    /// <summary>Null when the shader makes the vertices.</summary>
    internal Mesh? Mesh;

    /// <summary>Vertex numbers for a draw without a mesh, or null.</summary>
    internal GraphicsBuffer? Indices;
    internal MeshTopology Topology;
    internal int First;
    internal int Count;
    internal int BaseVertex;

    /// <summary>Where the <see cref="InstanceData"/> lie in the memory that was reserved last.</summary>
    internal int InstanceOffset;

    /// <summary>0 when all instances share one record, and the shader tells them apart by their numbers.</summary>
    internal int InstanceStride;
    internal int InstanceCount;

    /// <summary>The instances have the motions that were reserved last.</summary>
    internal bool HasMotions;

    /// <summary>Counts come from here when it is set.</summary>
    internal GraphicsBuffer? Arguments;
    internal int ArgumentOffset;
}

/// <summary>What a device has done since the counters were last reset.</summary>
internal struct DeviceStatistics
{
    internal int Draws;
    internal int Instances;
    internal int Dispatches;
    internal int TargetChanges;

    /// <summary>Variants of passes and kernels.</summary>
    internal int Compiles;

    /// <summary>How often work had to wait, before or after a shader that may write.</summary>
    internal int Barriers;
}
