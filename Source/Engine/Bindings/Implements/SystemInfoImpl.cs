using Engine;
using Engine.Rendering;

namespace Tulk.Impl;

/// <summary>Facts about the device.</summary>
public static class SystemInfoImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.SystemInfo_SupportsInstancing, SystemInfo_SupportsInstancing);
        ManagedInvokeBridge.Bind(MethodSigCS.SystemInfo_DeviceModel, SystemInfo_DeviceModel);
    }

    private static void SystemInfo_SupportsInstancing(MemoryStore store) =>
        SharedInvokeStack.Return(GraphicsCapabilities.Current.SupportsInstancing);

    private static void SystemInfo_DeviceModel(MemoryStore store) => SharedInvokeStack.Return(DeviceInfo.Current.Model);
}
