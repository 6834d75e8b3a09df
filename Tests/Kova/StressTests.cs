using Device;
using Engine;
using Ferrow;
using Tamber;
using Xunit;

namespace Tests.Kova;

public sealed class StressTests
{
    private const int CallsPerThread = 50_000;

    [Fact]
    public void Calls_from_two_threads_end_exactly_once_and_leak_nothing()
    {
        using var session = new BridgeSession();
        string[] targets = [BridgeSession.NewName("answered"), BridgeSession.NewName("silent"), BridgeSession.NewName("late")];
        session.Device.Serve(targets[0], parameters => parameters);
        session.Device.Play(targets[1], DeviceReply.Silence);
        session.Device.Play(targets[2], new DeviceReply { Data = -1, Delay = TimeSpan.FromSeconds(3) });
        foreach (string target in targets)
            KovaBridge.checkMethodEnable(target);
        session.Device.StopRecording();
        GC.Collect(); // what earlier tests left to the collector must not end during this one
        GC.WaitForPendingFinalizers();
        string? livingBefore = DataLinkValue.Dump();

        var outcomes = new int[2 * CallsPerThread]; // 1 answered, 10 timed out, else a mistake
        void Call(int number)
        {
            int kind = Math.Max(0, number % 10 - 7); // eight of ten are answered
            KovaBridge.Call(targets[kind], number, new BridgeCallBack
            {
                OnSuccess = data => outcomes[number] += data!.AsInt32() == number ? 1 : 1000,
                OnTimeout = () => outcomes[number] += 10,
            }, timeout: kind == 0 ? 10_000 : 1000);
        }

        // One thread is the task queue's worker, which must keep the order; the other is the main thread with its frames.
        var order = new List<int>(CallsPerThread);
        using var done = new ManualResetEventSlim();
        for (int i = 0; i < CallsPerThread; i++)
        {
            int number = i;
            KovaBridge.RunInQueue(() =>
            {
                Call(number);
                order.Add(number);
            });
        }
        KovaBridge.RunInQueue(done.Set);
        for (int i = CallsPerThread; i < outcomes.Length; i++)
        {
            Call(i);
            if (i % 100 == 0)
            {
                session.Time.Advance(0.01); // 5 seconds in all: time enough for some to run out, too little for the answered
                session.RunFrame();
            }
        }
        done.Wait();
        for (int second = 0; second < 5; second++)
        {
            session.RunFrame();
            session.Time.Advance(1);
        }
        session.RunFrame();

        Assert.Equal(Enumerable.Range(0, CallsPerThread), order);
        for (int i = 0; i < outcomes.Length; i++)
            Assert.True(outcomes[i] == (i % 10 < 8 ? 1 : 10), $"call {i} ended as {outcomes[i]}");
        Assert.Equal(livingBefore, DataLinkValue.Dump());
        Assert.Empty(session.Log.Errors);
    }
}
