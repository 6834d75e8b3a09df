namespace Tulk;

/// <summary>
/// A callback that the script has registered under a number of its own choice. It falls silent when that script ends:
/// the next one may mean something else by the same number.
/// </summary>
internal sealed class ScriptCallback(int token)
{
    private readonly int _session = ManagedInvokeBridge.session;

    internal void Invoke()
    {
        if (ManagedInvokeBridge.IsSession(_session))
            InvokerForScript.CallbackInvokeManaged(token);
    }

    internal void Invoke<T>(T argument) where T : unmanaged
    {
        if (ManagedInvokeBridge.IsSession(_session))
            InvokerForScript.CallbackInvokeManaged(token, argument, static (store, value) => store.Write(value));
    }

    internal void InvokeWithText(string text)
    {
        if (ManagedInvokeBridge.IsSession(_session))
            InvokerForScript.CallbackInvokeManaged(token, text, static (store, value) => store.Write(value));
    }

    /// <summary>Hands an object over. Its twin is made before the call is begun, since that is a call as well.</summary>
    internal void Invoke<T>(T subject, Func<T, LongPtr> toPointer)
    {
        if (ManagedInvokeBridge.IsSession(_session))
            Invoke(toPointer(subject));
    }
}
