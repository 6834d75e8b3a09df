using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>The device's gyroscope, by its wrapper.</summary>
public static partial class GyroscopeImpl
{
    public static partial void Bind();

    private static void Gyroscope_GetEnabled(MemoryStore store) => SharedInvokeStack.Return(ReadGyroscope(store).Enabled);

    private static void Gyroscope_SetEnabled(MemoryStore store)
    {
        Gyroscope gyroscope = ReadGyroscope(store);
        gyroscope.Enabled = store.Read<bool>();
    }

    private static void Gyroscope_GetRotationRate(MemoryStore store) => SharedInvokeStack.Return(ReadGyroscope(store).RotationRate);

    private static void Gyroscope_GetRotationRateUnbiased(MemoryStore store) =>
        SharedInvokeStack.Return(ReadGyroscope(store).RotationRateUnbiased);

    private static void Gyroscope_GetUpdateInterval(MemoryStore store) => SharedInvokeStack.Return(ReadGyroscope(store).UpdateInterval);

    private static void Gyroscope_SetUpdateInterval(MemoryStore store)
    {
        Gyroscope gyroscope = ReadGyroscope(store);
        gyroscope.UpdateInterval = store.Read<float>();
    }

    private static void Gyroscope_GetAttitude(MemoryStore store) => SharedInvokeStack.Return(ReadGyroscope(store).Attitude);

    private static void Gyroscope_GetGravity(MemoryStore store) => SharedInvokeStack.Return(ReadGyroscope(store).Gravity);

    private static void Gyroscope_GetUserAcceleration(MemoryStore store) => SharedInvokeStack.Return(ReadGyroscope(store).UserAcceleration);

    /// <summary>A handle without a gyroscope ends the call.</summary>
    private static Gyroscope ReadGyroscope(MemoryStore store) => store.ReadManagedObject<GyroscopeWrapper>()!.gyroscope;
}
