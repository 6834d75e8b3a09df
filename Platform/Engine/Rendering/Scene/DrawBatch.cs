using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>
/// What objects must share to be drawn together. Objects with values of their own that are not instanced, and those whose
/// material asks for it, get a batch each.
/// </summary>
/// <param name="Owner">The only renderer of the batch, the negated turn of a queued draw, or 0.</param>
internal readonly record struct DrawBatchKey(
    int Mesh, int SubMesh, int Material, int SortingLayer, int SortingOrder, int Priority, int Owner, bool HasTwoSidedShadows, bool IsMirrored)
{
    /// <summary>Of the only renderer: the place of the material, which may have values of its own.</summary>
    internal int Slot { get; init; }
}

/// <summary>One part of a mesh with a material, for all objects that share them. Lives while an object uses it.</summary>
internal sealed class DrawBatch
{
    private static readonly Dictionary<DrawBatchKey, DrawBatch> Batches = [];

    /// <summary>Queued meshes need theirs anew in every frame.</summary>
    private static readonly Stack<DrawBatch> Idle = [];
    private readonly List<Matrix4x4> _queuedWorlds = [];
    private PropertySheet? _queuedValues;
    private int _users;

    internal DrawBatchKey Key { get; private set; }

    internal Mesh Mesh { get; private set; } = null!;

    internal Material Material { get; private set; } = null!;

    /// <summary>The places of a mesh that was queued for several at once, and has one record for all of them; else empty.</summary>
    internal ReadOnlySpan<Matrix4x4> QueuedWorlds => CollectionsMarshal.AsSpan(_queuedWorlds);

    /// <summary>From 1 for queued meshes with a draw of their own, in the order of the calls; 0 for all others.</summary>
    internal int QueuedTurn => Math.Max(0, -Key.Owner);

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
        {
            batch = Idle.Count > 0 ? Idle.Pop() : new DrawBatch();
            (batch.Key, batch.Mesh, batch.Material) = (key, mesh, material);
            Batches.Add(key, batch);
        }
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

    /// <summary>Copies what the caller may change before the draw.</summary>
    internal void KeepQueued(PropertySheet? values, ReadOnlySpan<Matrix4x4> worlds)
    {
        _queuedWorlds.AddRange(worlds);
        if (values is null)
            return;
        Values = _queuedValues ??= new PropertySheet();
        Values.CopyFrom(values);
    }

    internal void Release()
    {
        if (--_users > 0)
            return;
        Batches.Remove(Key);
        (Mesh, Material, Values) = (null!, null!, null);
        Passes.Clear();
        _queuedWorlds.Clear();
        _queuedValues?.Clear();
        Idle.Push(this);
    }
}
