/*
 * Appends reports to a local file of limited size. Each registered target hands its parameters to
 * Write under its own name, and WriteEvent leads there too after parsing its text. Write has
 * ToLine build and filter the entry, shortens the file if needed and then appends, all inside one
 * use of the file.
 */
using System.Text;
using System.Text.Json;
using Engine.Json;

namespace Device.Services;

/// <summary>Everything that the program reports, as one JSON object a line in a local file. It goes nowhere else. Any thread.</summary>
internal sealed class Telemetry
{
    internal const string FileName = "telemetry.jsonl";

    /// <summary>When the file would grow beyond this, its older half goes.</summary>
    internal const int LargestFile = 1 << 20;

    /// <summary>
    /// 1048576 / 16 = 65536 bytes, so a single entry cannot take up much of the file.
    /// </summary>
    private const int LongestLine = LargestFile / 16;

    private static readonly string[] Targets =
    [
        "requestLaunchEvent", "requestTrackEvent", "requestTrackSDKEvent", "requestSdkMonitorEvent", "requestHoxLog", "requestHoxLogEvent",
        "requestHoxLogException", "requestHoxLogExceptionSyn", "requestHoxAddTags", "requestHoxAddTagsByJson", "requestHoxAddCustomInfo",
        "requestHoxAddCustomInfoByJson", "setHoxPatchVersion", "startTrace", "endTrace", "cancelTrace", "startSpan", "endSpan",
        "reportThreadCount", "startCollectCurrent", "stopCollectCurrent", "sendAnalyticsEvent", "sendPayAnalyticsEvent",
    ];

    private readonly DeviceFiles _files;

    internal Telemetry(LocalDevice device, DeviceFiles files)
    {
        _files = files;
        foreach (string target in Targets)
            device.Accept(target, parameters => Write(target, parameters));
    }

    internal void Write(string kind, JsonValue? data) => _files.Use(FileName, path =>
    {
        byte[] line = ToLine(kind, data);
        // The entry keeps its time and kind; only the data gives way to a note of its size.
        if (line.Length > LongestLine)
            line = ToLine(kind, $"({line.Length} bytes, too long to keep)");
        if (new FileInfo(path) is { Exists: true } file && file.Length + line.Length > LargestFile)
        {
            byte[] all = File.ReadAllBytes(path); // another running game may have halved it just now
            // The last 524288 bytes are kept. The file may have shrunk since its length was
            // checked, and Max then keeps the start from going below 0.
            ReadOnlySpan<byte> newer = all.AsSpan(Math.Max(0, all.Length - LargestFile / 2));
            // The cut can fall inside a line, so everything up to the first line break goes and
            // the file begins with a whole entry. Without a line break IndexOf gives -1, and the
            // whole tail stays.
            DeviceFiles.Replace(path, newer[(newer.IndexOf((byte)'\n') + 1)..]);
        }
        File.AppendAllBytes(path, line);
    });

    /// <summary>An event whose parameters are still text.</summary>
    internal void WriteEvent(string? name, string? json)
    {
        JsonValue? parameters;
        try
        {
            parameters = string.IsNullOrEmpty(json) ? null : JsonValue.Parse(json);
        }
        catch (JsonException)
        {
            // Text that does not parse is kept as a filtered string, so the event is still
            // recorded.
            parameters = SecretFilter.Clean(json!);
        }
        Write("sendEventData", new JsonValue { ["eventName"] = name, ["eventParams"] = parameters });
    }

    private static byte[] ToLine(string kind, JsonValue? data)
    {
        var entry = new JsonValue { ["time"] = $"{DateTime.UtcNow:O}", ["kind"] = kind, ["data"] = data };
        // The filter runs before Write measures the line, and the line break is what the
        // shortening searches for.
        return Encoding.UTF8.GetBytes(SecretFilter.Clean(entry) + "\n");
    }
}
