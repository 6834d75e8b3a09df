using Engine;

namespace Tulk.Impl;

/// <summary>The system's clipboard.</summary>
public static class GUIUtilityImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.GUIUtility_GetSystemCopyBuffer, GUIUtility_GetSystemCopyBuffer);
        ManagedInvokeBridge.Bind(MethodSigCS.GUIUtility_SetSystemCopyBuffer, GUIUtility_SetSystemCopyBuffer);
    }

    private static void GUIUtility_GetSystemCopyBuffer(MemoryStore store) => SharedInvokeStack.Return(Clipboard.Text);
    private static void GUIUtility_SetSystemCopyBuffer(MemoryStore store) => Clipboard.Text = store.ReadString();
}
