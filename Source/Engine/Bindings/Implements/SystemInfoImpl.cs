using Engine;
using Engine.Rendering;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Facts about the device.</summary>
public static partial class SystemInfoImpl
{
    public static partial void Bind();

    private static void SystemInfo_SupportsInstancing(MemoryStore store) =>
        SharedInvokeStack.Return(GraphicsCapabilities.Current.SupportsInstancing);

    private static void SystemInfo_DeviceModel(MemoryStore store) => SharedInvokeStack.Return(DeviceInfo.Current.Model);
}
