namespace Engine;

/// <summary>
/// The components that get one kind of per-frame callback, in order of enabling. Adding and removing take constant
/// time and are allowed while the list runs; what is added then is called from the next run on.
/// </summary>
internal sealed class CallbackList(int kind, Action<SceneComponent> callback)
{
    private readonly List<SceneComponent?> _items = [];
    private int _holes;
    private int _running;

    internal void Add(SceneComponent component)
    {
        component.CallbackSlots[kind] = _items.Count + 1;
        _items.Add(component);
    }

    internal void Remove(SceneComponent component)
    {
        int slot = component.CallbackSlots[kind];
        if (slot == 0)
            return;
        component.CallbackSlots[kind] = 0;
        _items[slot - 1] = null;
        _holes++;
    }

    internal void Run()
    {
        int count = _items.Count;
        _running++;
        for (int i = 0; i < count; i++)
        {
            SceneComponent? component = _items[i];
            if (component is null || !component.HasStarted)
                continue;
            try
            {
                callback(component);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
        _running--;
        if (_running == 0 && _holes * 2 > _items.Count)
            CloseHoles();
    }

    private void CloseHoles()
    {
        int kept = 0;
        for (int i = 0; i < _items.Count; i++)
        {
            if (_items[i] is not { } component)
                continue;
            _items[kept++] = component;
            component.CallbackSlots[kind] = kept;
        }
        _items.RemoveRange(kept, _items.Count - kept);
        _holes = 0;
    }
}
