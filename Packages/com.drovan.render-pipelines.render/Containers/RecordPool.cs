namespace Drovan.Rendering;

/// <summary>A short-lived record that goes back to its pool and starts anew.</summary>
internal interface IPooledRecord
{
    /// <summary>Belongs to the pool: it finds a record that is released twice.</summary>
    bool IsPooled { get; set; }

    void ResetForPool();
}

/// <summary>Keeps idle records, so that a steady frame makes none.</summary>
internal sealed class RecordPool<T> where T : class, IPooledRecord, new()
{
    private readonly Stack<T> _idle = [];

    internal T Get()
    {
        if (!_idle.TryPop(out T? record))
            return new T();
        record.IsPooled = false;
        return record;
    }

    internal void Release(T record)
    {
        if (record.IsPooled)
            throw new InvalidOperationException($"A {typeof(T).Name} was released to its pool twice.");
        record.ResetForPool();
        record.IsPooled = true;
        _idle.Push(record);
    }
}
