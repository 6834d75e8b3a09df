using Engine;

namespace Tulk.Impl;

/// <summary>Cameras as objects. Their settings are the engine's own matter.</summary>
public static partial class CameraImpl
{
    public static partial void Bind();

    /// handle camera -> int instance id
    private static void Camera_GetInstanceID(MemoryStore store)
    {
        var camera = store.ReadUnityObject<Camera>();
        SharedInvokeStack.Return(camera != null ? camera.InstanceId : 0);
    }

    /// nothing -> twin, or 0
    private static void Camera_GetMain(MemoryStore store) => SharedInvokeStack.Return(Camera.Main.ToNativePointer());

    /// nothing -> twin, or 0
    private static void Camera_GetCurrent(MemoryStore store) => SharedInvokeStack.Return(Camera.Current.ToNativePointer());
}
