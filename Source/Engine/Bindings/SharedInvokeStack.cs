using Engine;
using Tulk.Internal;

namespace Tulk;

/// <summary>
/// Joins the bridge's one store to the native stack. Every call in either direction clears and refills both: read all
/// arguments before anything that may call the script, and write the answer last.
/// </summary>
public static unsafe partial class SharedInvokeStack
{
    /// <summary>Only the thread that set the bridge up has one: on any other thread all traffic fails.</summary>
    [ThreadStatic] private static MemoryStore? _proxy;

    // Each leads through a pointer of the native bridge's to the cell, which may move between any two accesses.
    private static int** _pos_ptr;
    private static int** _len_ptr;
    private static int** _capacity_ptr;

    private static bool _half_written;

    /// <summary>What was pushed or fetched last.</summary>
    internal static ReadOnlySpan<byte> Message => _proxy!.buffer.AsSpan(0, _proxy.length);

    internal static bool Setup()
    {
        _proxy = new MemoryStore();
        nint* slots = Native.StackAlloc_GetPtrs();
        if (slots == null)
        {
            Log.Error("SharedInvokeStack.Setup failed! invalid pointer root!");
            return false;
        }

        _pos_ptr = (int**)slots[0];
        _len_ptr = (int**)slots[1];
        _capacity_ptr = (int**)slots[2];
        if (_pos_ptr != null && _len_ptr != null && _capacity_ptr != null)
            return true;
        Log.Error("SharedInvokeStack.Setup failed! invalid pointer data!");
        return false;
    }

    internal static void Release()
    {
        _pos_ptr = _len_ptr = _capacity_ptr = null;
        _proxy = null;
        _half_written = false;
    }

    /// <summary>The store, cleared for a call id and its arguments, or for an answer of several values.</summary>
    public static MemoryStore BeforePush()
    {
        MemoryStore store = _proxy!;
        store.Clear(); // fails without the bridge, before anything is noted
        if (_half_written)
            Log.Error("A message to the script was begun while another was half written. That one is lost.");
        _half_written = true;
        return store;
    }

    /// <summary>Makes the store's content the message on the native stack.</summary>
    public static void Push()
    {
        MemoryStore store = _proxy!;
        int length = store.length;
        _half_written = false;
        **_pos_ptr = 0;
        if (length == 0)
        {
            **_len_ptr = 0;
            return;
        }

        if (**_capacity_ptr < length)
            Native.StackAlloc_Reserve(length);
        **_len_ptr = length;
        fixed (byte* bytes = store.buffer)
            Native.StackAlloc_DoStack(bytes, from_side_to_bridge: true);
    }

    /// <summary>The store with the message of the native stack, at its first byte.</summary>
    public static MemoryStore FetchBack()
    {
        MemoryStore store = _proxy!;
        store.Clear();
        _half_written = false;
        int length = **_len_ptr;
        if (length == 0)
            return store;
        if (length > **_capacity_ptr)
            throw new InvalidDataException($"The script has a message of {length} bytes on a stack of {**_capacity_ptr}.");
        store.PrepareReadBuffer(length);
        fixed (byte* bytes = store.buffer)
            Native.StackAlloc_DoStack(bytes, from_side_to_bridge: false);
        return store;
    }
}
