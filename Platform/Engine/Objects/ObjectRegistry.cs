namespace Engine;

/// <summary>
/// Finds live objects by instance id. Scene objects and components are held until they are destroyed; assets are
/// held weakly, so an asset that nobody refers to any more can be collected without being destroyed first.
/// </summary>
internal static class ObjectRegistry
{
    private static readonly Dictionary<int, object> Objects = [];
    private static readonly Lock Gate = new();
    private static int _lastId;
    private static int _nextSweep = 1024;

    /// <summary>The number of entries, collected assets included until the next sweep.</summary>
    internal static int Count
    {
        get
        {
            lock (Gate)
                return Objects.Count;
        }
    }

    internal static int Add(EngineObject target)
    {
        lock (Gate)
        {
            int id = ++_lastId;
            Objects.Add(id, target is GameObject or Component ? target : new WeakReference<EngineObject>(target));
            if (Objects.Count >= _nextSweep)
                Sweep();
            return id;
        }
    }

    internal static void Remove(int id)
    {
        lock (Gate)
            Objects.Remove(id);
    }

    internal static EngineObject? Find(int id)
    {
        lock (Gate)
        {
            if (!Objects.TryGetValue(id, out object? entry))
                return null;
            if (entry is WeakReference<EngineObject> weak)
                return weak.TryGetTarget(out EngineObject? target) ? target : null;
            return (EngineObject)entry;
        }
    }

    /// <summary>All live objects that are of a type, in order of creation.</summary>
    internal static List<T> All<T>() where T : class
    {
        var found = new List<T>();
        lock (Gate)
        {
            foreach (object entry in Objects.Values)
            {
                object? target = entry;
                if (entry is WeakReference<EngineObject> weak)
                    target = weak.TryGetTarget(out EngineObject? asset) ? asset : null;
                if (target is T match)
                    found.Add(match);
            }
        }
        found.Sort(static (a, b) => ((EngineObject)(object)a).InstanceId.CompareTo(((EngineObject)(object)b).InstanceId));
        return found;
    }

    private static void Sweep()
    {
        foreach ((int id, object entry) in Objects)
        {
            if (entry is WeakReference<EngineObject> weak && !weak.TryGetTarget(out _))
                Objects.Remove(id); // removing while enumerating is allowed for a dictionary
        }
        _nextSweep = Math.Max(1024, Objects.Count * 2);
    }
}
