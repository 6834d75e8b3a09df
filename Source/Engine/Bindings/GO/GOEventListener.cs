using Engine;

namespace Tulk;

/// <summary>
/// Hidden on every wrapped object: tells the script when the object is enabled, disabled and destroyed. While the
/// bridge is down it neither sends nor logs anything.
/// </summary>
public sealed class GOEventListener : SceneComponent
{
    /// <summary>The wrapper whose listener is being added; none otherwise.</summary>
    private static GameObjectWrapper? context;

    // Not stored state: the copy of a wrapped object gets a wrapper of its own.
    private GameObjectWrapper? go;

    /// <summary>
    /// Gives a wrapper's object its listener. The wrapper has its handle and its twin by then, since the engine calls
    /// the listener while it is being added.
    /// </summary>
    internal static void Apply(GameObjectWrapper proxy)
    {
        GameObject target = proxy.gameObject!;
        var existing = target.GetComponent<GOEventListener>();
        if (existing != null)
        {
            // Copied along with an object that has not been active yet.
            if (existing.go == null)
                existing.go = proxy;
            return;
        }

        GameObjectWrapper? outer = context;
        context = proxy;
        var listener = target.AddComponent<GOEventListener>();
        if (listener != null) // told of its enabling, the script may have destroyed the object
            listener._BindGoWrapper();
        context = outer;
    }

    /// <summary>Reports the object's end and ends its wrapper, as when the engine destroys the object.</summary>
    public void ProcessDestroy()
    {
        GameObjectWrapper? wrapper = go;
        if (wrapper == null || wrapper.destroy_notify)
            return;
        wrapper.destroy_notify = true;
        try
        {
            Send(wrapper, GameObjectEvent.Destroyed);
        }
        finally
        {
            wrapper.Destroy();
            if (ReferenceEquals(go, wrapper)) // told of its end, the script may have asked for the object's twin again
                go = null;
        }
    }

    protected override void Awake()
    {
        HideFlags = HideFlags.HideAndDontSave;
        if (go == null)
            _GetOrAllocObjectWrapper();
    }

    protected override void OnEnable() => Report(GameObjectEvent.Enabled, nameof(OnEnable));

    protected override void OnDisable() => Report(GameObjectEvent.Disabled, nameof(OnDisable));

    protected override void OnDestroy() => ProcessDestroy();

    private void _BindGoWrapper()
    {
        go = context != null ? context : null;
        context = null;
        if (go == null)
            Fail("BindGoWrapper");
    }

    private void _GetOrAllocObjectWrapper()
    {
        if (!ManagedInvokeBridge.setup)
        {
            DestroyImmediate(this);
            return;
        }

        GameObject target = GameObject;
        go = BindingObjectManager.FindWrapper<GameObjectWrapper>(target);
        if (go == null)
            go = new GameObjectWrapper(target);
        if (go == null && this != null) // asked for the twin, the script may have destroyed the object
            Fail("FindGoWrapper");
    }

    private void Fail(string step)
    {
        Log.Error($"GOEventListener::.{step} failed! name :: {Name}!", this);
        DestroyImmediate(this);
    }

    private void Report(GameObjectEvent what, string callback)
    {
        if (!ManagedInvokeBridge.setup)
            return;
        if (go == null)
            Log.Error($"GOEventListener::{callback} failed! go :: {Name}!", this);
        else if (!go.destroy_request_from_native)
            Send(go, what);
    }

    private static void Send(GameObjectWrapper wrapper, GameObjectEvent what)
    {
        if (wrapper.native_token != 0)
            InvokerForScript.GODoEvent(wrapper.native_token, what);
    }
}
