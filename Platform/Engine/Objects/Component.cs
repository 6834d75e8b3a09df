namespace Engine;

/// <summary>
/// A part of a scene object. The engine makes and attaches components: constructors must not touch the scene.
/// </summary>
/// <remarks>
/// Callbacks run synchronously inside the call that causes them. One that raises an error is logged and does not
/// keep the others from running.
/// </remarks>
public abstract class Component : EngineObject
{
    private GameObject? _gameObject;
    [Serialized] private bool _enabled = true;

    /// <summary>Where the component is in its life, apart from the flags that the user sets.</summary>
    internal bool HasWoken;
    internal bool HasEnabled;
    internal bool HasEnded;

    /// <summary>After the last callback of any component: who keeps it can let go of it, and of all that it leads to.</summary>
    public static event Action<Component>? Destroyed;

    public GameObject GameObject
    {
        get
        {
            ThrowIfDestroyed();
            return _gameObject!;
        }
    }

    public Transform Transform => GameObject.Transform;

    /// <summary>A component bears the name of its scene object.</summary>
    public override string Name
    {
        get => GameObject.Name;
        set => GameObject.Name = value;
    }

    /// <summary>For code that must also work on a destroyed component.</summary>
    internal GameObject? GameObjectOrNull => _gameObject;

    /// <summary>
    /// The enabled flag of the kinds that have one (behaviours, renderers, colliders ...); the others keep it true.
    /// </summary>
    private protected bool EnabledFlag
    {
        get
        {
            ThrowIfDestroyed();
            return _enabled;
        }
        set
        {
            ThrowIfDestroyed();
            if (_enabled == value)
                return;
            _enabled = value;
            Lifecycle.RefreshEnabled(this);
        }
    }

    internal bool WantsEnabled => _enabled;

    public T? GetComponent<T>() where T : class => GameObject.GetComponent<T>();

    internal void AttachTo(GameObject gameObject) => _gameObject = gameObject;

    private protected override void DestroyNow()
    {
        if (this is Transform)
            throw new InvalidOperationException("A transform ends with its scene object.");
        Lifecycle.End(this);
        _gameObject!.Detach(this);
        MarkGone();
    }

    /// <summary>After the last callback.</summary>
    internal void MarkGone()
    {
        MarkDestroyed();
        Destroyed?.Invoke(this);
    }

    /// <summary>Once, when the object is active in the hierarchy for the first time.</summary>
    protected virtual void Awake()
    {
    }

    /// <summary>Each time the component becomes enabled on an active object.</summary>
    protected virtual void OnEnable()
    {
    }

    protected virtual void OnDisable()
    {
    }

    /// <summary>Also reaches components that never woke.</summary>
    protected virtual void OnDestroy()
    {
    }

    /// <summary>The object has another parent, or one of its ancestors has.</summary>
    protected virtual void OnTransformParentChanged()
    {
    }

    internal void CallAwake() => Awake();

    internal void CallOnEnable() => OnEnable();

    internal void CallOnDisable() => OnDisable();

    internal void CallOnDestroy() => OnDestroy();

    internal void CallOnTransformParentChanged() => OnTransformParentChanged();
}
