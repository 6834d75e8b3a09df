using System.Runtime.InteropServices;

namespace Tulk.Internal;

/// <summary>
/// The exports of the native bridge library. The library owns the stack that every call travels on, one for the whole
/// process: main thread only.
/// </summary>
internal static unsafe partial class Native
{
    /// <summary>
    /// Loads the script library named by <paramref name="path"/> (UTF-8, no terminator). <paramref name="cs_invoker"/>
    /// leads to three entry points that are taken during the call: the host's, the engine's, 0.
    /// </summary>
    [LibraryImport(EngineConfig.bridge_dll)]
    [return: MarshalAs(UnmanagedType.Bool)]
    internal static partial bool NativeBridge_Setup(nint cs_invoker, out nint bridge_invoker, out nint script_invoker, byte* path, int path_len);

    [LibraryImport(EngineConfig.bridge_dll)]
    internal static partial void NativeBridge_Reset();

    /// <summary>
    /// Three slots: position, length, capacity. Each leads to a pointer variable, and that to an int32 cell, which may
    /// move between two accesses. Valid until the reset.
    /// </summary>
    [LibraryImport(EngineConfig.bridge_dll)]
    internal static partial nint* StackAlloc_GetPtrs();

    [LibraryImport(EngineConfig.bridge_dll)]
    internal static partial void StackAlloc_Reserve(int size);

    /// <summary>Copies as many bytes as the length cell says, to the stack or from it.</summary>
    [LibraryImport(EngineConfig.bridge_dll)]
    internal static partial void StackAlloc_DoStack(byte* side_data, [MarshalAs(UnmanagedType.Bool)] bool from_side_to_bridge);

    /// <summary>For <c>UGC.Start</c>: how the engine reaches the stack.</summary>
    [LibraryImport(EngineConfig.bridge_dll)]
    internal static partial nint StackAlloc_GetMethodPointers();

    /// <summary>Needs room for 5 bytes for an int32 and 10 for an int64.</summary>
    [LibraryImport(EngineConfig.bridge_dll)]
    internal static partial void DynamicInteger_Encode(long value, byte* buffer, out int size);

    /// <summary>A cut or overlong code answers 0 with <paramref name="readed"/> 0.</summary>
    [LibraryImport(EngineConfig.bridge_dll)]
    internal static partial long DynamicInteger_Decode(byte* buffer, int buffer_size, out int readed);

    /// <summary>Takes a copy of the samples for sending; false when it did not.</summary>
    [LibraryImport(EngineConfig.bridge_dll, StringMarshalling = StringMarshalling.Utf8)]
    [return: MarshalAs(UnmanagedType.Bool)]
    internal static partial bool AudioRecorder_SendAsync(string token, float* pcm_flow, int len, string ip, string path, ushort port);
}
