using System.Collections;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// The base of components with per-frame callbacks and routines. The engine calls <see cref="Update"/> and the like
/// only on types that override them.
/// </summary>
public abstract class SceneComponent : Behaviour
{
    internal bool HasStarted;

    /// <summary>Where the component stands in each list of per-frame callbacks, from 1 on; 0 when it is in none.</summary>
    internal Slots CallbackSlots;

    [InlineArray(3)]
    internal struct Slots
    {
        private int _first;
    }

    /// <summary>Once, before the component's first update.</summary>
    protected virtual void Start()
    {
    }

    protected virtual void Update()
    {
    }

    protected virtual void LateUpdate()
    {
    }

    /// <summary>Before each physics step.</summary>
    protected virtual void FixedUpdate()
    {
    }

    protected virtual void OnApplicationPause(bool paused)
    {
    }

    /// <summary>See <see cref="Authoring.ValuesEdited"/>.</summary>
    protected virtual void OnValuesEdited()
    {
    }

    /// <summary>See <see cref="Authoring.DrawSelected"/>.</summary>
    protected virtual void OnDrawSelected()
    {
    }

    /// <summary>
    /// Runs a routine over several frames. It yields null for the next frame, or a <see cref="RoutineWait"/>, another
    /// enumerator or an <see cref="AsyncOperation"/>. It ends with its component or when its object is deactivated.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps) => Routines.Start(this, steps);

    public void StopRoutine(Routine routine) => routine.Stop();

    public void StopAllRoutines() => Routines.StopAll(this);

    internal void CallStart() => Start();

    internal void CallUpdate() => Update();

    internal void CallLateUpdate() => LateUpdate();

    internal void CallFixedUpdate() => FixedUpdate();

    internal void CallOnApplicationPause(bool paused) => OnApplicationPause(paused);

    internal void CallOnValuesEdited() => OnValuesEdited();

    internal void CallOnDrawSelected() => OnDrawSelected();

    /// <summary>From now on it gets its callbacks: an area that has more of them learns of it here.</summary>
    internal virtual void StartListening()
    {
    }

    internal virtual void StopListening()
    {
    }
}
