using Engine;

namespace Tulk.Impl;

/// <summary>The device's compass, by its wrapper.</summary>
public static partial class CompassImpl
{
    public static partial void Bind();

    /// twin -> handle
    private static void Compass_Alloc(MemoryStore store)
    {
        LongPtr twin = store.Read<LongPtr>();
        if (twin == 0)
            throw new NullReferenceException("Compass_Alloc handle");
        SharedInvokeStack.Return(new CompassWrapper(new Compass(), twin).managed_token);
    }

    /// handle compass -> bool
    private static void Compass_GetEnabled(MemoryStore store) => SharedInvokeStack.Return(ReadCompass(store).Enabled);

    /// handle compass, bool
    private static void Compass_SetEnabled(MemoryStore store)
    {
        Compass compass = ReadCompass(store);
        compass.Enabled = store.Read<bool>();
    }

    /// handle compass -> float
    private static void Compass_GetHeadingAccuracy(MemoryStore store) => SharedInvokeStack.Return(ReadCompass(store).HeadingAccuracy);

    /// handle compass -> float
    private static void Compass_GetMagneticHeading(MemoryStore store) => SharedInvokeStack.Return(ReadCompass(store).MagneticHeading);

    /// handle compass -> vector
    private static void Compass_GetRawVector(MemoryStore store) => SharedInvokeStack.Return(ReadCompass(store).RawVector);

    /// handle compass -> double
    private static void Compass_GetTimestamp(MemoryStore store) => SharedInvokeStack.Return(ReadCompass(store).Timestamp);

    /// handle compass -> float
    private static void Compass_GetTrueHeading(MemoryStore store) => SharedInvokeStack.Return(ReadCompass(store).TrueHeading);

    /// <summary>A handle without a compass ends the call.</summary>
    private static Compass ReadCompass(MemoryStore store) => store.ReadManagedObject<CompassWrapper>()!.compass;
}
