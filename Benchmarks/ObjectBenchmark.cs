/*
 * Plays the script's part against the engine and times making, moving and destroying objects
 * through the message calls. Run connects an instance as the script, sets the bridge up, runs
 * rounds whose results are dropped, then prints two rounds and releases the bridge. RunRound does
 * the work and leaves no object undestroyed, so the counts after both rounds can be compared.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Transform = Game.Calls.Transform;

namespace Benchmarks;

/// <summary>
/// Ten thousand objects that the script makes, moves one by one in each of 100 frames and destroys; twice, with the
/// memory that is left each time.
/// </summary>
internal sealed class ObjectBenchmark : IScript
{
    private const int Objects = 10_000;
    private const int Frames = 100;
    private const int WarmUpRounds = 8; // until the compiler's last stage is there
    /// <summary>
    /// Grows across rounds and is raised before use, so the first object gets 1 and no number comes
    /// twice.
    /// </summary>
    private long _lastTwin;

    internal static void Run()
    {
        var script = new ObjectBenchmark();
        Relay.Connect(script);
        ManagedInvokeBridge.Setup();
        for (int round = 0; round < WarmUpRounds; round++)
            script.RunRound();
        for (int round = 0; round < 2; round++)
        {
            Console.WriteLine(script.RunRound());
            Console.WriteLine($"objects: {GC.GetTotalMemory(forceFullCollection: true) / 1024,8:N0} KB and {ObjectRegistry.Count} engine objects left");
        }
        ManagedInvokeBridge.Release(skip_script_release: false);
    }

    /// <summary>
    /// The engine's calls to the script all go unanswered here.
    /// </summary>
    public long? Handle(MethodSigScript id, ref MessageReader arguments) => null;

    public void Report(Exception error) => Console.Error.WriteLine(error);

    private string RunRound()
    {
        long start = Stopwatch.GetTimestamp();
        var handles = new int[Objects];
        var transforms = new Transform[Objects];
        for (int i = 0; i < Objects; i++)
        {
            // Two ids are kept for each object: the returned handle destroys it later, while the
            // instance id, asked for in a second call, moves it. The time for making covers both
            // calls.
            handles[i] = Call.To(MethodSigCS.GO_AllocWithName).With(++_lastTwin).With("object").Send().Read<int>();
            transforms[i] = new Transform(Call.To(MethodSigCS.GO_GetInstanceID).With(handles[i]).Send().Read<int>());
        }
        double made = Stopwatch.GetElapsedTime(start).TotalMicroseconds;

        var moves = new double[Frames];
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        for (int frame = 0; frame < Frames; frame++)
        {
            start = Stopwatch.GetTimestamp();
            for (int i = 0; i < Objects; i++)
                transforms[i].Position = new Vector3(i, frame, 0);
            // The clock is read before the frame runs, so the main loop is left out of the moves;
            // the allocated bytes do include it.
            moves[frame] = Stopwatch.GetElapsedTime(start).TotalNanoseconds / Objects;
            MainLoop.RunFrame(0.01f);
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Array.Sort(moves);

        start = Stopwatch.GetTimestamp();
        foreach (int handle in handles)
            Call.To(MethodSigCS.GO_Destroy).With(handle).Send();
        double destroyed = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
        // With 100 sorted frames, index 50 is the upper of the two middle ones. The bytes are
        // divided as whole numbers: 99 bytes over all frames print as 0.
        return $"objects: made in {made / Objects:F1} us, moved in {moves[Frames / 2]:F0} ns (median frame), "
            + $"destroyed in {destroyed / Objects:F1} us, {allocated / Frames} bytes allocated a frame";
    }
}
