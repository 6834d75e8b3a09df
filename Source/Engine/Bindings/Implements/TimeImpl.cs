using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>How fast game time runs.</summary>
public static partial class TimeImpl
{
    public static partial void Bind();

    private static void Time_SetScale(MemoryStore store) => Time.TimeScale = store.Read<float>();

    private static void Time_GetScale(MemoryStore store) => SharedInvokeStack.Return(Time.TimeScale);
}
