using System.Numerics;

namespace Tulk;

/// <summary>One array that is used again and again for results of changing size.</summary>
public sealed class UnmanagedBuffer<T>(int capacity)
{
    private T[] _buffer = new T[Math.Max(capacity, 4)];
    private int _last_use;

    /// <summary>
    /// The array, at least as long as asked and without anything of its last use. It may be longer: go by the size
    /// asked for. It is the caller's until the next request.
    /// </summary>
    public T[] Request(int next_size)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(next_size);
        long size = next_size == 0 ? 0 : Math.Min(BitOperations.RoundUpToPowerOf2((uint)next_size), Array.MaxLength);
        if (_buffer.Length < size)
            _buffer = new T[size];
        else if (_last_use > 0)
            Array.Clear(_buffer, 0, _last_use);
        _last_use = next_size;
        return _buffer;
    }
}
