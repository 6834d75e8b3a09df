using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>The device's compass, by its wrapper.</summary>
public static partial class CompassImpl
{
    public static partial void Bind();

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
