using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>An object of a scene: a name, a place in the tree, and components.</summary>
public sealed class GameObject : EngineObject
{
    public const string Untagged = "Untagged";

    /// <summary>How often what is hung into a tree that is being destroyed may bring more as it ends.</summary>
    private const int MostGenerations = 10;

    /// <summary>
    /// The objects that have been switched and whose components still have to be told, from the upper ones down. A call
    /// inside a callback adds its own behind those of the calls around it, and takes them away again.
    /// </summary>
    private static readonly List<GameObject> Changed = [];

    private readonly List<Component> _components = [];
    private Transform _transform;
    private int _layer;

    /// <summary>A new active object at the root of the active scene.</summary>
    public GameObject(string name = "GameObject", params ReadOnlySpan<Type> components)
        : this(name, SceneManager.ActiveState)
    {
        Scene!.Roots.Add(this);
        ActiveInHierarchy = true;
        foreach (Type type in components)
            AddComponent(type);
    }

    private GameObject(string name, SceneState? scene)
    {
        base.Name = name;
        Scene = scene;
        _transform = new Transform();
        _transform.AttachTo(this);
        _components.Add(_transform);
    }

    /// <summary>
    /// An object outside every scene: it is never found, never runs and is never drawn. Instantiating it gives a
    /// normal object. Its components are added in the same way as to any other.
    /// </summary>
    public static GameObject CreateTemplate(string name) => new(name, scene: null);

    public Transform Transform
    {
        get
        {
            ThrowIfDestroyed();
            return _transform;
        }
    }

    /// <summary>Grows whenever some object gets another layer, for who keeps copies of layers.</summary>
    internal static uint LayerChanges { get; private set; }

    /// <summary>0 to 31; the names stand in <see cref="Layers"/>.</summary>
    public int Layer
    {
        get
        {
            ThrowIfDestroyed();
            return _layer;
        }
        set
        {
            ThrowIfDestroyed();
            if ((uint)value > 31)
                throw new ArgumentOutOfRangeException(nameof(value), value, "A layer is a number from 0 to 31.");
            _layer = value;
            LayerChanges++;
        }
    }

    /// <summary>The same for all scenes: only an editor keeps some of them from its cameras.</summary>
    public ulong SceneCullingMask => ulong.MaxValue;

    public string Tag
    {
        get
        {
            ThrowIfDestroyed();
            return field;
        }
        set
        {
            ThrowIfDestroyed();
            field = string.IsNullOrEmpty(value) ? Untagged : value;
        }
    } = Untagged;

    /// <summary>Only stored: nothing is baked at run time.</summary>
    public bool IsStatic { get; set; }

    /// <summary>The object's own flag; its ancestors may still keep it inactive.</summary>
    public bool ActiveSelf { get; private set; } = true;

    public bool ActiveInHierarchy { get; private set; }

    public bool IsTemplate => Scene is null;

    /// <summary>The scene that holds the object; null for a template.</summary>
    internal SceneState? Scene { get; private set; }

    /// <summary>Transform first, the others in order of adding.</summary>
    internal List<Component> ComponentList => _components;

    /// <summary>The components that hear of contacts; null as long as there was none.</summary>
    internal List<SceneComponent>? ContactListeners { get; set; }

    /// <summary>The object is being destroyed: its last callbacks run.</summary>
    public bool IsEnding { get; private set; }

    /// <summary>The files whose assets stay in memory while this object lives. Null when it uses none.</summary>
    private List<AssetFile>? _keptFiles;

    public void SetActive(bool active)
    {
        ThrowIfDestroyed();
        if (ActiveSelf == active)
            return;
        ActiveSelf = active;
        RefreshActive();
    }

    public T? AddComponent<T>() where T : Component => (T?)AddComponent(typeof(T));

    /// <summary>
    /// Adds a component, with those that it requires before it. Null, with an error in the log, when the type is
    /// not one that can be added here.
    /// </summary>
    public Component? AddComponent(Type type)
    {
        ThrowIfDestroyed();
        if (!typeof(Component).IsAssignableFrom(type) || type.IsAbstract || type == typeof(Transform))
        {
            Log.Error($"Can't add component because '{type.Name}' is not a component that can be added.", this);
            return null;
        }
        ComponentRules rules = ComponentRules.Of(type);
        if (rules.IsSingle && GetComponent(type) != null)
        {
            Log.Error($"Can't add component '{type.Name}' to {Name} because it contains one already.", this);
            return null;
        }

        foreach (Type required in rules.Required)
        {
            if (GetComponent(required) == null)
                AddComponent(required);
        }

        if (typeof(Transform).IsAssignableFrom(type))
            return MatchTransform(type);
        Component component = AttachAsleep(type);
        Lifecycle.RefreshEnabled(component);
        return component;
    }

