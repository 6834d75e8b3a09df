namespace Tulk;

/// <summary>
/// Native pointers in a row, handed over by the address of the first. The array must be pinned
/// (<see cref="GC.AllocateArray{T}"/>) and alive for as long as the other side reads it.
/// </summary>
internal struct PointerPack
{
    public nint[]? pointers;

    public readonly nint temp_address => GetPointerPackInstance(pointers);

    public static unsafe nint GetPointerPackInstance(nint[]? ptrs)
    {
        if (ptrs is null || ptrs.Length == 0)
            return 0;
        fixed (nint* first = ptrs)
            return (nint)first;
    }
}
