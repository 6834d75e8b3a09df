using Device;
using Device.Services;
using Engine;
using Engine.Json;
using Ferrow;
using Tamber;
using App = Engine.App;

namespace Tests.Services;

/// <summary>
/// The platform services and the local device side as at the start of a run, with a data folder of their own. The
/// bridge asks anew which targets exist, so a test may play any of them.
/// </summary>
internal sealed class ServiceSession : IDisposable
{
    private readonly string _dataBefore = App.PersistentDataPath;
    private readonly DeviceState _state = DeviceState.Current;

    public ServiceSession(DeviceSettings? settings = null, int protocolVersion = 1)
    {
        App.PersistentDataPath = Folder;
        Restart(settings ?? new DeviceSettings { KeepsFiles = true });
        Device.NegotiatedVersion = protocolVersion;
        KovaBridge.NegotiateProtocol(KovaBridge.PreferredVersion, force: false);
        Device.TakeReceived();
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("services").FullName;

    public LocalDevice Device { get; } = LocalDevice.Current;

    public MainSDK Sdk { get; } = FerrowMgr.instance.SDK;

    /// <summary>All files of the device side as one text.</summary>
    public string Files => string.Concat(Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories).Select(File.ReadAllText));

    /// <summary>The lines of telemetry.</summary>
    public JsonValue[] Telemetry =>
        [.. File.ReadLines(Path.Combine(Folder, "device", global::Device.Services.Telemetry.FileName)).Select(line => JsonValue.Parse(line)!)];

    /// <summary>JSON with single quotes for double ones.</summary>
    public static JsonValue Reply(string text) => JsonValue.Parse(text.Replace('\'', '"'))!;

    /// <summary>Enough for a panel to open and answer by itself, and for its event to arrive.</summary>
    public static void RunFrames(int count = 3)
    {
        for (int i = 0; i < count; i++)
            MainLoop.RunFrame(0.01f);
    }

    /// <summary>For what other threads do.</summary>
    public static void RunFramesUntil(Func<bool> done)
    {
        bool ended = SpinWait.SpinUntil(() =>
        {
            RunFrames(1);
            return done();
        }, TimeSpan.FromSeconds(60));
        Xunit.Assert.True(ended, "It never happened.");
    }

    /// <summary>Such as "ask requestCDKey data{role_id=7 cdKey}". A key stands alone where it equals its value.</summary>
    public static string Describe(DevicePacket packet, Func<string, string>? nameOfValue = null)
    {
        string mode = packet switch
        {
            { Type: BridgeCore.TYPE_LISTEN } => "listen",
            { Type: BridgeCore.TYPE_UNLISTEN } => "unlisten",
            { IsSynchronous: true } => "sync",
            { CallbackId: > 0 } => "ask",
            _ => "send",
        };
        return $"{mode} {packet.Target} {Members(packet.Parameters)}".TrimEnd();

        string Members(JsonValue? holder) => holder?.Kind != JsonKind.Object ? "" : string.Join(' ', holder.Members.Select(member =>
        {
            if (member.Value?.Kind == JsonKind.Object)
                return $"{member.Key}{{{Members(member.Value)}}}";
            string value = member.Value?.ToString() ?? "null";
            value = nameOfValue?.Invoke(value) ?? value;
            return value == member.Key ? value : $"{member.Key}={value}";
        }));
    }

    /// <summary>The next run of the program: only the files are left.</summary>
    public void Restart(DeviceSettings settings)
    {
        DeviceServices.Start(settings);
        ServiceProvider.Instance.serviceProviderMap.Clear();
        VigilSDKMgr._instance = null;
        lock (KovaBridge.checkedTarget)
            KovaBridge.checkedTarget.Clear();
    }

    /// <summary>The packets since the last time, without the bridge's own questions.</summary>
    public DevicePacket[] TakePackets() => [.. Device.TakeReceived().Where(packet => packet.Target != "checkMethodEnable")];

    public string TakeSent() => string.Join("; ", TakePackets().Select(packet => Describe(packet)));

    /// <summary>Makes targets and events exist, with one answer for all of them.</summary>
    public void Play(JsonValue? answer, params string[] names)
    {
        foreach (string name in names)
            Device.Play(name, answer);
    }

    public void Raise(string name, string json)
    {
        Device.RaiseEvent(name, Reply(json));
        RunFrames(1);
    }

    public void Dispose()
    {
        Restart(new DeviceSettings());
        MainThreadQueue.Drain();
        Device.StopPlaying();
        KovaBridge.NegotiateProtocol(KovaBridge.PreferredVersion, force: false);
        (LogUtils.DEBUG, GLog.Level, FerrowMgr.instance.exceptionCallback) = (false, Tamber.LogLevel.Info, null);
        DeviceState.Current = _state;
        Permissions.Reset();
        EngineObject.DestroyImmediate(GameObject.Find("/VigilMonitor"));
        App.PersistentDataPath = _dataBefore;
        Directory.Delete(Folder, recursive: true);
    }
}
