using Device;
using Engine;
using Engine.Json;
using Ferrow;

namespace Benchmarks;

/// <summary>
/// Calls to the local device side and back: packing, the device side's own work, the answer in the next frame and its
/// handler. Bytes are those of both sides.
/// </summary>
internal static class MessageBridgeBenchmark
{
    private const int Calls = 200;
    private static int _answers;

    internal static void Run()
    {
        LocalDevice.Install();
        LocalDevice.Current.Serve("benchmark", static parameters => parameters);
        var parameters = new JsonValue { ["name"] = "launch", ["level"] = 3, ["ratio"] = 0.5 };
        var callback = new BridgeCallBack { OnSuccess = static _ => _answers++ };

        foreach (int version in (int[])[1, 0])
        {
            string form = version > 0 ? "value tree" : "JSON text";
            LocalDevice.Current.NegotiatedVersion = version;
            KovaBridge.NegotiateProtocol(KovaBridge.PreferredVersion, false);

            Measure.Report($"call and answer, {form}", Calls, () =>
            {
                _answers = 0;
                for (int i = 0; i < Calls; i++)
                    KovaBridge.Call("benchmark", parameters, callback);
                while (_answers < Calls)
                    MainLoop.RunFrame(0.01f);
            });
            Measure.Report($"synchronous call, {form}", Calls, () =>
            {
                for (int i = 0; i < Calls; i++)
                    KovaBridge.CallSync("benchmark", parameters);
            });
        }
    }
}
