using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine.Rendering;

/// <summary>What drawing keeps of a renderer, brought up to date before each culling.</summary>
internal struct SceneRecord
{
    /// <summary>Null in a free place, and for a mesh that is drawn for one frame without an object.</summary>
    internal Renderer? Renderer;

    /// <summary>The only camera that sees it, or null for all.</summary>
    internal Camera? OnlyCamera;
    internal Transform Transform;
    internal Mesh? Mesh;
    internal DrawBatch? FirstBatch;

    /// <summary>The batches of the further materials, or null.</summary>
    internal DrawBatch[]? MoreBatches;
    internal uint MeshVersion;
    internal uint PoseVersion;
    internal bool IsChanged;
    internal bool HasOwnBounds;

    /// <summary>Bones move the vertices: the bounds may change without the object's own transform.</summary>
    internal bool MovesVertices;
    internal ShadowCastingMode ShadowCasting;

    /// <summary>The batches are for objects that are mirrored.</summary>
    internal bool IsMirrored;

    /// <summary>Instanced values that the object sets by itself, one bit each; the others come from the material.</summary>
    internal byte OwnValueMask;

    /// <summary>The level group of the object, and the levels at which it is drawn, one bit each.</summary>
    internal LODGroup? LevelGroup;
    internal uint LevelMask;
    internal Bounds LocalBounds;
    internal InstanceData Instance;
    internal InstanceValues OwnValues;
}

[InlineArray(InstanceData.MaximumProperties)]
internal struct InstanceValues
{
    private Vector4 _first;
}

/// <summary>What culling looks at, apart from the rest so that it fits the cache.</summary>
internal struct CullingRecord
{
    internal Vector3 Center;

    /// <summary>The object's layer as a bit; 0 while it must not be drawn.</summary>
    internal int LayerBit;
    internal Vector3 Extents;
    internal uint RenderingLayers;
}
