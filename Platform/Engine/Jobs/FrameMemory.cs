using System.Runtime.InteropServices;

namespace Engine.Jobs;

/// <summary>
/// Memory that lives until the end of the frame. It is cut from blocks that are kept, so a steady frame asks the
/// system for nothing. Main thread only.
/// </summary>
internal static unsafe class FrameMemory
{
    private const nuint BlockSize = 1 << 20;
    private const nuint Alignment = 64;

    private static readonly List<(nint Address, nuint Size)> Blocks = [];
    private static int _block;
    private static nuint _used;

    /// <summary>Zeroed memory, aligned for any vector type.</summary>
    internal static void* Allocate(nuint size)
    {
        while (_block < Blocks.Count)
        {
            (nint address, nuint blockSize) = Blocks[_block];
            if (blockSize - _used >= size)
            {
                byte* start = (byte*)address + _used;
                _used = Math.Min(blockSize, (_used + size + Alignment - 1) & ~(Alignment - 1));
                NativeMemory.Clear(start, size);
                return start;
            }
            _block++;
            _used = 0;
        }
        nuint newSize = Math.Max(BlockSize, size);
        Blocks.Add(((nint)NativeMemory.AlignedAlloc(newSize, Alignment), newSize));
        return Allocate(size);
    }

    /// <summary>Everything handed out so far may be overwritten from now on.</summary>
    internal static void Reset()
    {
        if (_block > 0 || _used > 0)
            JobScheduler.CompleteAll(); // one that nobody has waited for may still write here
        _block = 0;
        _used = 0;
    }
}
