/*
 * Keeps dictionaries and arrays for reuse, so that effects that come and go allocate less. A group
 * takes them in InitLODData and hands them back in OnDestroy, after which it must drop its own
 * reference, since the next taker gets the same object. Nothing is locked, so callers must share
 * one thread.
 */
using Engine;

namespace Drovan;

/// <summary>The tables of parts that destroyed effects have left. A pool that gets full starts anew.</summary>
public sealed class ParticleDictionaryPool
{
    public const int MAX_CACHE_CAPACITY = 128;

    private readonly Queue<Dictionary<Transform, Component>> m_particleDataCache = new();

    public static ParticleDictionaryPool Instance => field ??= new ParticleDictionaryPool();

    /// <summary>
    /// The capacity counts only for a new dictionary; a reused one grows as needed.
    /// </summary>
    public Dictionary<Transform, Component> Allocation(int capacity) => m_particleDataCache.TryDequeue(out var free) ? free : new(capacity);

    public void Deallocation(Dictionary<Transform, Component> dictionary)
    {
        // Emptied here, so that the pool holds on to no destroyed parts and the next group starts
        // with none.
        dictionary.Clear();
        m_particleDataCache.Enqueue(dictionary);
        if (m_particleDataCache.Count >= MAX_CACHE_CAPACITY)
            m_particleDataCache.Clear();
    }
}

/// <summary>The same for their arrays of burst counts, by length.</summary>
public sealed class ParticleBurstArrayPool
{
    public const int MAX_CACHE_CAPACITY = 1024;

    /// <summary>
    /// Lengths are kept apart because ScaleEmission takes an array's length as the number of
    /// recorded bursts.
    /// </summary>
    private readonly Dictionary<int, Queue<ParticleCurve[]>> m_particleBurstArrayCache = new(4);
    /// <summary>
    /// Free arrays of all lengths together; it must change with every enqueue and dequeue.
    /// </summary>
    private int m_totalCount;

    public static ParticleBurstArrayPool Instance => field ??= new ParticleBurstArrayPool();

    /// <summary>None for no bursts.</summary>
    public ParticleCurve[]? Allocation(int capacity)
    {
        if (capacity < 1)
            return null;
        if (!QueueOf(capacity).TryDequeue(out ParticleCurve[]? free))
            return new ParticleCurve[capacity];
        m_totalCount--;
        // Still holds the last user's counts, so the caller has to write each element, as
        // RecordDefaults does.
        return free;
    }

    public void Deallocation(ParticleCurve[]? array)
    {
        if (array is null)
            return;
        QueueOf(array.Length).Enqueue(array);
        if (++m_totalCount < MAX_CACHE_CAPACITY)
            return;
        m_particleBurstArrayCache.Clear();
        m_totalCount = 0;
    }

    private Queue<ParticleCurve[]> QueueOf(int length)
    {
        if (!m_particleBurstArrayCache.TryGetValue(length, out Queue<ParticleCurve[]>? queue))
            m_particleBurstArrayCache.Add(length, queue = new Queue<ParticleCurve[]>());
        return queue;
    }
}
