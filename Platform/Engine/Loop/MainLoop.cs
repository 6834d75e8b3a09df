namespace Engine;

/// <summary>The places of a frame at which the engine's areas do their work, in order.</summary>
public enum LoopPhase
{
    /// <summary>First of all: the frame's input.</summary>
    Events,

    /// <summary>After the queue from outside, before physics: loads in progress.</summary>
    EarlyUpdate,

    /// <summary>A physics step; runs as often as scaled time asks.</summary>
    PhysicsStep,

    /// <summary>After routines, before late updates: animation.</summary>
    Animation,

    /// <summary>After late updates: layout of the user interface, particles.</summary>
    PreRender,

    Render,

    /// <summary>After the frame was handed to the window, before objects that were asked to end are destroyed.</summary>
    EndOfFrame,
}

/// <summary>
/// One frame after the other, on one thread: window events, things from outside, physics, starts, updates, routines,
/// late updates, rendering, and the end of what was destroyed.
/// </summary>
public static class MainLoop
{
    private const int MaximumStepsPerFrame = 16;
    private static readonly List<Action>[] Phases = [.. Enum.GetValues<LoopPhase>().Select(_ => new List<Action>())];

    public static event Action<bool>? PauseChanged;

    public static bool IsPaused { get; private set; }

    /// <summary>The real seconds of the frame that runs, known before the clocks move on.</summary>
    internal static float Elapsed { get; private set; }

    /// <summary>How many physics steps this frame still makes, with the running one; 0 outside of them.</summary>
    internal static int StepsLeft { get; private set; }

    /// <summary>How many physics steps the last frame that had any has made.</summary>
    internal static int StepsMade { get; private set; }

    /// <summary>Adds work to a phase, after the engine's own (see <c>Areas</c>) and whatever else is there.</summary>
    public static void Add(LoopPhase phase, Action work) => Phases[(int)phase].Add(work);

    public static void Remove(LoopPhase phase, Action work) => Phases[(int)phase].Remove(work);

    /// <summary>Runs a whole frame that lasts the given real seconds.</summary>
    public static void RunFrame(float elapsed)
    {
        Elapsed = elapsed;
        Run(LoopPhase.Events);
        Time.Advance(elapsed);
        MainThreadQueue.Drain();
        Run(LoopPhase.EarlyUpdate);
        RunPhysicsSteps();
        Lifecycle.RunUpdates();
        Routines.Resume(atEndOfFrame: false);
        Run(LoopPhase.Animation);
        Lifecycle.RunLateUpdates();
        Run(LoopPhase.PreRender);
        Run(LoopPhase.Render);
        Routines.Resume(atEndOfFrame: true);
        Run(LoopPhase.EndOfFrame);
        DestructionQueue.Flush();
    }

    /// <summary>Tells all components that the program was put aside or is in use again.</summary>
    public static void SetPaused(bool paused)
    {
        if (IsPaused == paused)
            return;
        IsPaused = paused;
        Lifecycle.TellPause(paused);
        PauseChanged?.Invoke(paused);
    }

    private static void RunPhysicsSteps()
    {
        for (int step = 0; Time.Now - Time.FixedNow >= Time.FixedDeltaTime; step++)
        {
            if (step == MaximumStepsPerFrame)
            {
                Time.FixedNow = Time.Now; // the machine is too slow to catch up: physics time is lost instead
                break;
            }
            StepsLeft = Math.Clamp((int)((Time.Now - Time.FixedNow) / Time.FixedDeltaTime), 1, MaximumStepsPerFrame - step);
            StepsMade = step + 1;
            Time.FixedNow += Time.FixedDeltaTime;
            Lifecycle.RunFixedUpdates();
            Run(LoopPhase.PhysicsStep);
        }
        StepsLeft = 0;
    }

    private static void Run(LoopPhase phase)
    {
        List<Action> work = Phases[(int)phase];
        for (int i = 0; i < work.Count; i++)
        {
            try
            {
                work[i]();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
