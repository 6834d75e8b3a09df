using System.Text;
using Engine;

namespace SoundEngine;

/// <summary>The numbers by which the sound engine knows names and scene objects.</summary>
public static class SoundIds
{
    /// <summary>No object; for a parameter, all of them.</summary>
    public const ulong NoObject = ulong.MaxValue;

    /// <summary>Far above what a counter reaches.</summary>
    private const ulong SceneObjects = 1UL << 62;

    /// <summary>FNV-1a over the name in UTF-8; never 0. The tool that writes the manifest does the same.</summary>
    public static uint Of(string name)
    {
        int most = Encoding.UTF8.GetMaxByteCount(name.Length);
        Span<byte> bytes = most <= 512 ? stackalloc byte[most] : new byte[most];
        uint hash = 2166136261;
        foreach (byte part in bytes[..Encoding.UTF8.GetBytes(name, bytes)])
            hash = (hash ^ part) * 16777619;
        return Math.Max(hash, 1);
    }

    /// <summary>The same for the object's whole life, and beyond it.</summary>
    public static ulong Of(GameObject gameObject) => SceneObjects | (uint)gameObject.InstanceId;
}
