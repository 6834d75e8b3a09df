namespace Engine;

/// <summary>The loaded scenes. There is always at least one; one of them is active and gets new objects.</summary>
public static partial class SceneManager
{
    private static readonly List<SceneState> Scenes = [];

    /// <summary>Holds the objects that survive scene changes. It is never listed and never unloaded.</summary>
    private static readonly SceneState Survivors = new(-1, "DontDestroyOnLoad", "");
    private static int _lastHandle;
    private static SceneState _active = Add("");

    public static Scene ActiveScene => new(_active.Handle);

    /// <summary>All scenes, those that are still loading included.</summary>
    public static int Count => Scenes.Count;

    public static int LoadedCount => Scenes.Count(static s => s.IsLoaded);

    /// <summary>The scenes in the order in which they were made or asked for.</summary>
    public static Scene SceneAt(int index) => (uint)index < Scenes.Count
        ? new Scene(Scenes[index].Handle)
        : throw new ArgumentOutOfRangeException(nameof(index), index, $"There are {Scenes.Count} scenes.");

    /// <summary>A scene that is not there gives no scene, as below.</summary>
    public static Scene FindByName(string name) => new(Scenes.Find(s => s.Name == name)?.Handle ?? 0);

    public static Scene FindByPath(string path) => new(Scenes.Find(s => s.Path.Length > 0 && s.Path == path)?.Handle ?? 0);

    /// <summary>No scene for a template.</summary>
    public static Scene SceneOf(GameObject gameObject) => new(gameObject.Scene?.Handle ?? 0);

    /// <summary>The components of a type, enabled or not, on the active objects of all scenes, in the order of the hierarchy.</summary>
    public static List<T> FindActiveComponents<T>() where T : class => [.. ActiveObjects().SelectMany(static o => o.ComponentList.OfType<T>())];

    /// <summary>False for a scene that is not loaded.</summary>
    public static bool SetActive(Scene scene)
    {
        if (FindState(scene.Handle) is not { IsLoaded: true } state || ReferenceEquals(state, Survivors))
            return false;
        Activate(state);
        return true;
    }

    /// <summary>False for an empty name, and for one that a scene has.</summary>
    public static bool CanCreate(string name) => !string.IsNullOrEmpty(name) && !FindByName(name).IsValid;

    /// <summary>A new empty scene beside the others. It does not become active.</summary>
    public static Scene Create(string name, LocalPhysicsMode physics = LocalPhysicsMode.None)
    {
        if (!CanCreate(name))
            throw new ArgumentException(string.IsNullOrEmpty(name) ? "A scene needs a name." : $"A scene with the name '{name}' exists already.", nameof(name));
        return new Scene(Add(name, "", physics).Handle);
    }

    /// <summary>Moves all objects of one scene to another; the emptied one ends.</summary>
    public static void Merge(Scene source, Scene destination)
    {
        SceneState from = Loaded(source, nameof(source));
        SceneState to = Loaded(destination, nameof(destination));
        if (ReferenceEquals(from, to))
            throw new ArgumentException("A scene cannot be merged with itself.", nameof(destination));
        foreach (GameObject root in from.Roots)
        {
            root.MoveToScene(to);
            to.Roots.Add(root);
        }
        from.Roots.Clear();
        to.Files.AddRange(from.Files);
        from.Files.Clear();
        if (ReferenceEquals(_active, from))
            Activate(to);
        Scenes.Remove(from);
    }

    /// <summary>Moves a root object with all below it.</summary>
    public static void MoveToScene(GameObject root, Scene destination)
    {
        if (root == null)
            throw new ArgumentNullException(nameof(root));
        if (root.Transform.Parent != null || root.IsTemplate)
            throw new ArgumentException($"{root.Name} is no root of a scene.", nameof(root));
        SceneState to = Loaded(destination, nameof(destination));
        if (!ReferenceEquals(root.Scene, to))
            MoveRoot(root, to);
    }

    internal static SceneState ActiveState => _active;

    internal static SceneState? FindState(int handle)
    {
        foreach (SceneState state in Scenes)
        {
            if (state.Handle == handle)
                return state;
        }
        return handle == Survivors.Handle ? Survivors : null;
    }

    internal static void KeepAcrossScenes(GameObject root)
    {
        if (ReferenceEquals(root.Scene, Survivors) || root.IsTemplate)
            return;
        MoveRoot(root, Survivors);
    }

    private static void MoveRoot(GameObject root, SceneState target)
    {
        root.Scene!.Roots.Remove(root);
        root.MoveToScene(target);
        target.Roots.Add(root);
    }

    internal static IEnumerable<GameObject> ActiveObjects()
    {
        foreach (SceneState scene in Scenes.Append(Survivors))
        {
            foreach (GameObject root in scene.VisibleRoots)
            {
                foreach (GameObject found in ActiveIn(root))
                    yield return found;
            }
        }
    }

    internal static GameObject? FindActive(string nameOrPath)
    {
        bool fromRoot = nameOrPath.StartsWith('/');
        string[] parts = nameOrPath.Split('/', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length == 0)
            return null;
        foreach (GameObject start in ActiveObjects())
        {
            if (start.Name == parts[0] && !(fromRoot && start.Transform.Parent != null) && FindActiveBelow(start, parts.AsSpan(1)) is { } found)
                return found;
        }
        return null;
    }

    private static GameObject? FindActiveBelow(GameObject level, ReadOnlySpan<string> path)
    {
        if (path.IsEmpty)
            return level;
        foreach (Transform child in level.Transform)
        {
            if (child.GameObject.ActiveSelf && child.Name == path[0] && FindActiveBelow(child.GameObject, path[1..]) is { } found)
                return found;
        }
        return null;
    }

    private static SceneState Add(string name, string path = "", LocalPhysicsMode physics = LocalPhysicsMode.None)
    {
        var scene = new SceneState(++_lastHandle, name, path) { LocalPhysics = physics };
        Scenes.Add(scene);
        return scene;
    }

    /// <summary>New objects go there from now on, and its light is everybody's.</summary>
    private static void Activate(SceneState state)
    {
        LightingPlan? old = _active.Lighting;
        _active = state;
        if (state.Lighting is { } lighting)
            lighting.Apply();
        else if (old is not null)
            LightingPlan.Reset();
    }

    private static SceneState Loaded(Scene scene, string argument) =>
        FindState(scene.Handle) is { IsLoaded: true } state ? state : throw new ArgumentException("The scene is not loaded.", argument);

    private static IEnumerable<GameObject> ActiveIn(GameObject root)
    {
        if (!root.ActiveInHierarchy)
            yield break;
        yield return root;
        foreach (Transform child in root.Transform.ChildList)
        {
            foreach (GameObject found in ActiveIn(child.GameObject))
                yield return found;
        }
    }
}
