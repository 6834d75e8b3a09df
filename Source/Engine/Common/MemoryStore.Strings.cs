namespace Tulk;

/// <summary>Strings: inline in both directions, or from the script's memory by pointer, optionally pooled.</summary>
public sealed partial class MemoryStore
{
    /// <summary>
    /// The number of UTF-8 bytes, then the bytes; null is written as the empty string. With
    /// <paramref name="force_ascii"/> one byte a character, its low 8 bits, for a reader that knows.
    /// </summary>
    public void Write(string? value, bool force_ascii = false)
    {
        if (force_ascii)
        {
            Write(value!.Length, dyanmic_size: true);
            Span<byte> target = Append(value.Length);
            for (int i = 0; i < value.Length; i++)
                target[i] = (byte)value[i];
            return;
        }

        int size = Math.Max(_ToUTF8(value, out byte[] bytes), 0);
        Write(size, dyanmic_size: true);
        WriteBytes(bytes.AsSpan(0, size));
    }

    /// <summary>
    /// An inline string (null for a negative count), or one that the script passes by address and length, and with
    /// the pool also by its hash: that one is never null.
    /// </summary>
    public void Read(ref string? value, bool from_pointer = false, bool use_string_pool = false) =>
        value = from_pointer ? ReadStringByPointer(use_string_pool) : ReadInlineString();

    /// <summary>An inline string; the empty one for null.</summary>
    public string ReadString() => ReadInlineString() ?? "";

    /// <summary>The string that the script passes by address and length, as most of its strings come.</summary>
    public string ReadStringByPointer(bool use_string_pool = false)
    {
        (LongPtr address, int length) = ReadBlockName(addressFirst: true);
        if (use_string_pool)
            return StringPool.Query(DeserializeUnmanaged<int>(), length, address);
        return Utf8Text.Decode(ScriptMemory.View<byte>(address, length));
    }

    /// <summary>The first strings of an array, or all of them with their count (-1 for a null array).</summary>
    public void Write(string?[]? value, int count = -1)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(count, -1);
        if (count < 0 && value is null)
        {
            Write(-1, dyanmic_size: true);
            return;
        }

        ReadOnlySpan<string?> strings = count < 0 ? value : value!.AsSpan(0, count);
        Write(strings.Length, dyanmic_size: true);
        foreach (string? item in strings)
            Write(item);
    }

    public void Read(ref string?[]? value)
    {
        int count = ReadCount(1);
        value = count < 0 ? null : new string?[count];
        for (int i = 0; i < count; i++)
            value![i] = ReadInlineString();
    }

    private string? ReadInlineString()
    {
        int size = ReadDynamicInt();
        return size < 0 ? null : Utf8Text.Decode(Take(size));
    }

    /// <summary>Codes into the scratch that all stores share; gives the number of bytes, -1 for null.</summary>
    private static int _ToUTF8(string? value, out byte[] bytes)
    {
        if (string.IsNullOrEmpty(value))
        {
            bytes = [];
            return value is null ? -1 : 0;
        }
        bytes = SharedBuffer.st_bytes.Request(checked(value.Length * Utf8Text.MaxBytesPerUnit));
        return Utf8Text.Encode(value, bytes);
    }
}
