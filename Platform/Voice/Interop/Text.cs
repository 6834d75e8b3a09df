using System.Runtime.InteropServices;

namespace Voice;

/// <summary>A pointer to UTF-8 that ends with a zero byte, or null. It is only lent: read it inside the call.</summary>
internal readonly struct Text(nint address)
{
    private readonly nint _address = address;

    internal string? Value => Marshal.PtrToStringUTF8(_address);

    public override string ToString() => Value ?? "null";
}

/// <summary>A copy of a text to lend to a callback.</summary>
internal readonly struct TextCopy(string text) : IDisposable
{
    private readonly nint _address = Marshal.StringToCoTaskMemUTF8(text);

    public static implicit operator Text(TextCopy copy) => new(copy._address);

    public void Dispose() => Marshal.FreeCoTaskMem(_address);
}
