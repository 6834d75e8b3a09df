using Engine;

namespace Tulk.Impl;

/// <summary>How fast game time runs.</summary>
public static class TimeImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Time_SetScale, Time_SetScale);
        ManagedInvokeBridge.Bind(MethodSigCS.Time_GetScale, Time_GetScale);
    }

    private static void Time_SetScale(MemoryStore store) => Time.TimeScale = store.Read<float>();

    private static void Time_GetScale(MemoryStore store) => SharedInvokeStack.Return(Time.TimeScale);
}
