using System.Runtime.InteropServices;
using Tulk;

namespace NativeBridge;

/// <summary>
/// The stack that every call travels on, in unmanaged memory that lives as long as the process. Main thread only.
/// </summary>
internal static unsafe class SharedStack
{
    private const int StartCapacity = 4096;

    /// <summary>Position, length, capacity: the host reaches each cell through a pointer variable of its own.</summary>
    private static readonly int** s_cells = (int**)NativeMemory.Alloc(3, (nuint)sizeof(int*));
    private static readonly nint* s_slots = (nint*)NativeMemory.Alloc(3, (nuint)sizeof(nint));

    internal static readonly BridgeStack* Message = Create();

    [UnmanagedCallersOnly(EntryPoint = "StackAlloc_GetPtrs")]
    private static nint* GetPtrs() => s_slots;

    [UnmanagedCallersOnly(EntryPoint = "StackAlloc_Reserve")]
    internal static void Reserve(int size)
    {
        if (size <= Message->Capacity)
            return;

        int capacity = (int)Math.Max(size, Math.Min(Message->Capacity * 2L, int.MaxValue));
        Message->Bytes = (byte*)NativeMemory.Realloc(Message->Bytes, (nuint)capacity);
        Message->Capacity = capacity;
    }

    [UnmanagedCallersOnly(EntryPoint = "StackAlloc_DoStack")]
    private static void DoStack(byte* sideData, int fromSideToBridge)
    {
        nuint length = (nuint)Message->Length;
        if (fromSideToBridge != 0)
            NativeMemory.Copy(sideData, Message->Bytes, length);
        else
            NativeMemory.Copy(Message->Bytes, sideData, length);
    }

    private static BridgeStack* Create()
    {
        var message = (BridgeStack*)NativeMemory.AllocZeroed((nuint)sizeof(BridgeStack));
        message->Bytes = (byte*)NativeMemory.Alloc(StartCapacity);
        message->Capacity = StartCapacity;

        s_cells[0] = &message->Position;
        s_cells[1] = &message->Length;
        s_cells[2] = &message->Capacity;
        for (int i = 0; i < 3; i++)
            s_slots[i] = (nint)(&s_cells[i]);

        return message;
    }
}
