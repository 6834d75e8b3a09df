using Engine;

namespace Tulk.Impl;

/// <summary>The device's gyroscope, by its wrapper.</summary>
public static class GyroscopeImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Gyroscope_GetEnabled, Gyroscope_GetEnabled);
        ManagedInvokeBridge.Bind(MethodSigCS.Gyroscope_SetEnabled, Gyroscope_SetEnabled);
        ManagedInvokeBridge.Bind(MethodSigCS.Gyroscope_GetRotationRate, Gyroscope_GetRotationRate);
        ManagedInvokeBridge.Bind(MethodSigCS.Gyroscope_GetRotationRateUnbiased, Gyroscope_GetRotationRateUnbiased);
        ManagedInvokeBridge.Bind(MethodSigCS.Gyroscope_GetUpdateInterval, Gyroscope_GetUpdateInterval);
        ManagedInvokeBridge.Bind(MethodSigCS.Gyroscope_SetUpdateInterval, Gyroscope_SetUpdateInterval);
        ManagedInvokeBridge.Bind(MethodSigCS.Gyroscope_GetAttitude, Gyroscope_GetAttitude);
        ManagedInvokeBridge.Bind(MethodSigCS.Gyroscope_GetGravity, Gyroscope_GetGravity);
        ManagedInvokeBridge.Bind(MethodSigCS.Gyroscope_GetUserAcceleration, Gyroscope_GetUserAcceleration);
    }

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
