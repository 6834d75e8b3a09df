using System.Runtime.InteropServices;

namespace Tulk.Audio;

/// <summary>Sound data from outside, held in place for the sound engine.</summary>
public sealed class ExternalSourceInfo
{
    public const int AkBankPlatformDataAlignment = 16;
    public const int AkBankPlatformDataAlignmentMask = AkBankPlatformDataAlignment - 1;

    /// <summary>Seconds of game time until the data goes, while nothing uses it.</summary>
    public float UnLoadCountDown = Residency.Seconds;

    private GCHandle Handle;

    public string Name { get; private set; } = "";

    public uint DataSize { get; private set; }

    /// <summary>Seconds; -1 until it has been played.</summary>
    public float Duration { get; internal set; } = -1;

    public nint Address { get; private set; }

    public List<uint> ReferencedPlayingIDList { get; } = new(4);

    public bool HasReference => ReferencedPlayingIDList.Count > 0;

    /// <summary>The array may be used in place: it must not change while it is loaded.</summary>
    public bool Create(string name, byte[]? data)
    {
        if (data is not { Length: > 0 })
            return false;
        Clear();
        Name = name;
        return AllocateAlignedHandle(data);
    }

    internal void Clear()
    {
        if (Handle.IsAllocated)
            Handle.Free();
        (Name, DataSize, Duration, Address, UnLoadCountDown) = ("", 0, -1, 0, Residency.Seconds);
        ReferencedPlayingIDList.Clear();
    }

    private bool AllocateAlignedHandle(byte[] data)
    {
        try
        {
            Address = AlignedMemory.Pin(data, AkBankPlatformDataAlignment, out Handle);
            DataSize = (uint)data.Length;
            return true;
        }
        catch (OutOfMemoryException error)
        {
            WwiseLogManager.PrintLogError($"[WwiseExternalSourceManager] 外部源固定内存发生异常: {error}");
            Clear();
            return false;
        }
    }
}
