using Engine;

namespace Tulk.Impl;

/// <summary>Cameras as objects. Their settings are the engine's own matter.</summary>
public static class CameraImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Camera_GetInstanceID, Camera_GetInstanceID);
        ManagedInvokeBridge.Bind(MethodSigCS.Camera_GetMain, Camera_GetMain);
        ManagedInvokeBridge.Bind(MethodSigCS.Camera_GetCurrent, Camera_GetCurrent);
    }

    private static void Camera_GetInstanceID(MemoryStore store)
    {
        var camera = store.ReadUnityObject<Camera>();
        SharedInvokeStack.Return(camera != null ? camera.InstanceId : 0);
    }

    private static void Camera_GetMain(MemoryStore store) => SharedInvokeStack.Return(Camera.Main.ToNativePointer());

    private static void Camera_GetCurrent(MemoryStore store) => SharedInvokeStack.Return(Camera.Current.ToNativePointer());
}
