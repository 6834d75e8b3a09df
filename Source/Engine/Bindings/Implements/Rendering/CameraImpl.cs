using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Cameras as objects. Their settings are the engine's own matter.</summary>
public static partial class CameraImpl
{
    public static partial void Bind();

    private static void Camera_GetInstanceID(MemoryStore store)
    {
        var camera = store.ReadUnityObject<Camera>();
        SharedInvokeStack.Return(camera != null ? camera.InstanceId : 0);
    }

    private static void Camera_GetMain(MemoryStore store) => SharedInvokeStack.Return(Camera.Main.ToNativePointer());

    private static void Camera_GetCurrent(MemoryStore store) => SharedInvokeStack.Return(Camera.Current.ToNativePointer());
}
