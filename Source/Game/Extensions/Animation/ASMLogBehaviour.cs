/*
 * Logs a state's enter, update and exit through one formatter; the state name in the line is the
 * text set in s_name, not one read from the animator.
 */
using Engine;

namespace Game;

/// <summary>Writes a line to the log for every callback of a state.</summary>
public sealed class ASMLogBehaviour : StateBehaviour
{
    public string message = "";
    public string s_name = "";

    protected override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) => Write("OnStateEnter", layer);

    /// <summary>
    /// Logs at each update, so a playing state fills the log quickly.
    /// </summary>
    protected override void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer) => Write("OnStateUpdate", layer);

    protected override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) => Write("OnStateExit", layer);

    private void Write(string callback, int layer) =>
        Log.Info($"State Name = {s_name}. Message = {message}. Event {callback}. Layer Index = {layer}.");
}
