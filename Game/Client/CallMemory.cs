using System.Runtime.InteropServices;

namespace Game.Client;

/// <summary>
/// Unmanaged memory for what calls pass by address. Calls nest, so it is taken and given back like a stack; its blocks
/// never move and stay for the next call.
/// </summary>
internal static unsafe class CallMemory
{
    private const int BlockSize = 64 << 10;
    private const int Alignment = 16;
    private static readonly List<(nint Address, int Size)> s_blocks = [];
    private static Mark s_top;

    internal readonly record struct Mark(int Block, int Used);

    internal static Mark Top => s_top;

    /// <summary>Gives back everything that was taken since.</summary>
    internal static void Release(Mark mark) => s_top = mark;

    internal static byte* Take(int size)
    {
        int rounded = checked(size + Alignment - 1) & -Alignment;
        if (s_top.Block == s_blocks.Count || s_blocks[s_top.Block].Size - s_top.Used < rounded)
            StartBlock(rounded);

        byte* address = (byte*)s_blocks[s_top.Block].Address + s_top.Used;
        s_top = s_top with { Used = s_top.Used + rounded };
        return address;
    }

    // Nothing in use lies in the blocks behind the current one, so a small one can be replaced.
    private static void StartBlock(int size)
    {
        if (s_top.Used > 0)
            s_top = new Mark(s_top.Block + 1, 0);
        if (s_top.Block < s_blocks.Count && s_blocks[s_top.Block].Size >= size)
            return;

        size = Math.Max(size, BlockSize);
        var block = ((nint)NativeMemory.Alloc((nuint)size), size);
        if (s_top.Block == s_blocks.Count)
        {
            s_blocks.Add(block);
            return;
        }

        NativeMemory.Free((void*)s_blocks[s_top.Block].Address);
        s_blocks[s_top.Block] = block;
    }
}
