using Engine.Json;
using Ferrow;

namespace Tamber;

/// <summary>The two ways in which reports with hybrid strings travel: as a value tree, or parsed into JSON.</summary>
internal static class HybridJson
{
    private const int FrameCapacity = 32;

    internal static JsonValue? Parse(HybridString json) => json.IsNull ? null : Replies.ParseUnlessEmpty(json.ToString());

    /// <summary>Fills a dictionary on the bridge's run queue and sends it; what was made for it is released afterwards.</summary>
    internal static void SendInQueue(string target, Action<DataLinkDictionary> fill) => KovaBridge.RunInQueue(() => ScopedFrame.Block(() =>
    {
        DataLinkDictionary report = DataLinkValue.Object(0);
        fill(report);
        KovaBridge.Call(target, report, callback: null, timeout: 0);
    }, FrameCapacity));
}
