/*
 * Answers the script with the clipboard's text, or replaces that text with the string read from
 * the store.
 */
using Engine;

namespace Tulk.Impl;

/// <summary>The system's clipboard.</summary>
public static partial class GUIUtilityImpl
{
    public static partial void Bind();

    /// nothing -> text
    private static void GUIUtility_GetSystemCopyBuffer(MemoryStore store) => SharedInvokeStack.Return(Clipboard.Text);

    /// inline text
    private static void GUIUtility_SetSystemCopyBuffer(MemoryStore store) => Clipboard.Text = store.ReadString();
}
