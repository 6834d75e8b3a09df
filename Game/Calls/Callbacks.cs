using Game.Client;

namespace Game.Calls;

/// <summary>
/// What the system calls back by token. It never takes a listener away again, so tokens are not used twice while a
/// game runs.
/// </summary>
internal static class Callbacks
{
    private static readonly List<Handler> s_handlers = [];

    private delegate void Handler(ref MessageReader arguments);

    public static int Add(Action listener) => Keep((ref MessageReader _) => listener());

    public static int Add<T>(Action<T> listener) where T : unmanaged => Keep((ref MessageReader arguments) => listener(arguments.Read<T>()));

    public static int AddForText(Action<string>? listener) => Keep((ref MessageReader arguments) => listener?.Invoke(arguments.ReadText()));

    /// <summary>Takes the arguments of the system's call <c>CallbackInvokeManaged</c>.</summary>
    public static void Serve(ref MessageReader arguments) => s_handlers[arguments.Read<int>()](ref arguments);

    /// <summary>A new game knows nothing of the last one.</summary>
    public static void Reset() => s_handlers.Clear();

    private static int Keep(Handler handler)
    {
        s_handlers.Add(handler);
        return s_handlers.Count - 1;
    }
}
