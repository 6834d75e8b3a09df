using Engine;

namespace Drovan.RenderPipeline.NPC;

[Serializable]
public abstract class GPUSkinBaseState(int stateID)
{
    public int stateID = stateID;

    public GPUSkinStateMachine? StateMachine { get; internal set; }

    /// <summary>The id of the state to be in next; its own to stay.</summary>
    public abstract int Update();

    public virtual void OnEnterState(int fromState)
    {
    }

    public virtual void OnLeaveState(int newState)
    {
    }
}

/// <summary>States by their ids, one of which runs. The first one is not entered: it just is the current one.</summary>
public sealed class GPUSkinStateMachine
{
    private readonly Dictionary<int, GPUSkinBaseState> states = [];
    private GPUSkinBaseState? _curState;
    private GPUSkinBaseState? entryState;
    private bool _toldOfNoState;

    public GPUSkinBaseState? State => _curState;

    /// <summary>-1 without a state.</summary>
    public int StateID => _curState?.stateID ?? -1;

    /// <param name="initial">It becomes the current state, and the one that a reset leads to.</param>
    public void RegisterState(GPUSkinBaseState state, bool initial)
    {
        if (!states.TryAdd(state.stateID, state))
        {
            Log.Warning("This state machine already contains state:" + state.GetType().Name);
            return;
        }
        state.StateMachine = this;
        if (initial)
            _curState = entryState = state;
    }

    public void Update()
    {
        if (_curState is null)
        {
            if (!_toldOfNoState) // not in every frame
                Log.Error("current state is null!!!");
            _toldOfNoState = true;
            return;
        }
        int next = _curState.Update();
        if (next != _curState.stateID)
            ChangeState(next);
    }

    /// <summary>Enters the entry state, also if it is the current one.</summary>
    public void Reset()
    {
        if (entryState is not null)
            ChangeState(entryState.stateID);
    }

    internal void ChangeState(int newID)
    {
        if (!states.TryGetValue(newID, out GPUSkinBaseState? next))
        {
            Log.Warning("Cannot find state:" + newID);
            return;
        }
        _curState?.OnLeaveState(newID);
        next.OnEnterState(StateID);
        _curState = next;
    }
}
