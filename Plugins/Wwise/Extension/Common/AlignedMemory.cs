using System.Runtime.InteropServices;

namespace Tulk.Audio;

internal static class AlignedMemory
{
    /// <summary>Pins the data where it lies when that is a multiple of the alignment, else a copy that begins at one.</summary>
    /// <returns>The address of the first byte, good until the pin is freed.</returns>
    internal static nint Pin(byte[] data, int alignment, out GCHandle pin)
    {
        pin = GCHandle.Alloc(data, GCHandleType.Pinned);
        if (pin.AddrOfPinnedObject() % alignment == 0)
            return pin.AddrOfPinnedObject();

        pin.Free();
        var copy = new byte[data.Length + alignment];
        pin = GCHandle.Alloc(copy, GCHandleType.Pinned);
        int offset = (int)(-pin.AddrOfPinnedObject() & (alignment - 1));
        data.CopyTo(copy, offset);
        return pin.AddrOfPinnedObject() + offset;
    }
}
