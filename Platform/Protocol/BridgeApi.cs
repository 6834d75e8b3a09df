using System.Runtime.InteropServices;

namespace Tulk;

/// <summary>
/// The one message that is on its way between the system and the script: a call (its id, then the arguments) or an
/// answer (the result alone). Owned by the native bridge; it may move <see cref="Bytes"/> when it grows.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public unsafe struct BridgeStack
{
    /// <summary>
    /// -1 while a call has no answer. The script sets it whenever it hands control over, whoever writes a message
    /// for the script sets it to 0.
    /// </summary>
    public int Position;

    /// <summary>The bytes that the message takes; 0 is no message.</summary>
    public int Length;

    public int Capacity;

    public byte* Bytes;
}

/// <summary>
/// What the native bridge hands to the script library and to the engine when they are set up. The same layout stands
/// in <c>docs/script_library.h</c>: new members go to the end.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public unsafe struct BridgeApi
{
    /// <summary>In bytes, so that a library built for a later version sees which members are there.</summary>
    public int Size;

    public BridgeStack* Stack;

    /// <summary>Makes the capacity at least as large as asked and keeps the message.</summary>
    public delegate* unmanaged<int, void> Reserve;

    /// <summary>Sends the message as a <see cref="MethodSigCS"/> call, to the host or to the engine.</summary>
    public delegate* unmanaged<void> Call;

    /// <summary>Sends the message as a <see cref="MethodSigBridge"/> call.</summary>
    public delegate* unmanaged<void> CallBridge;
}
