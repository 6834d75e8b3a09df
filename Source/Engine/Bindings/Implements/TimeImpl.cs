using Engine;

namespace Tulk.Impl;

/// <summary>How fast game time runs.</summary>
public static partial class TimeImpl
{
    public static partial void Bind();

    /// float time scale
    private static void Time_SetScale(MemoryStore store) => Time.TimeScale = store.Read<float>();

    /// nothing -> float
    private static void Time_GetScale(MemoryStore store) => SharedInvokeStack.Return(Time.TimeScale);
}
