using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>The mouse cursor.</summary>
public static class CursorImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Cursor_GetLockState, Cursor_GetLockState);
        ManagedInvokeBridge.Bind(MethodSigCS.Cursor_SetLockState, Cursor_SetLockState);
        ManagedInvokeBridge.Bind(MethodSigCS.Cursor_GetVisible, Cursor_GetVisible);
        ManagedInvokeBridge.Bind(MethodSigCS.Cursor_SetVisible, Cursor_SetVisible);
        ManagedInvokeBridge.Bind(MethodSigCS.Cursor_SetCursor, Cursor_SetCursor);
    }

    private static void Cursor_GetLockState(MemoryStore store) => SharedInvokeStack.Return(Cursor.LockState);

    private static void Cursor_SetLockState(MemoryStore store) => Cursor.LockState = store.Read<CursorLockMode>();

    private static void Cursor_GetVisible(MemoryStore store) => SharedInvokeStack.Return(Cursor.Visible);

    private static void Cursor_SetVisible(MemoryStore store) => Cursor.Visible = store.Read<bool>();

    // Texture handle, hotspot, mode. Handle 0 gives the arrow back; one that names no texture changes nothing.
    private static void Cursor_SetCursor(MemoryStore store)
    {
        int handle = store.Read<int>();
        var hotspot = store.Read<Vector2>();
        var mode = store.Read<CursorMode>();

        var wrapper = BindingObjectManager.Find<Texture2DWrapper>(handle);
        if (wrapper != null)
            Cursor.SetImage(wrapper.texture2D, hotspot, mode);
        else if (handle == 0)
            Cursor.SetImage(null, hotspot, mode);
    }
}
