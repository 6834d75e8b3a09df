using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>The system's clipboard.</summary>
public static partial class GUIUtilityImpl
{
    public static partial void Bind();

    private static void GUIUtility_GetSystemCopyBuffer(MemoryStore store) => SharedInvokeStack.Return(Clipboard.Text);
    private static void GUIUtility_SetSystemCopyBuffer(MemoryStore store) => Clipboard.Text = store.ReadString();
}
