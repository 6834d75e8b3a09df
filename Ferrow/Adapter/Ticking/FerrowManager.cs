using System.Buffers;
using Engine;

namespace Ferrow;

/// <summary>Ticks its objects every frame, in the order of adding, and tells them of pauses and of the program's end.</summary>
public sealed class FerrowManager : SceneComponent
{
    private static readonly Lock Creation = new();
    private static GameObject? _container;
    private static FerrowManager? _instance;

    /// <summary>The manager is made once: when its object was destroyed, there is none.</summary>
    internal static bool _init;

    private readonly OrderedDictionary<int, FerrowObject> _ferrowObjects = [];

    public static FerrowManager Instance
    {
        get
        {
            lock (Creation)
            {
                if (_init)
                    return _instance!;
                _init = true;
                if (_container == null)
                {
                    _container = new GameObject("");
                    DontDestroyOnLoad(_container);
                }
                return _instance = _container.AddComponent<FerrowManager>()!;
            }
        }
    }

    /// <exception cref="ArgumentException">An object with this id is there already.</exception>
    public void AddObject(FerrowObject obj) => _ferrowObjects.Add(obj.ID, obj);

    public void RemoveObject(FerrowObject? obj)
    {
        if (obj is not null)
            _ferrowObjects.Remove(obj.ID);
    }

    public void ClearObjects() => _ferrowObjects.Clear();

    protected override void Awake() => App.Quitting += OnApplicationQuit;

    protected override void OnDestroy() => App.Quitting -= OnApplicationQuit;

    protected override void Update() => TellAll(static obj => obj.Tick());

    protected override void OnApplicationPause(bool paused) => TellAll(obj => obj.OnPauseStatus(paused));

    protected override void OnDisable() => TellAll(static obj => obj.OnHostDisabled());

    private void OnApplicationQuit()
    {
        TellAll(static obj => obj.OnAppQuit());
        ClearObjects();
    }

    /// <summary>Everybody who is there at the start is told, whoever leaves or fails meanwhile.</summary>
    private void TellAll(Action<FerrowObject> tell)
    {
        int count = _ferrowObjects.Count;
        FerrowObject[] objects = ArrayPool<FerrowObject>.Shared.Rent(count);
        _ferrowObjects.Values.CopyTo(objects, 0);
        foreach (FerrowObject obj in objects.AsSpan(0, count))
        {
            try
            {
                tell(obj);
            }
            catch (Exception error)
            {
                Log.Exception(error, this);
            }
        }
        ArrayPool<FerrowObject>.Shared.Return(objects, clearArray: true);
    }
}
