namespace Engine;

/// <summary>The loaded scenes. There is always at least one; one of them is active and gets new objects.</summary>
public static partial class SceneManager
{
    private static readonly List<SceneState> Scenes = [];

    /// <summary>Holds the objects that survive scene changes. It is never listed and never unloaded.</summary>
    private static readonly SceneState Survivors = new(-1, "DontDestroyOnLoad", "");
    private static int _lastHandle;
    private static SceneState _active = Create("");

    public static Scene ActiveScene => new(_active.Handle);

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
        root.Scene!.Roots.Remove(root);
        root.MoveToScene(Survivors);
        Survivors.Roots.Add(root);
    }

    internal static IEnumerable<GameObject> ActiveObjects()
    {
        foreach (SceneState scene in Scenes.Append(Survivors))
        {
            foreach (GameObject root in scene.Roots)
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
            if (start.Name != parts[0] || fromRoot && start.Transform.Parent is not null)
                continue;
            Transform? end = parts.Length == 1 ? start.Transform : start.Transform.Find(string.Join('/', parts, 1, parts.Length - 1));
            if (end is not null && end.GameObject.ActiveInHierarchy)
                return end.GameObject;
        }
        return null;
    }

    private static SceneState Create(string name, string path = "")
    {
        var scene = new SceneState(++_lastHandle, name, path);
        Scenes.Add(scene);
        return scene;
    }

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
