using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>The mouse cursor.</summary>
public static partial class CursorImpl
{
    public static partial void Bind();

    /// nothing -> int `CursorLockMode`
    private static void Cursor_GetLockState(MemoryStore store) => SharedInvokeStack.Return(Cursor.LockState);

    /// int `CursorLockMode`
    private static void Cursor_SetLockState(MemoryStore store) => Cursor.LockState = store.Read<CursorLockMode>();

    /// nothing -> bool
    private static void Cursor_GetVisible(MemoryStore store) => SharedInvokeStack.Return(Cursor.Visible);

    /// bool
    private static void Cursor_SetVisible(MemoryStore store) => Cursor.Visible = store.Read<bool>();

    // A handle that names no texture changes nothing.
    /// handle texture or 0 for the arrow, vector2 hot spot, int `CursorMode`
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
