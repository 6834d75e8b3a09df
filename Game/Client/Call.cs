using System.Runtime.InteropServices;
using System.Text;
using Tulk;

namespace Game.Client;

/// <summary>
/// A call to the system, written straight to the shared stack:
/// <code>int layer = Call.To(MethodSigCS.GO_GetLayer).With(handle).Send().Read&lt;int&gt;();</code>
/// Arguments that need a call of their own are made first.
/// </summary>
internal readonly unsafe ref struct Call
{
    private readonly MethodSigCS _id;
    private readonly int _serial;
    private readonly CallMemory.Mark _memory;

    private Call(MethodSigCS id)
    {
        Wire.Begin();
        Wire.Write((int)id);
        _id = id;
        _serial = Wire.Serial;
        _memory = CallMemory.Top;
    }

    public static Call To(MethodSigCS id) => new(id);

    /// <summary>The raw bytes of a number, bool, enumeration value, handle or engine value.</summary>
    public Call With<T>(T value) where T : unmanaged
    {
        Check();
        Wire.Write(value);
        return this;
    }

    /// <summary>An integer of variable length.</summary>
    public Call WithCompact(long value)
    {
        Check();
        Wire.WriteCompact(value);
        return this;
    }

    /// <summary>Text by address, the usual way for text to reach the system.</summary>
    public Call With(string text)
    {
        ReadOnlySpan<byte> bytes = Encode(text, out nint address);
        return With(address).With(bytes.Length);
    }

    /// <summary>Text that the system decodes once and then knows again by its length and hash.</summary>
    public Call WithPooled(string text)
    {
        ReadOnlySpan<byte> bytes = Encode(text, out nint address);
        return With(address).With(bytes.Length).With(Hash(bytes));
    }

    /// <summary>Text within the message, as records carry it.</summary>
    public Call WithInline(string text)
    {
        ReadOnlySpan<byte> bytes = Encode(text, out _);
        Check();
        Wire.WriteCompact(bytes.Length);
        Wire.Write(bytes);
        return this;
    }

    /// <summary>The address of a copy that lives until the call returns. The count is an argument of its own.</summary>
    public Call WithAddressOf<T>(ReadOnlySpan<T> items) where T : unmanaged
    {
        ReadOnlySpan<byte> bytes = MemoryMarshal.AsBytes(items);
        byte* address = CallMemory.Take(bytes.Length);
        bytes.CopyTo(new Span<byte>(address, bytes.Length));
        return With((nint)address);
    }

    /// <summary>The address of a copy, then the number of elements: how most calls take arrays.</summary>
    public Call WithBlock<T>(ReadOnlySpan<T> items) where T : unmanaged => WithAddressOf(items).With(items.Length);

    /// <summary>Makes the call. The answer can be read until the next call; reading one that did not come fails.</summary>
    public MessageReader Send()
    {
        Check();
        Wire.Send();
        CallMemory.Release(_memory);
        return Wire.HasAnswer ? new MessageReader(Wire.Message, Wire.Serial) : new MessageReader(_id);
    }

    private static ReadOnlySpan<byte> Encode(string text, out nint address)
    {
        int length = Encoding.UTF8.GetByteCount(text);
        byte* target = CallMemory.Take(length);
        address = (nint)target;
        var bytes = new Span<byte>(target, length);
        Encoding.UTF8.GetBytes(text, bytes);
        return bytes;
    }

    // FNV-1a. The system takes the hash as it is, so any function serves that spreads well.
    private static int Hash(ReadOnlySpan<byte> bytes)
    {
        uint hash = 2166136261;
        foreach (byte b in bytes)
            hash = (hash ^ b) * 16777619;
        return (int)hash;
    }

    private void Check()
    {
        if (_serial != Wire.Serial)
            throw new InvalidOperationException($"{_id} was replaced by another call before it was sent.");
    }
}
