namespace Drovan.Rendering;

/// <summary>A number of voxels along each axis, or the place of one.</summary>
public record struct VoxelCounts(int X, int Y, int Z)
{
    public int this[int axis]
    {
        readonly get => axis == 0 ? X : axis == 1 ? Y : Z;
        set => this = axis == 0 ? this with { X = value } : axis == 1 ? this with { Y = value } : this with { Z = value };
    }

    internal readonly System.Numerics.Vector3 ToVector3() => new(X, Y, Z);
}
