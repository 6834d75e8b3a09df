using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace kelprtc;

/// <summary>Records, bytes and texts on their way into native memory and out of it.</summary>
public static class RTCUtils
{
    /// <summary>The size of the buffers that the library writes a device's name or id into.</summary>
    internal const int DeviceTextSize = 512;

    /// <summary>A new block that the caller owns and frees with <see cref="Free"/>; 0 when the record cannot be written.</summary>
    public static nint StructToIntPtr<T>(T record) where T : struct
    {
        nint block = Marshal.AllocHGlobal(Marshal.SizeOf<T>());
        try
        {
            Marshal.StructureToPtr(record, block, fDeleteOld: false);
            return block;
        }
        catch (ArgumentException)
        {
            Marshal.FreeHGlobal(block);
            return 0;
        }
    }

    /// <summary>A new block that the caller owns. It is written up to the first record that fails.</summary>
    public static nint ArrayToIntPtr<T>(T[] records) where T : struct
    {
        nint size = Marshal.SizeOf<T>();
        nint block = Marshal.AllocHGlobal(size * records.Length);
        try
        {
            for (int i = 0; i < records.Length; i++)
                Marshal.StructureToPtr(records[i], block + i * size, fDeleteOld: false);
            KelpRTCLog.LogInfo("success transform");
        }
        catch (ArgumentException error)
        {
            KelpRTCLog.LogError($"transform error：{error.Message}");
        }
        return block;
    }

    /// <summary>Frees the block of one record with the texts that belong to it.</summary>
    public static void Free<T>(nint block) where T : struct
    {
        if (block == 0)
            return;
        Marshal.DestroyStructure<T>(block);
        Marshal.FreeHGlobal(block);
    }

    /// <summary>A null pointer and a negative count read as empty.</summary>
    internal static List<T> ReadRecords<T>(nint first, int count) where T : struct
    {
        var records = new List<T>();
        nint size = Marshal.SizeOf<T>();
        for (int i = 0; first != 0 && i < count; i++)
            records.Add(Marshal.PtrToStructure<T>(first + i * size));
        return records;
    }

    /// <inheritdoc cref="ReadRecords"/>
    internal static unsafe byte[] ReadBytes(nint first, int count) =>
        first == 0 || count <= 0 ? [] : new ReadOnlySpan<byte>((void*)first, count).ToArray();

    internal static string Decode(ReadOnlySpan<byte> bytes) => Encoding.UTF8.GetString(bytes);

    /// <summary>The text up to the first zero byte, or the whole buffer when it has none.</summary>
    internal static string DecodeTerminated(ReadOnlySpan<byte> buffer) =>
        Decode(buffer.IndexOf((byte)0) is >= 0 and int end ? buffer[..end] : buffer);

    /// <summary>Whether the library may read so many items of the array; warns when not.</summary>
    internal static bool CheckLength(int length, Array? items, [CallerMemberName] string operation = "") =>
        CheckLength(length, items?.Length ?? 0, operation);

    internal static bool CheckLength(int length, int available, [CallerMemberName] string operation = "")
    {
        if (length >= 0 && length <= available)
            return true;
        KelpRTCLog.LogWarning($"{operation}: the length {length} is negative or beyond its data");
        return false;
    }
}
