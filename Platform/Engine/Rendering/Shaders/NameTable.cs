using System.Collections.Concurrent;

namespace Engine.Rendering;

/// <summary>Numbers for names, from 1 on, the same for the whole run. 0 stands for the empty name. Any thread.</summary>
internal sealed class NameTable
{
    private readonly ConcurrentDictionary<string, int> _ids = new(StringComparer.Ordinal) { [""] = 0 };
    private readonly Lock _gate = new();
    private volatile string[] _names = [""];

    internal int GetId(string name)
    {
        if (_ids.TryGetValue(name, out int id))
            return id;
        lock (_gate)
        {
            if (_ids.TryGetValue(name, out id))
                return id;
            id = _names.Length;
            _names = [.. _names, name];
            _ids[name] = id;
            return id;
        }
    }

    /// <summary>All names that were ever asked for, without the empty one.</summary>
    internal string[] GetNames() => _names[1..];

    internal string GetName(int id)
    {
        string[] names = _names;
        return (uint)id < (uint)names.Length ? names[id] : $"#{id}";
    }
}
