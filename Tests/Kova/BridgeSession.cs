using Device;
using Engine;
using Engine.Json;
using Ferrow;

namespace Tests.Kova;

/// <summary>
/// The bridge and the local device side on a clock that stands still. The bridge lives for the whole test run and asks
/// once for each target: tests use names of their own.
/// </summary>
internal sealed class BridgeSession : IDisposable
{
    private static int _names;

    public BridgeSession(int protocolVersion = 1)
    {
        _ = FerrowMgr.instance; // would set its own time-out in the middle of a test
        KovaBridge.setCallBackTimeout(BridgeCore.TIMEOUT_TIME);
        BridgeCore.StopTimer();
        Time = new ManualTime();
        BridgeCore.StartTimer();
        Device.NegotiatedVersion = protocolVersion;
        KovaBridge.NegotiateProtocol(KovaBridge.PreferredVersion, false);
        Device.TakeReceived();
    }

    public ManualTime Time { get; }

    public LogCapture Log { get; } = new();

    public LocalDevice Device { get; } = LocalDevice.Current;

    public static string NewName(string start = "target") => $"{start}{++_names}";

    public void RunFrame() => MainLoop.RunFrame(0.01f);

    /// <summary>A call whose outcomes are noted, one line each.</summary>
    public List<string> Call(string target, JsonValue? parameters = null, long timeout = 0)
    {
        var outcomes = new List<string>();
        KovaBridge.Call(target, parameters, Note(outcomes), timeout);
        return outcomes;
    }

    public BridgeCallBack Note(List<string> outcomes) => new()
    {
        OnSuccess = data => outcomes.Add("success " + data?.ToJson()),
        OnFailed = (code, text) => outcomes.Add($"failure {code} {text}"),
        OnTimeout = () => outcomes.Add("timeout"),
    };

    public void Dispose()
    {
        BridgeCore.StopTimer();
        Time.Dispose();
        BridgeCore.StartTimer();
        Device.StopPlaying();
        KovaBridge.NegotiateProtocol(KovaBridge.PreferredVersion, false);
        Log.Dispose();
    }
}
