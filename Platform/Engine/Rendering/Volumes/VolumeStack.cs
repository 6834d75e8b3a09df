using System.Diagnostics.CodeAnalysis;

namespace Engine.Rendering;

/// <summary>The settings that hold for one camera: of each kind one component with the blended values.</summary>
public sealed class VolumeStack : IDisposable
{
    private readonly Dictionary<Type, State> _states = [];
    private bool _isMarked;

    /// <summary>The blended settings of a kind; those of a kind that no volume touches have their defaults.</summary>
    public T GetComponent<T>() where T : VolumeComponent => (T)GetState(typeof(T)).Blended;

    public bool TryGetComponent<T>([NotNullWhen(true)] out T? component) where T : VolumeComponent
    {
        component = IsDisposed ? null : GetComponent<T>();
        return component != null;
    }

    public bool IsDisposed { get; private set; }

    /// <summary>The next update reports a change even if it finds none: for a reader that is new and has seen no values yet.</summary>
    public void MarkChanged() => _isMarked = true;

    public void Dispose()
    {
        IsDisposed = true;
        _states.Clear();
    }

    internal void BeginBlend()
    {
        foreach (State state in _states.Values)
        {
            state.WasTouched = state.IsTouched;
            state.IsTouched = false;
        }
    }

    internal void Blend(VolumeComponent source, float share)
    {
        State state = GetState(source.GetType());
        if (!state.IsTouched)
            state.Reset();
        state.IsTouched = true;
        VolumeParameter[] from = source.ParameterArray;
        VolumeParameter[] to = state.Blended.ParameterArray;
        for (int i = 0; i < from.Length; i++)
        {
            if (!from[i].IsOverridden)
                continue;
            to[i].BlendTowards(from[i], share);
            to[i].IsOverridden = true;
        }
    }

    /// <summary>True when any value is another than after the last blend.</summary>
    internal bool EndBlend()
    {
        bool changed = _isMarked;
        _isMarked = false;
        foreach (State state in _states.Values)
        {
            if (!state.IsTouched && !state.WasTouched)
                continue;
            if (!state.IsTouched)
                state.Reset(); // the last volume that had a say is gone
            foreach (VolumeParameter parameter in state.Blended.ParameterArray)
                changed |= parameter.NoteChange();
        }
        return changed;
    }

    private State GetState(Type type)
    {
        ObjectDisposedException.ThrowIf(IsDisposed, this);
        if (!_states.TryGetValue(type, out State? state))
            _states.Add(type, state = new State(type));
        return state;
    }

    private sealed class State(Type type)
    {
        internal readonly VolumeComponent Blended = VolumeManager.Create(type);
        internal bool IsTouched;
        internal bool WasTouched;

        private readonly VolumeComponent _defaults = VolumeManager.GetDefaults(type);

        internal void Reset()
        {
            VolumeParameter[] values = Blended.ParameterArray;
            VolumeParameter[] defaults = _defaults.ParameterArray;
            for (int i = 0; i < values.Length; i++)
            {
                values[i].CopyValue(defaults[i]);
                values[i].IsOverridden = false;
            }
        }
    }
}
