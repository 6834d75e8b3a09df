using System.Numerics;
using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>The mouse cursor.</summary>
public static partial class CursorImpl
{
    public static partial void Bind();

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
