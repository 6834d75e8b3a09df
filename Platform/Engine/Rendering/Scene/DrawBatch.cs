namespace Engine.Rendering;

/// <summary>
/// What objects must share to be drawn together. Objects with values of their own that are not instanced, and those whose
/// material asks for it, get a batch each.
/// </summary>
/// <param name="Owner">The only renderer of the batch, or 0.</param>
internal readonly record struct DrawBatchKey(
    int Mesh, int SubMesh, int Material, int SortingLayer, int SortingOrder, int Priority, int Owner, bool HasTwoSidedShadows, bool IsMirrored)
{
    /// <summary>Of the only renderer: the place of the material, which may have values of its own.</summary>
    internal int Slot { get; init; }
}

/// <summary>One part of a mesh with a material, for all objects that share them. Lives while an object uses it.</summary>
internal sealed class DrawBatch(DrawBatchKey key, Mesh mesh, Material material)
{
    private static readonly Dictionary<DrawBatchKey, DrawBatch> Batches = [];
    private int _users;

    internal DrawBatchKey Key { get; } = key;

    internal Mesh Mesh { get; } = mesh;

    internal Material Material { get; } = material;

    /// <summary>The values of the only object, when they are not instanced.</summary>
    internal PropertySheet? Values { get; private set; }

    // What follows belongs to the draw that is under way.

    /// <summary>The draw that has prepared the batch.</summary>
    internal int Stamp;

    /// <summary>The passes to draw; empty when this draw leaves the batch out.</summary>
    internal readonly List<MaterialPass> Passes = [];
    internal int Queue;
    internal int Count;
    internal int NextPlace;
    internal uint NearestStep;

    internal static DrawBatch Use(DrawBatchKey key, Mesh mesh, Material material, PropertySheet? values)
    {
        if (!Batches.TryGetValue(key, out DrawBatch? batch))
            Batches.Add(key, batch = new DrawBatch(key, mesh, material));
        batch.Values = values;
        batch._users++;
        return batch;
    }

    internal static bool IsUsed(Material material)
    {
        foreach (DrawBatch batch in Batches.Values)
        {
            if (ReferenceEquals(batch.Material, material))
                return true;
        }
        return false;
    }

    internal void Release()
    {
        if (--_users == 0)
            Batches.Remove(Key);
    }
}
