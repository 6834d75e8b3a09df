using Engine.Native;

namespace Ferrow;

/// <summary>The packet functions of the device-side library.</summary>
public static unsafe class NativeAPI
{
    private static readonly NativeFunction NegotiateProtocol = new(DataLinkValue.dll, "gbridge_negotiate_protocol");
    private static readonly NativeFunction SetEngineCallback = new(DataLinkValue.dll, "gbridge_set_engine_callback");
    private static readonly NativeFunction CallNative = new(DataLinkValue.dll, "gbridge_call_native");

    /// <summary>The agreed version; 0 or less means JSON text.</summary>
    public static int gbridge_negotiate_protocol(int preferred_version, bool force) =>
        ((delegate* unmanaged<int, int, int>)NegotiateProtocol.Address)(preferred_version, force ? 1 : 0);

    /// <summary>The callback gets each packet of the device side, lent for the call, on the main thread.</summary>
    public static void gbridge_set_engine_callback(delegate* unmanaged<nint, void> callback) =>
        ((delegate* unmanaged<delegate* unmanaged<nint, void>, void>)SetEngineCallback.Address)(callback);

    /// <summary>The answer of a synchronous call belongs to the caller; 0 when there is none.</summary>
    public static nint gbridge_call_native(nint packet, bool sync) =>
        ((delegate* unmanaged<nint, int, nint>)CallNative.Address)(packet, sync ? 1 : 0);
}
