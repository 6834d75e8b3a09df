namespace Tulk.Audio;

/// <summary>Keeps the records of a manager for their next use.</summary>
/// <param name="clear">Gives a record that comes back the values of a new one.</param>
internal sealed class RecordPool<T>(Action<T>? clear = null) where T : new()
{
    private const int MostIdle = 10000;

    private readonly Stack<T> _idle = new(10);

    internal T Get() => _idle.TryPop(out T? record) ? record : new T();

    internal void Release(T record)
    {
        clear?.Invoke(record);
        if (_idle.Count < MostIdle)
            _idle.Push(record);
    }

    /// <summary>Takes back all records of a table, and empties it.</summary>
    internal void ReleaseAll<TKey>(Dictionary<TKey, T> table) where TKey : notnull
    {
        foreach (T record in table.Values)
            Release(record);
        table.Clear();
    }

    internal void Clear() => _idle.Clear();
}
