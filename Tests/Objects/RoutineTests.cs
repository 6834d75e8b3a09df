/*
 * Checks in which frame a routine goes on after each kind of wait, and that hiding its object
 * stops it. Run hands the steps to a Starter and runs frames of 0.1 seconds; Note writes each step
 * with the number of its frame.
 */
using System.Collections;
using Engine;
using Xunit;

namespace Tests.Objects;

public sealed class RoutineTests : IDisposable
{
    private readonly GameObject _object = new("routines");
    private readonly List<string> _steps = [];
    /// <summary>
    /// The frame counter runs on from test to test, so steps are counted from here.
    /// </summary>
    private readonly int _firstFrame = Time.FrameCount;

    public void Dispose()
    {
        Time.TimeScale = 1;
        EngineObject.DestroyImmediate(_object);
    }

    private sealed class Starter : SceneComponent
    {
        public Func<Starter, IEnumerator>? Steps;

        protected override void Update()
        {
            // Started from Update, so the first step falls into frame 1. Clearing Steps afterwards
            // keeps the next frames from starting it again.
            if (Steps is { } steps)
                StartRoutine(steps(this));
            Steps = null;
        }
    }

    private void Run(Func<Starter, IEnumerator> steps, int frames)
    {
        _object.AddComponent<Starter>()!.Steps = steps;
        for (int i = 0; i < frames; i++)
            MainLoop.RunFrame(0.1f);
    }

    private void Note(string step) => _steps.Add($"{step} {Time.FrameCount - _firstFrame}");

    [Fact]
    public void Each_wait_ends_in_its_frame()
    {
        Time.TimeScale = 0.5f;
        Run(_ => Steps(), 12);
        // At half speed a frame adds 0.05 scaled seconds, so 0.19 takes four frames, 3 to 7;
        // unscaled it takes two, 7 to 9.
        Assert.Equal(["start 1", "frame 2", "end 2", "inner 3", "scaled 7", "real 9"], _steps);

        IEnumerator Steps()
        {
            Note("start");
            yield return null;
            Note("frame");
            yield return RoutineWait.EndOfFrame;
            Note("end");
            yield return Inner();
            yield return RoutineWait.Seconds(0.19);
            Note("scaled");
            yield return RoutineWait.UnscaledSeconds(0.19);
            Note("real");
        }

        IEnumerator Inner()
        {
            yield return null;
            Note("inner");
        }
    }

    [Fact]
    public void A_routine_that_stops_itself_takes_no_further_step()
    {
        Run(Steps, 3);
        Assert.Equal(["start 1"], _steps);

        IEnumerator Steps(Starter owner)
        {
            Note("start");
            // Hiding the object stops the routine in the middle of its step, so Inner, though
            // still yielded, must not begin.
            owner.GameObject.SetActive(false);
            yield return Inner();
        }

        IEnumerator Inner()
        {
            Note("inner");
            yield break;
        }
    }
}
