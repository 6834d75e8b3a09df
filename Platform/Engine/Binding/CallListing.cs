using System.Runtime.InteropServices;
using Tulk;

namespace Engine;

/// <summary>
/// Writes a line for every call that crosses the bridge, while it has a place to write to: the frame, who calls, the
/// call's name and its arguments as hexadecimal bytes.
/// </summary>
public static class CallListing
{
    public static TextWriter? Output { get; set; }

    /// <summary>A message of the script: the call's id, then its arguments.</summary>
    public static void NoteFromScript(ReadOnlySpan<byte> message) => Output?.WriteLine(Describe<MethodSigCS>("script", message));

    /// <summary>A message to the script.</summary>
    public static void NoteToScript(ReadOnlySpan<byte> message) => Output?.WriteLine(Describe<MethodSigScript>("system", message));

    private static string Describe<T>(string caller, ReadOnlySpan<byte> message) where T : unmanaged, Enum
    {
        if (message.Length < sizeof(int))
            return $"{Time.FrameCount} {caller} (no call)";
        return $"{Time.FrameCount} {caller} {MemoryMarshal.Read<T>(message)} {Convert.ToHexString(message[sizeof(int)..])}".TrimEnd();
    }
}
