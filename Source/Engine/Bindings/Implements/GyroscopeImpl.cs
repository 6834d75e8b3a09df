using Engine;

namespace Tulk.Impl;

/// <summary>The device's gyroscope, by its wrapper.</summary>
public static partial class GyroscopeImpl
{
    public static partial void Bind();

    /// handle gyroscope -> bool
    private static void Gyroscope_GetEnabled(MemoryStore store) => SharedInvokeStack.Return(ReadGyroscope(store).Enabled);

    /// handle gyroscope, bool
    private static void Gyroscope_SetEnabled(MemoryStore store)
    {
        Gyroscope gyroscope = ReadGyroscope(store);
        gyroscope.Enabled = store.Read<bool>();
    }

    /// handle gyroscope -> vector
    private static void Gyroscope_GetRotationRate(MemoryStore store) => SharedInvokeStack.Return(ReadGyroscope(store).RotationRate);

    /// handle gyroscope -> vector
    private static void Gyroscope_GetRotationRateUnbiased(MemoryStore store) =>
        SharedInvokeStack.Return(ReadGyroscope(store).RotationRateUnbiased);

    /// handle gyroscope -> float
    private static void Gyroscope_GetUpdateInterval(MemoryStore store) => SharedInvokeStack.Return(ReadGyroscope(store).UpdateInterval);

    /// handle gyroscope, float
    private static void Gyroscope_SetUpdateInterval(MemoryStore store)
    {
        Gyroscope gyroscope = ReadGyroscope(store);
        gyroscope.UpdateInterval = store.Read<float>();
    }

    /// handle gyroscope -> quaternion
    private static void Gyroscope_GetAttitude(MemoryStore store) => SharedInvokeStack.Return(ReadGyroscope(store).Attitude);

    /// handle gyroscope -> vector
    private static void Gyroscope_GetGravity(MemoryStore store) => SharedInvokeStack.Return(ReadGyroscope(store).Gravity);

    /// handle gyroscope -> vector
    private static void Gyroscope_GetUserAcceleration(MemoryStore store) => SharedInvokeStack.Return(ReadGyroscope(store).UserAcceleration);

    /// <summary>A handle without a gyroscope ends the call.</summary>
    private static Gyroscope ReadGyroscope(MemoryStore store) => store.ReadManagedObject<GyroscopeWrapper>()!.gyroscope;
}
