using Engine;

namespace Tulk.Impl;

/// <summary>The device's place, by the wrapper of a location service.</summary>
public static class LocationServiceImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.LocationService_Alloc, LocationService_Alloc);
        ManagedInvokeBridge.Bind(MethodSigCS.LocationService_GetIsEnabledByUser, GetIsEnabledByUser);
        ManagedInvokeBridge.Bind(MethodSigCS.LocationService_GetLastData, GetLastData);
        ManagedInvokeBridge.Bind(MethodSigCS.LocationService_GetStatus, GetStatus);
        ManagedInvokeBridge.Bind(MethodSigCS.LocationService_Start, Start);
        ManagedInvokeBridge.Bind(MethodSigCS.LocationService_Stop, Stop);
    }

    // Twin -> handle.
    private static void LocationService_Alloc(MemoryStore store)
    {
        LongPtr twin = store.Read<LongPtr>();
        if (twin == 0)
            throw new NullReferenceException("LocationService_Alloc handle");
        SharedInvokeStack.Return(new LocationServiceWrapper(twin).managed_token);
    }

    private static void GetIsEnabledByUser(MemoryStore store) => SharedInvokeStack.Return(ReadService(store).IsEnabledByUser);

    // Handle, address for the location record, byte count.
    private static void GetLastData(MemoryStore store)
    {
        LocationService service = ReadService(store);
        InputImpl.CopyToScript(store, [service.LastFix]);
    }

    private static void GetStatus(MemoryStore store) => SharedInvokeStack.Return(ReadService(store).Status);

    private static void Start(MemoryStore store) => ReadService(store).Start();

    private static void Stop(MemoryStore store) => ReadService(store).Stop();

    /// <summary>A handle without a service ends the call.</summary>
    private static LocationService ReadService(MemoryStore store) => store.ReadManagedObject<LocationServiceWrapper>()!.service;
}
