namespace Engine;

/// <summary>
/// Code that belongs to states of a controller. Each animator has its own copy, which ends when the animator lets go of
/// the controller. The callbacks run when all layers have moved on and before the bones are posed.
/// </summary>
public abstract class StateBehaviour : SettingsAsset
{
    /// <summary>The copy has been made and has its stored fields.</summary>
    protected virtual void Awake()
    {
    }

    /// <summary>The state begins to play, at the start of the transition that leads to it.</summary>
    protected virtual void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    /// <summary>In every update at whose end the state plays, also while it is entered or left.</summary>
    protected virtual void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    /// <summary>Nothing of the state is left.</summary>
    protected virtual void OnStateExit(Animator animator, AnimatorStateInfo state, int layer)
    {
    }

    internal void Tell(Animator animator, in StateNotice notice)
    {
        try
        {
            switch (notice.Moment)
            {
                case StateMoment.Created:
                    Awake();
                    break;
                case StateMoment.Enter:
                    OnStateEnter(animator, notice.State, notice.Layer);
                    break;
                case StateMoment.Update:
                    OnStateUpdate(animator, notice.State, notice.Layer);
                    break;
                default:
                    OnStateExit(animator, notice.State, notice.Layer);
                    break;
            }
        }
        catch (Exception error)
        {
            Log.Exception(error, animator);
        }
    }
}

internal enum StateMoment
{
    Created,
    Enter,
    Update,
    Exit,
}

/// <summary>A callback that is due.</summary>
internal readonly record struct StateNotice(StateBehaviour Behaviour, StateMoment Moment, AnimatorStateInfo State = default, int Layer = 0);
