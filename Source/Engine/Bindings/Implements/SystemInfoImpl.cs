/*
 * Answers script questions about the device by reading the current graphics capabilities or device
 * info afresh at each call and returning the value through SharedInvokeStack.
 */
using Engine;
using Engine.Rendering;

namespace Tulk.Impl;

/// <summary>Facts about the device.</summary>
public static partial class SystemInfoImpl
{
    public static partial void Bind();

    /// nothing -> bool
    private static void SystemInfo_SupportsInstancing(MemoryStore store) =>
        SharedInvokeStack.Return(GraphicsCapabilities.Current.SupportsInstancing);

    /// nothing -> text
    private static void SystemInfo_DeviceModel(MemoryStore store) => SharedInvokeStack.Return(DeviceInfo.Current.Model);
}
