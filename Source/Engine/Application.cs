using Engine;
using Engine.Jobs;
using Tulk.Events;

namespace Tulk;

/// <summary>The program's life as the script sees it. The launch object calls it, on the main thread.</summary>
public static class Application
{
    /// <summary>Runs once when the engine stops, before the script ends. Can be changed from any thread.</summary>
    public static event Action? on_engine_stop;

    /// <summary>False when the script could not be started.</summary>
    public static bool OnEngineStart()
    {
        Screen.VerticalSyncCount = 0;
        App.TargetFrameRate = 60;
        Screen.SleepTimeout = Screen.NeverSleep;

        PhysicsEventUtility.Setup();
        UIEventUtility.Setup();
        AssetManager.Initialization();
        Log.Info($"[test] Job.Worker count = {JobScheduler.WorkerCount}");
        return ManagedInvokeBridge.Setup();
    }

    public static void OnEngineStop()
    {
        foreach (Action callback in Delegate.EnumerateInvocationList(Interlocked.Exchange(ref on_engine_stop, null)))
            callback.SafeInvoke();
        ManagedInvokeBridge.Release(skip_script_release: false);
    }

    public static void RenderTick()
    {
        if (!ManagedInvokeBridge.setup)
            return;
        InvokerForBridge.OnEngineTick();
        InvokerForScript.OnEngineTick();
    }

    public static void RenderLateTick()
    {
        if (ManagedInvokeBridge.setup)
            InvokerForScript.OnEngineLateTick();
    }

    public static void PauseStateChanged(bool pause)
    {
        if (ManagedInvokeBridge.setup)
            InvokerForScript.OnEnginePauseStateChanged(pause);
    }
}
