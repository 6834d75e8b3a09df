using System.Runtime.InteropServices;
using System.Text.Json;
using Device.Values;
using Engine;

namespace Device;

/// <summary>The exports of the native library "tamber_kovabridge": one of the two doors to the local device side.</summary>
internal static unsafe partial class BridgeLibrary
{
    private static delegate* unmanaged<nint, void> _engineCallback;

    /// <summary>Hands a packet to the program. It is lent for the call. Main thread.</summary>
    internal static void CallEngine(nint packet)
    {
        if (_engineCallback == null)
            Log.Warning("The device side has a packet for the program, which has not set its callback yet.");
        else
            _engineCallback(packet);
    }

    [UnmanagedCallersOnly]
    private static int gbridge_negotiate_protocol(int preferredVersion, int force) => LocalDevice.Current.Negotiate();

    [UnmanagedCallersOnly]
    private static void gbridge_set_engine_callback(delegate* unmanaged<nint, void> callback) => _engineCallback = callback;

    /// <summary>The answer belongs to the caller; 0 when there is none.</summary>
    [UnmanagedCallersOnly]
    private static nint gbridge_call_native(nint packet, int sync)
    {
        DevicePacket received;
        try
        {
            received = DevicePacket.FromValueTree(packet);
        }
        catch (JsonException error)
        {
            Log.Exception(error); // nothing may leave this method but its result
            return 0;
        }
        if (sync == 0)
        {
            LocalDevice.Current.Receive(received);
            return 0;
        }

        DeviceReply reply = LocalDevice.Current.Answer(received);
        if (reply.IsSilent)
            return 0;
        return reply.RawText is { } raw ? ValueTable.NewText(raw) : ValueTable.Build(reply.ToSynchronousAnswer());
    }
}
