using Engine;

namespace Tulk.Impl;

/// <summary>The device's place, by the wrapper of a location service.</summary>
public static partial class LocationServiceImpl
{
    public static partial void Bind();

    /// twin -> handle
    private static void LocationService_Alloc(MemoryStore store)
    {
        LongPtr twin = store.Read<LongPtr>();
        if (twin == 0)
            throw new NullReferenceException("LocationService_Alloc handle");
        SharedInvokeStack.Return(new LocationServiceWrapper(twin).managed_token);
    }

    /// handle location service -> bool
    [Serves(MethodSigCS.LocationService_GetIsEnabledByUser)]
    private static void GetIsEnabledByUser(MemoryStore store) => SharedInvokeStack.Return(ReadService(store).IsEnabledByUser);

    /// handle location service, address for a `LocationFix`, int bytes
    [Serves(MethodSigCS.LocationService_GetLastData)]
    private static void GetLastData(MemoryStore store)
    {
        LocationService service = ReadService(store);
        InputImpl.CopyToScript(store, [service.LastFix]);
    }

    /// handle location service -> int `LocationStatus`
    [Serves(MethodSigCS.LocationService_GetStatus)]
    private static void GetStatus(MemoryStore store) => SharedInvokeStack.Return(ReadService(store).Status);

    /// handle location service
    [Serves(MethodSigCS.LocationService_Start)]
    private static void Start(MemoryStore store) => ReadService(store).Start();

    /// handle location service
    [Serves(MethodSigCS.LocationService_Stop)]
    private static void Stop(MemoryStore store) => ReadService(store).Stop();

    /// <summary>A handle without a service ends the call.</summary>
    private static LocationService ReadService(MemoryStore store) => store.ReadManagedObject<LocationServiceWrapper>()!.service;
}
