using Engine;

namespace Tulk.Impl;

/// <summary>The device's compass, by its wrapper.</summary>
public static class CompassImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Compass_Alloc, Compass_Alloc);
        ManagedInvokeBridge.Bind(MethodSigCS.Compass_GetEnabled, Compass_GetEnabled);
        ManagedInvokeBridge.Bind(MethodSigCS.Compass_SetEnabled, Compass_SetEnabled);
        ManagedInvokeBridge.Bind(MethodSigCS.Compass_GetHeadingAccuracy, Compass_GetHeadingAccuracy);
        ManagedInvokeBridge.Bind(MethodSigCS.Compass_GetMagneticHeading, Compass_GetMagneticHeading);
        ManagedInvokeBridge.Bind(MethodSigCS.Compass_GetRawVector, Compass_GetRawVector);
        ManagedInvokeBridge.Bind(MethodSigCS.Compass_GetTimestamp, Compass_GetTimestamp);
        ManagedInvokeBridge.Bind(MethodSigCS.Compass_GetTrueHeading, Compass_GetTrueHeading);
    }

    // Twin -> handle.
    private static void Compass_Alloc(MemoryStore store)
    {
        LongPtr twin = store.Read<LongPtr>();
        if (twin == 0)
            throw new NullReferenceException("Compass_Alloc handle");
        SharedInvokeStack.Return(new CompassWrapper(new Compass(), twin).managed_token);
    }

    private static void Compass_GetEnabled(MemoryStore store) => SharedInvokeStack.Return(ReadCompass(store).Enabled);

    private static void Compass_SetEnabled(MemoryStore store)
    {
        Compass compass = ReadCompass(store);
        compass.Enabled = store.Read<bool>();
    }

    private static void Compass_GetHeadingAccuracy(MemoryStore store) => SharedInvokeStack.Return(ReadCompass(store).HeadingAccuracy);

    private static void Compass_GetMagneticHeading(MemoryStore store) => SharedInvokeStack.Return(ReadCompass(store).MagneticHeading);

    private static void Compass_GetRawVector(MemoryStore store) => SharedInvokeStack.Return(ReadCompass(store).RawVector);

    private static void Compass_GetTimestamp(MemoryStore store) => SharedInvokeStack.Return(ReadCompass(store).Timestamp);

    private static void Compass_GetTrueHeading(MemoryStore store) => SharedInvokeStack.Return(ReadCompass(store).TrueHeading);

    /// <summary>A handle without a compass ends the call.</summary>
    private static Compass ReadCompass(MemoryStore store) => store.ReadManagedObject<CompassWrapper>()!.compass;
}
