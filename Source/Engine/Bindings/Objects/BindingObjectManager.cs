namespace Tulk;

/// <summary>
/// The table of the handles by which the script names wrappers, and the way back from a bound object to its
/// wrapper. Main thread only.
/// </summary>
public static class BindingObjectManager
{
    /// <summary>The next handle that was never given out; 0 is no object.</summary>
    private static int _current = 1;
    private static int _capacity = 128;
    private static Stack<int> _pool = [];
    private static Token[] _alive = new Token[_capacity];

    /// <summary>
    /// Compares by the bound object's own equality: engine objects and types by identity, engine values by value.
    /// </summary>
    private static Dictionary<object, int> _map = [];

    private struct Token
    {
        /// <summary>The slot's own index while it is taken, else 0.</summary>
        public int token;
        public BindingObject? target;
    }

    /// <summary>Starts over with an empty table of the same size.</summary>
    public static void Reset()
    {
        _current = 1;
        _pool = [];
        _alive = new Token[_capacity];
        _map = [];
    }

    /// <summary>
    /// Ends all wrappers without a word to the script, which is gone: the engine's objects stay. Follows the release
    /// of the bridge.
    /// </summary>
    public static void DropAll()
    {
        Token[] slots = _alive;
        Reset();
        foreach (Token slot in slots)
        {
            if (!ReferenceEquals(slot.target, null))
                slot.target.Drop();
        }
    }

    /// <summary>
    /// Gives a wrapper its handle. An engine object has one wrapper at a time: a second one is refused and takes
    /// nothing. Equal engine values may each have theirs; the last one is found by value.
    /// </summary>
    public static int TryPin(BindingObject? wrapper, object? binder)
    {
        if (wrapper == null || wrapper.managed_token != 0)
            throw new InvalidOperationException("attempt to pin an empty object!");

        int token = _pool.TryPeek(out int released) ? released : _current;
        if (binder is ValueType)
            _map[binder] = token;
        else if (binder is not null)
            _map.Add(binder, token);

        if (token == _current)
            _current++;
        else
            _pool.Pop();
        if (token >= _capacity)
        {
            _capacity *= 2;
            Array.Resize(ref _alive, _capacity);
        }
        _alive[token] = new Token { token = token, target = wrapper };
        return token;
    }

    /// <summary>Takes a handle back from the wrapper that holds it.</summary>
    public static void Release(int token, object? binder, BindingObject owner)
    {
        if (!_ReleaseImpl(token, binder, owner))
            throw new InvalidOperationException("attempt to release an invalid token!");
    }

    /// <summary>From now on another object finds the wrapper that has this handle.</summary>
    public static void Rebind(int token, object former, object binder)
    {
        _map.Remove(former);
        _map.Add(binder, token);
    }

    /// <summary>The object under a handle, dead or alive.</summary>
    public static object? Find(int token) => token < _capacity ? _alive[token].target : null;

    /// <summary>The wrapper under a handle when it is a T, dead or alive: test with <c>== null</c>.</summary>
    public static T? Find<T>(int token) where T : BindingObject
    {
        Token[] slots = _alive;
        return token < slots.Length ? slots[token].target as T : null;
    }

    /// <summary>The handle of the wrapper that is bound to an object, or 0.</summary>
    public static int FindToken(object? binder) => binder is not null && _map.TryGetValue(binder, out int token) ? token : 0;

    public static BindingObject? FindWrapper(object? binder) => _alive[FindToken(binder)].target;

    public static T? FindWrapper<T>(object? binder) where T : BindingObject => FindWrapper(binder) as T;

    /// <summary>Changes nothing when the handle or the bound object is another wrapper's.</summary>
    private static bool _ReleaseImpl(int token, object? binder, BindingObject owner)
    {
        if ((uint)token >= (uint)_capacity || _alive[token].token != token || !ReferenceEquals(_alive[token].target, owner))
            return false;

        if (binder is not null)
        {
            bool holdsEntry = _map.TryGetValue(binder, out int mapped) && mapped == token;
            if (holdsEntry)
                _map.Remove(binder);
            else if (binder is not ValueType) // an equal value may have taken the entry over
                return false;
        }
        _alive[token] = default;
        _pool.Push(token);
        return true;
    }
}
