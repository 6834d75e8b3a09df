using System.Collections;
using Engine;

namespace Tulk.Impl;

/// <summary>
/// Loads and unloads scenes in the background and reports how far they are. Remembers the scenes that were loaded by
/// key: the next load by key that replaces scenes unloads them. Main thread only.
/// </summary>
public sealed class SceneAsyncProcessor : SceneComponent
{
    private static GameObject? _root;
    private static SceneAsyncProcessor? _inst;
    private static readonly Dictionary<Scene, SceneInstance> _sceneInstMap = [];

    /// <summary>The scenes that were asked for by key and are not there yet.</summary>
    private static readonly Dictionary<Scene, SceneInstance> _arriving = [];

    private readonly List<Work> _running = [];

    /// <summary>The component that runs the reports, on a hidden object that survives scene changes.</summary>
    public static SceneAsyncProcessor Prepare()
    {
        if (_inst != null)
            return _inst;
        _root = new GameObject("CoroutineRunner") { HideFlags = HideFlags.HideInHierarchy };
        DontDestroyOnLoad(_root);
        return _inst = _root.AddComponent<SceneAsyncProcessor>()!;
    }

    /// <summary>False, with a line in the log, when the scene is unknown: then nothing is ever reported.</summary>
    public static bool LoadSceneAsync(string name, LoadSceneMode mode, LocalPhysicsMode physics, Action<float>? callback)
    {
        try
        {
            Log.Info("[sceneManager] __LoadSceneAsync name: " + name);
            SceneOperation operation = SceneManager.LoadAsync(name, mode, physics)
                ?? throw new ArgumentException($"There is no scene '{name}'.");
            operation.AllowActivation = false;
            operation.Completed += FailureReport(name, operation);
            Report(operation, callback);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"[sceneManager] LoadSceneAsync failed {error}");
            return false;
        }
    }

    public static bool UnloadSceneAsync(Scene scene, UnloadSceneOptions options, Action<float>? callback)
    {
        try
        {
            Log.Info("[sceneManager] __UnloadSceneAsync name: " + scene.Name);
            SceneOperation operation = SceneManager.UnloadAsync(scene, options)
                ?? throw new InvalidOperationException($"The scene '{scene.Name}' is not loaded, is being unloaded already, or is the last one.");
            operation.AllowActivation = false;
            operation.Completed += _ =>
            {
                if (operation.Error is { } error)
                    Log.Error($"[sceneManager] UnloadSceneAsync failed {error.Message}");
            };
            Report(operation, callback);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"[sceneManager] UnloadSceneAsync failed {error}");
            return false;
        }
    }

    /// <summary>Unloads the scenes that were loaded by key before, unless the new one comes beside them, then loads.</summary>
    public static bool LoadSceneAsyncByUUID(string uuid, LoadSceneMode mode, LocalPhysicsMode physics, Action<float>? callback)
    {
        try
        {
            if (!AssetSystem.ContainsScene(uuid))
                throw new ArgumentException($"No scene has the key '{uuid}'.");
            int session = ManagedInvokeBridge.session;
            SceneInstance? queued = null;
            UnloadAllScenes(mode, () => LoadByUUID(uuid, queued ??= Queue(uuid, mode, physics), callback, session));
            queued ??= Queue(uuid, mode, physics); // while it waits for the unloads, nothing that is asked for later may pass it
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"[sceneManager] LoadSceneAsync failed {error}");
            return false;
        }
    }

    public static bool CanUnloadByUUID(Scene scene) => FindInstance(scene) is not null && SceneManager.CanUnload(scene);

    public static bool UnloadSceneAsyncByUUID(Scene scene, UnloadSceneOptions options, Action<float>? callback)
    {
        try
        {
            if (FindInstance(scene) is not { } instance)
            {
                Log.Error("Scene Instance has not found: " + scene.Name);
                return false;
            }
            if (!SceneManager.CanUnload(scene))
                throw new InvalidOperationException($"The scene '{scene.Name}' is being unloaded already, or is the last one.");
            Log.Info("[sceneManager] __UnloadSceneAsyncByUUID: " + scene.Name);
            AssetHandle<SceneInstance> unload = AssetSystem.UnloadScene(instance, options);
            unload.OnCompleted(handle =>
            {
                if (handle.Error is { } error)
                    Log.Error($"UnloadSceneAsync failed {error.Message}");
                else
                    _sceneInstMap.Remove(scene);
            });
            Report(unload, callback);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"UnloadSceneAsync failed {error}");
            return false;
        }
    }

    /// <summary>
    /// Unloads all scenes that were loaded by key. The callback runs when that is done, at once when there are none. Those
    /// that are still loading go as soon as they are there: the callback does not wait for them.
    /// </summary>
    public static void UnloadAllScenes(LoadSceneMode mode, Action? callback)
    {
        if (mode != LoadSceneMode.Single)
        {
            Log.Info("[sceneManager] UnloadAllScenes invalid, not signle mode");
            callback?.Invoke();
            return;
        }

        SceneInstance[] instances = [.. _sceneInstMap.Values];
        _sceneInstMap.Clear();
        int remaining = instances.Length;
        foreach (SceneInstance instance in instances)
        {
            string name = instance.Scene.Name;
            Log.Info("[sceneManager] UnloadAllScenes Begin: " + name);
            AssetSystem.UnloadScene(instance).OnCompleted(_ =>
            {
                Log.Info("[sceneManager] UnloadAllScenes Completed: " + name);
                if (--remaining == 0)
                    callback?.Invoke();
            });
        }
        foreach (Scene scene in _arriving.Keys.OrderBy(static scene => scene.Handle))
        {
            if (SceneManager.UnloadAsync(scene) is { } unload)
                unload.Completed += _ => _sceneInstMap.Remove(scene);
        }
        if (instances.Length == 0)
            callback?.Invoke();
    }

    protected override void OnDestroy()
    {
        foreach (Work work in _running)
            work.GiveUp();
    }

    private static SceneInstance? FindInstance(Scene scene) =>
        scene.IsValid ? _sceneInstMap.GetValueOrDefault(scene) ?? _arriving.GetValueOrDefault(scene) : null;

    private static SceneInstance Queue(string uuid, LoadSceneMode mode, LocalPhysicsMode physics)
    {
        SceneInstance instance = AssetSystem.QueueScene(uuid, mode, physics);
        _arriving.Add(instance.Scene, instance);
        instance.Operation.Completed += _ => _arriving.Remove(instance.Scene);
        return instance;
    }

    private static void LoadByUUID(string uuid, SceneInstance queued, Action<float>? callback, int session)
    {
        AssetHandle<SceneInstance> load = AssetSystem.LoadScene(queued);
        if (!ManagedInvokeBridge.IsSession(session))
        {
            load.Release();
            return;
        }

        Log.Info("[sceneManager] __LoadSceneAsyncByUUID uuid: " + uuid);
        load.OnCompleted(handle =>
        {
            if (!ManagedInvokeBridge.IsSession(session))
                handle.Release();
            else if (handle.Result is { } instance)
                Remember(uuid, instance);
            else
            {
                Log.Error($"[sceneManager] LoadSceneAsync failed: {handle.Error!.Message}");
                InvokerForScript.AssetOnLoadFailed(uuid, handle.Error.Message);
                handle.Release();
            }
        });
        Report(load, callback);
    }

    private static void Remember(string uuid, SceneInstance instance)
    {
        string name = instance.Scene.Name;
        Log.Info("[sceneManager] Scene loaded sucess: " + name);
        if (_sceneInstMap.TryAdd(instance.Scene, instance))
            Log.Info($"[sceneManager] __LoadSceneAsyncByUUID Add uuid: {uuid}, name :{name} to _sceneInstMap");
        else
            Log.Info($"Scene {name} is already in the _sceneInstMap.");
    }

    private static Action<AsyncOperation> FailureReport(string name, SceneOperation operation)
    {
        int session = ManagedInvokeBridge.session;
        return _ =>
        {
            if (operation.Error is not null && ManagedInvokeBridge.IsSession(session))
                InvokerForScript.AssetOnLoadFailed(name, operation.Error.Message);
        };
    }

    private static void Report(SceneOperation operation, Action<float>? callback) => Prepare().Report(new Work(
        () => operation.Progress, () => operation.IsDone, () => operation.Error is not null,
        Activate: () => operation.AllowActivation = true, GiveUp: operation.Abandon), callback);

    private static void Report(AssetHandle<SceneInstance> operation, Action<float>? callback) => Prepare().Report(new Work(
        () => operation.Progress, () => operation.IsDone, () => operation.Error is not null,
        Activate: static () => { }, GiveUp: operation.Release), callback);

    private void Report(Work work, Action<float>? callback)
    {
        _running.Add(work);
        StartRoutine(ReportProgress(work, callback));
    }

    /// <summary>
    /// Reports until the end, and then exactly 1. A failure has no end: the script hears of it in another way. The waits
    /// go by real time, so that a paused game can load.
    /// </summary>
    private IEnumerator ReportProgress(Work work, Action<float>? callback)
    {
        int session = ManagedInvokeBridge.session;
        while (!work.IsDone())
        {
            float progress = work.Progress();
            callback.SafeInvoke(progress);
            if (progress < 0.5f)
                yield return RoutineWait.UnscaledSeconds(0.3);
            else if (progress < SceneOperation.ReadyProgress)
                yield return RoutineWait.UnscaledSeconds(0.1);
            else
            {
                work.Activate();
                yield return null;
            }
            if (!ManagedInvokeBridge.IsSession(session))
            {
                work.GiveUp();
                break;
            }
        }
        _running.Remove(work);
        if (!work.HasFailed() && ManagedInvokeBridge.IsSession(session))
            callback.SafeInvoke(1f);
    }

    /// <summary>Something that is loaded or unloaded, whoever does it.</summary>
    private sealed record Work(Func<float> Progress, Func<bool> IsDone, Func<bool> HasFailed, Action Activate, Action GiveUp);
}
