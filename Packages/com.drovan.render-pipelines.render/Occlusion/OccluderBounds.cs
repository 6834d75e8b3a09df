using System.Numerics;

namespace Drovan.Rendering;

/// <summary>A box in the world that stands for a part of a renderer.</summary>
public record struct OccluderBounds(Vector3 center, Vector3 halfextends, int Parent_RendererID)
{
    public Vector3 center = center;
    public Vector3 halfextends = halfextends;

    /// <summary>The renderer's index in the list that goes with the boxes.</summary>
    public int Parent_RendererID = Parent_RendererID;
}

/// <summary>An <see cref="OccluderBounds"/> as kernels read it: seven words.</summary>
public readonly record struct NativeBounds(Vector3 center, Vector3 halfextends, int Parent_RendererID)
{
    public const int ByteSize = 28;
}
