using System.Runtime.CompilerServices;
using Engine;

namespace Tulk;

/// <summary>
/// The base of all wrappers: pairs an object of the engine with its twin in the script. The script names a wrapper
/// by its handle, the host names the twin by its address. A dead wrapper equals null while references to it remain:
/// test with <c>== null</c>, never with a pattern, <c>?.</c> or <c>??</c>.
/// </summary>
public abstract class BindingObject
{
    private bool _alive;
    private int _managed_token;
    private LongPtr _native_token;
    private bool _free_native_token;
    private object? _binder;

    /// <summary>
    /// Takes a handle. <paramref name="binder"/> finds the wrapper again; without one only the handle does.
    /// </summary>
    protected BindingObject(object? binder)
    {
        _alive = true;
        _free_native_token = true;
        _binder = binder;
        _managed_token = BindingObjectManager.TryPin(this, binder);
    }

    /// <summary>
    /// Takes a handle, and the twin that the script has made (0 is an error) or, for null, the one that it makes on
    /// <paramref name="request"/>. The twin belongs to the wrapper.
    /// </summary>
    protected BindingObject(object? binder, LongPtr? twin, Func<int, LongPtr> request)
        : this(binder)
    {
        if (twin is { } given)
            SetupNewTwin(given);
        else
            SetupNewTwin(request);
    }

    /// <summary>The script's handle; 0 once the wrapper is dead.</summary>
    public int managed_token => _managed_token;

    /// <summary>The script-side twin; 0 while there is none.</summary>
    public LongPtr native_token => _native_token;

    public object? binder => _binder;

    public static bool operator ==(BindingObject? lhs, BindingObject? rhs) => CompareBaseObjects(lhs, rhs);

    public static bool operator !=(BindingObject? lhs, BindingObject? rhs) => !CompareBaseObjects(lhs, rhs);

    public static bool operator true(BindingObject? wrapper) => wrapper is { _alive: true };

    public static bool operator false(BindingObject? wrapper) => wrapper is not { _alive: true };

    public static bool CompareBaseObjects(BindingObject? lhs, BindingObject? rhs)
    {
        if (ReferenceEquals(lhs, rhs))
            return true;
        if (ReferenceEquals(lhs, null))
            return !rhs!._alive;
        return ReferenceEquals(rhs, null) && !lhs._alive;
    }

    public sealed override bool Equals(object? other) =>
        other is null ? !_alive : other is BindingObject wrapper && CompareBaseObjects(this, wrapper);

    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    /// <summary>
    /// Stores the twin. With <paramref name="auto_free"/> the wrapper owns it: the script is told to free it when the
    /// wrapper ends.
    /// </summary>
    public void SetupNativeToken(LongPtr token, bool auto_free)
    {
        if (!_alive || token == 0)
            throw new NullReferenceException().WithCause(_alive ? "the script has passed 0 for a twin" : "the object has ended before it got its twin");
        if (_native_token != 0)
            Log.Error("leak error!");
        _native_token = token;
        _free_native_token = auto_free;
    }

    /// <summary>Ends the wrapper, whoever asks for it. Does nothing on a dead one.</summary>
    public void Destroy()
    {
        if (!_alive)
            return;
        OnWillDestroy();
        if (!_alive)
            return; // the engine called back and the script has ended it meanwhile

        _alive = false;
        try
        {
            ReleaseHandle();
            LongPtr twin = _native_token;
            if (twin != 0)
            {
                if (_free_native_token)
                    InvokerForScript.ObjectFreeNativePtr(twin);
                _native_token = 0;
            }
            OnDestroy();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>Ends the wrapper after the script has gone: nothing is sent, and the engine's object stays.</summary>
    internal void Drop()
    {
        _alive = false;
        _managed_token = 0;
        _native_token = 0;
        _binder = null;
        OnDrop();
    }

    /// <summary>
    /// For constructors: stores the twin that the script has made. Without one (0), the unfinished wrapper gives its
    /// handle back before the error goes on.
    /// </summary>
    protected void SetupNewTwin(LongPtr twin, bool auto_free = true)
    {
        if (twin == 0)
            Abandon();
        SetupNativeToken(twin, auto_free);
    }

    /// <summary>The same with the twin that the script makes on request, given the wrapper's handle.</summary>
    protected void SetupNewTwin(Func<int, LongPtr> request, bool auto_free = true)
    {
        LongPtr twin;
        try
        {
            twin = request(_managed_token);
            if (twin == 0)
                throw new NullReferenceException().WithCause($"the script has answered {InvokerForScript.LastTwinRequest} with 0 for a twin");
        }
        catch
        {
            Abandon();
            throw;
        }
        SetupNativeToken(twin, auto_free);
    }

    /// <summary>The wrapper is still alive, with its handle and its twin.</summary>
    protected virtual void OnWillDestroy()
    {
    }

    /// <summary>Handle and twin are gone.</summary>
    protected virtual void OnDestroy()
    {
    }

    /// <summary>Gives back what the wrapper holds outside the script, when the script has gone without freeing it.</summary>
    protected virtual void OnDrop()
    {
    }

    /// <summary>Another object takes the place of the one that finds the wrapper.</summary>
    protected void Rebind(object binder)
    {
        BindingObjectManager.Rebind(_managed_token, _binder!, binder);
        _binder = binder;
    }

    /// <summary>Undoes the construction of a wrapper that got no twin.</summary>
    protected void Abandon()
    {
        if (!_alive)
            return;
        _alive = false;
        ReleaseHandle();
    }

    private void ReleaseHandle()
    {
        if (_managed_token == 0)
            return;
        BindingObjectManager.Release(_managed_token, _binder, this);
        _binder = null;
        _managed_token = 0;
    }
}
