namespace Tulk;

/// <summary>The life of the program, and callbacks that the script has registered.</summary>
public static unsafe partial class InvokerForScript
{
    public static void ApplicationStart()
    {
        EngineConfig.Serialize(Begin(MethodSigScript.ApplicationStart));
        PushInvoke();
    }

    public static void ApplicationStop() => Notify(MethodSigScript.ApplicationStop);

    public static void OnEngineTick() => Notify(MethodSigScript.OnEngineTick);

    public static void OnEngineLateTick() => Notify(MethodSigScript.OnEngineLateTick);

    public static void OnEnginePauseStateChanged(bool pause)
    {
        Begin(MethodSigScript.OnEnginePauseChanged).Write(pause);
        PushInvoke();
    }

    /// <summary><paramref name="writer"/> appends the event's arguments; it must not call the script itself.</summary>
    public static void CallbackInvokeManaged(int token, Action<MemoryStore>? writer = null) =>
        CallbackInvokeManaged(token, writer, static (store, write) => write?.Invoke(store));

    /// <summary>The same without a closure, for events that come in every frame.</summary>
    public static void CallbackInvokeManaged<T>(int token, T argument, Action<MemoryStore, T> writer)
    {
        MemoryStore store = Begin(MethodSigScript.CallbackInvokeManaged);
        store.Write(token);
        writer(store, argument);
        PushInvoke();
    }

    private static void Notify(MethodSigScript id)
    {
        Begin(id);
        PushInvoke();
    }
}
