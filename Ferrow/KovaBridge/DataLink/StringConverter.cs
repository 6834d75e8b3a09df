using System.Runtime.InteropServices;
using System.Text;

namespace Ferrow;

/// <summary>UTF-8 text in native memory that ends with a NUL.</summary>
public static class StringConverter
{
    public static string? PtrToStringUTF8(nint text) => Marshal.PtrToStringUTF8(text);

    /// <summary>A copy that the caller frees with <see cref="Marshal.FreeHGlobal"/>.</summary>
    public static unsafe nint ToUTF8Ptr(string text)
    {
        int length = Encoding.UTF8.GetByteCount(text);
        nint copy = Marshal.AllocHGlobal(length + 1);
        var bytes = new Span<byte>((void*)copy, length + 1);
        Encoding.UTF8.GetBytes(text, bytes);
        bytes[length] = 0;
        return copy;
    }
}
