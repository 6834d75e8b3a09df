namespace Drovan.Rendering;

/// <summary>Whether an entry of a pool is handed out, and how many idle frames it has left.</summary>
public struct ResourceState
{
    public bool isUsed;
    public int liftCount;
}

/// <summary>
/// Hands out textures or buffers by description and takes them back. What stays idle is destroyed after a while.
/// Descriptions are kept by hash and compared in full, since different ones can share a hash.
/// </summary>
public abstract class ResourcesPool<TDescriptor, TResource>
    where TDescriptor : struct, IEquatable<TDescriptor>
    where TResource : class
{
    private protected readonly Dictionary<int, List<Entry>> pool = [];

    /// <summary>The textures or buffers that exist, handed out or idle.</summary>
    public int Count
    {
        get
        {
            int count = 0;
            foreach (List<Entry> entries in pool.Values)
                count += entries.Count;
            return count;
        }
    }

    /// <summary>The first idle one of this description, or a new one. Its life starts anew.</summary>
    public virtual TResource GetResource(in TDescriptor descriptor, int liftCount)
    {
        int hash = descriptor.GetHashCode();
        if (!pool.TryGetValue(hash, out List<Entry>? entries))
            pool.Add(hash, entries = []);
        foreach (Entry entry in entries)
        {
            if (entry.State.isUsed || !entry.Descriptor.Equals(descriptor))
                continue;
            entry.State = new ResourceState { isUsed = true, liftCount = liftCount };
            return entry.Resource;
        }
        TResource resource = Create(descriptor);
        entries.Add(new Entry(descriptor, resource) { State = new ResourceState { isUsed = true, liftCount = liftCount } });
        return resource;
    }

    /// <summary>Takes one back. Doing so twice has no effect.</summary>
    public virtual void ReleaseResource(in TDescriptor descriptor, TResource resource)
    {
        if (!pool.TryGetValue(descriptor.GetHashCode(), out List<Entry>? entries))
        {
            Engine.Log.Error(DescribeUnknown(resource));
            return;
        }
        foreach (Entry entry in entries)
        {
            if (!ReferenceEquals(entry.Resource, resource))
                continue;
            if (entry.State.isUsed)
            {
                entry.State.isUsed = false;
                entry.State.liftCount--;
            }
            return;
        }
        Engine.Log.Error("Cannot Release Resource 1");
    }

    /// <summary>Destroys everything, handed out or not.</summary>
    public virtual void ClearPool()
    {
        foreach (List<Entry> entries in pool.Values)
        {
            foreach (Entry entry in entries)
                Destroy(entry.Resource);
            entries.Clear();
        }
    }

    /// <summary>Whether any entry of a hash is handed out.</summary>
    public abstract bool ReturnPoolinfo(int hash);

    /// <summary>Ages what is idle; once a frame.</summary>
    public virtual void GC()
    {
        foreach (List<Entry> entries in pool.Values)
        {
            for (int i = entries.Count - 1; i >= 0; i--)
            {
                Entry entry = entries[i];
                if (entry.State.isUsed || --entry.State.liftCount >= 0)
                    continue;
                Destroy(entry.Resource);
                entries.RemoveAt(i);
            }
        }
    }

    private protected abstract TResource Create(in TDescriptor descriptor);

    private protected abstract void Destroy(TResource resource);

    private protected abstract string DescribeUnknown(TResource resource);

    private protected sealed class Entry(TDescriptor descriptor, TResource resource)
    {
        internal readonly TDescriptor Descriptor = descriptor;
        internal readonly TResource Resource = resource;
        internal ResourceState State;
    }
}