    public T? GetComponent<T>() where T : class
    {
        ThrowIfDestroyed();
        foreach (Component component in _components)
        {
            if (component is T match)
                return match;
        }
        return null;
    }

    public Component? GetComponent(Type type)
    {
        ThrowIfDestroyed();
        foreach (Component component in _components)
        {
            if (type.IsInstanceOfType(component))
                return component;
        }
        return null;
    }

    public bool TryGetComponent<T>([NotNullWhen(true)] out T? component) where T : class
    {
        component = GetComponent<T>();
        return component is not null;
    }

    /// <summary>Appends all components that are of a type, transform first, the others in order of adding.</summary>
    public void GetComponents<T>(List<T> results) where T : class
    {
        ThrowIfDestroyed();
        foreach (Component component in _components)
        {
            if (component is T match)
                results.Add(match);
        }
    }

    public void GetComponents(Type type, List<Component> results)
    {
        ThrowIfDestroyed();
        foreach (Component component in _components)
        {
            if (type.IsInstanceOfType(component))
                results.Add(component);
        }
    }

    /// <summary>The first match on this object, else in its subtree, depth first.</summary>
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        ThrowIfDestroyed();
        if ((includeInactive || ActiveInHierarchy) && GetComponent<T>() is { } own)
            return own;
        foreach (Transform child in _transform)
        {
            if (child.GameObject.GetComponentInChildren<T>(includeInactive) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Appends the matches of this object, then those of its subtree, depth first.</summary>
    public void GetComponentsInChildren<T>(List<T> results, bool includeInactive = false) where T : class
    {
        ThrowIfDestroyed();
        if (includeInactive || ActiveInHierarchy)
            GetComponents(results);
        foreach (Transform child in _transform)
            child.GameObject.GetComponentsInChildren(results, includeInactive);
    }

    /// <summary>The first match on this object or its nearest ancestor that has one.</summary>
    public T? GetComponentInParent<T>(bool includeInactive = false) where T : class
    {
        ThrowIfDestroyed();
        for (Transform? level = _transform; level is not null; level = level.Parent)
        {
            if ((includeInactive || level.GameObject.ActiveInHierarchy) && level.GameObject.GetComponent<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>
    /// An active object by name, or by a path of names with slashes between; a leading slash stands for the root.
    /// </summary>
    public static GameObject? Find(string nameOrPath) => SceneManager.FindActive(nameOrPath);

    public static GameObject? FindWithTag(string tag) => SceneManager.ActiveObjects().FirstOrDefault(o => o.Tag == tag);

    public static GameObject[] FindGameObjectsWithTag(string tag) => [.. SceneManager.ActiveObjects().Where(o => o.Tag == tag)];

    /// <summary>A component that is attached but does not run yet.</summary>
    internal Component AttachAsleep(Type type)
    {
        var component = (Component)Activator.CreateInstance(type, nonPublic: true)!;
        component.AttachTo(this);
        _components.Add(component);
        return component;
    }

    /// <summary>Makes sure that the object's transform is of a type; one of another type is replaced, pose and children kept.</summary>
    internal Transform MatchTransform(Type type)
    {
        if (_transform.GetType() == type)
            return _transform;
        Transform old = _transform;
        var replacement = (Transform)Activator.CreateInstance(type, nonPublic: true)!;
        replacement.AttachTo(this);
        _components[0] = replacement;
        _transform = replacement;
        replacement.TakeOver(old);
        old.MarkGone();
        Lifecycle.RefreshEnabled(replacement);
        return replacement;
    }

    internal void Detach(Component component) => _components.Remove(component);

    /// <summary>An object with the same own settings, outside every scene and without components or children.</summary>
    internal GameObject CopyShell() => new(Name, scene: null)
    {
        Layer = Layer,
        Tag = Tag,
        IsStatic = IsStatic,
        HideFlags = HideFlags,
        ActiveSelf = ActiveSelf,
    };

    /// <summary>Keeps the assets of a file until this object ends.</summary>
    internal void KeepAssets(AssetFile file)
    {
        if (_keptFiles is null || !_keptFiles.Contains(file))
            (_keptFiles ??= []).Add(file.UseAgain());
    }

    /// <summary>Puts a tree made outside the scenes under a parent, or at the active scene's root, and wakes it.</summary>
    internal void Place(Transform? parent, bool worldPositionStays)
    {
        _transform.RefreshRects();
        if (parent != null)
        {
            _transform.SetParent(parent, worldPositionStays);
            return;
        }
        MoveToScene(SceneManager.ActiveState);
        Scene!.Roots.Add(this);
        _transform.RefreshRects(); // those that go by the screen do so in a scene only
        RefreshActive();
    }

    /// <summary>Notes the scene of a whole subtree. Root lists are the caller's business.</summary>
    internal void MoveToScene(SceneState? scene)
    {
        if (ReferenceEquals(Scene, scene))
            return;
        Scene = scene;
        foreach (Transform child in _transform)
            child.GameObject.MoveToScene(scene);
    }

    /// <summary>Brings the subtree's state in line with the flags above it; callbacks run inside.</summary>
    internal void RefreshActive()
    {
        int first = Changed.Count;
        MarkActive();
        TellChanged(first);
    }

    /// <summary>The same for objects that wake together: each finds all the others awake.</summary>
    internal static void RefreshActive(ReadOnlySpan<GameObject> roots)
    {
        int first = Changed.Count;
        foreach (GameObject root in roots)
            root.MarkActive();
        TellChanged(first);
    }

    private void MarkActive()
    {
        if (IsEnding)
            return;
        Transform? parent = _transform.Parent;
        bool active = ActiveSelf && Scene is not null && (parent is null || parent.GameObject.ActiveInHierarchy);
        if (active == ActiveInHierarchy)
            return;
        ActiveInHierarchy = active;
        Changed.Add(this);
        foreach (Transform child in _transform)
            child.GameObject.MarkActive();
    }

    /// <summary>
    /// Callbacks may switch, move or destroy any of the objects meanwhile: each component is brought to the state that its
    /// object has by then.
    /// </summary>
    private static void TellChanged(int first)
    {
        int end = Changed.Count;
        for (int i = first; i < end; i++)
        {
            using var components = Snapshot<Component>.Of(Changed[i]._components);
            foreach (Component component in components.Items)
            {
                if (!component.IsDestroyed)
                    Lifecycle.RefreshEnabled(component);
            }
        }
        Changed.RemoveRange(first, end - first);
    }

    private protected override void DestroyNow()
    {
        if (IsEnding)
            return; // an outer call is destroying the tree that holds this object

        // What callbacks hang below the tree meanwhile goes with it, and so does what they hang there as that ends.
        for (int generation = 0; MarkEnding(); generation++)
        {
            if (generation > MostGenerations)
            {
                Log.Warning($"As {Name} is destroyed, each object that ends below it brings another: the last one ends without a word.", this);
                break;
            }
            EndTree(Lifecycle.RefreshEnabled);
            EndTree(Lifecycle.End);
        }
        _transform.LeaveTree();
        MarkTreeDestroyed();
    }

    /// <summary>True when there is an object in the tree that was not ending yet.</summary>
    private bool MarkEnding()
    {
        bool isNew = !IsEnding;
        IsEnding = true;
        ActiveInHierarchy = false;
        foreach (Transform child in _transform.ChildList)
            isNew |= child.GameObjectOrNull!.MarkEnding(); // a callback may have destroyed the whole tree already
        return isNew;
    }

    /// <summary>Takes a step of the end with each component, from the root down. Callbacks may change the tree meanwhile.</summary>
    private void EndTree(Action<Component> step)
    {
        using (var components = Snapshot<Component>.Of(_components))
        {
            foreach (Component component in components.Items)
            {
                if (!component.IsDestroyed)
                    step(component);
            }
        }
        using var children = Snapshot<Transform>.Of(_transform.ChildList);
        foreach (Transform child in children.Items)
        {
            if (!child.IsDestroyed && child.GameObject.IsEnding)
                child.GameObject.EndTree(step);
        }
    }

    private void MarkTreeDestroyed()
    {
        foreach (Transform child in _transform.ChildList)
            child.GameObjectOrNull!.MarkTreeDestroyed();
        foreach (Component component in _components)
            component.MarkGone();
        MarkDestroyed();
        _keptFiles?.ForEach(static file => file.Release());
        _keptFiles = null;
    }
}
