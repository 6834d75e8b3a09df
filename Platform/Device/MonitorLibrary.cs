/*
 * Keeps measurements for one running scene plus a set of global facts that outlives the scenes. A
 * scene start creates a fresh MeasuredScene, later calls add frames, load time and named values to
 * it, and its end hands the result to the telemetry and clears it. Values come either from the
 * caller or, when only a key is given, from Measure, which asks the machine. Separately, the
 * graphic level is answered from the settings or rated from the hardware.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using Device.Services;
using Engine;
using Engine.Json;

namespace Device;

/// <summary>
/// The exports of the native library "vigil", the performance monitor. It keeps the keys that it is given, counts frames,
/// and writes one line of telemetry for each scene that ends with upload. It measures one scene at a time, whatever its
/// type. Main thread.
/// </summary>
internal static class MonitorLibrary
{
    /// <summary>
    /// Never cleared here, so a key set once goes out with each scene written afterwards until a
    /// later call overwrites it.
    /// </summary>
    private static readonly JsonValue GlobalInfo = JsonValue.NewObject();
    /// <summary>
    /// Null between scenes. Calls that add to a scene go through "?." and then do nothing; even the
    /// right side, such as a Measure call, is skipped.
    /// </summary>
    private static MeasuredScene? _scene;

    /// <summary>
    /// A start while another scene is running drops that scene unwritten.
    /// </summary>
    [UnmanagedCallersOnly]
    private static void Vigil_CXX_LogSceneStart(nint type, nint scene) => _scene = new MeasuredScene();

    /// <summary>
    /// Stores the elapsed time at this moment, because Seconds goes on growing. A repeated call
    /// overwrites the earlier time.
    /// </summary>
    [UnmanagedCallersOnly]
    private static void Vigil_CXX_LogSceneLoaded(nint type, nint scene) => _scene?.LoadSeconds = _scene.Seconds;

    [UnmanagedCallersOnly]
    private static void Vigil_CXX_LogSceneEnd(nint type, nint scene, int upload)
    {
        // With upload 0 the measurements are discarded, but the scene still ends below.
        if (_scene is not null && upload != 0)
        {
            DeviceServices.Current.Telemetry.Write("scene", new JsonValue
            {
                ["type"] = Text(type),
                ["scene"] = Text(scene),
                ["frames"] = _scene.Frames,
                ["seconds"] = _scene.Seconds,
                ["loadSeconds"] = _scene.LoadSeconds is { } loaded ? new JsonValue(loaded) : null,
                ["sceneInfo"] = _scene.Info,
                ["globalInfo"] = GlobalInfo,
            });
        }
        _scene = null;
    }

    [UnmanagedCallersOnly]
    private static void Vigil_CXX_LogFrameEnd() => _scene?.Frames += 1;

    /// <summary>
    /// The processor time is that of the whole process since its start, not of the scene. Each call
    /// replaces the last value, so the scene's end reports the latest reading.
    /// </summary>
    [UnmanagedCallersOnly]
    private static void Vigil_CXX_LogCPUUsage() => _scene?.Info["cpu_seconds"] = Environment.CpuUsage.TotalTime.TotalSeconds;

    /// <summary>
    /// Shifting by 20 turns bytes into megabytes: 1073741824 becomes 1024.
    /// </summary>
    [UnmanagedCallersOnly]
    private static void Vigil_CXX_LogMemoryUsage() => _scene?.Info["memory_used"] = Environment.WorkingSet >> 20;

    [UnmanagedCallersOnly]
    private static void Vigil_CXX_LogGlobalInfoStr(nint type, nint key, nint value) => GlobalInfo[Text(key)] = Text(value);

    [UnmanagedCallersOnly]
    private static void Vigil_CXX_LogGlobalInfoInt(nint type, nint key, int value) => GlobalInfo[Text(key)] = value;

    [UnmanagedCallersOnly]
    private static void Vigil_CXX_LogGlobalInfoKey(nint type, nint key) => GlobalInfo[Text(key)] = Measure(Text(key));

    [UnmanagedCallersOnly]
    private static void Vigil_CXX_LogSceneInfoStr(nint type, nint scene, nint key, nint value) => _scene?.Info[Text(key)] = Text(value);

    [UnmanagedCallersOnly]
    private static void Vigil_CXX_LogSceneInfoInt(nint type, nint scene, nint key, int value) => _scene?.Info[Text(key)] = value;

    [UnmanagedCallersOnly]
    private static void Vigil_CXX_LogSceneInfoKey(nint type, nint scene, nint key) => _scene?.Info[Text(key)] = Measure(Text(key));

    /// <summary>
    /// A level in the settings wins unchecked; otherwise the machine is rated from 2 to 7.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int Vigil_CXX_RequestGraphicLevel() => DeviceServices.Current.Settings.GraphicLevel ?? GraphicLevels.OfThisMachine();

    /// <summary>
    /// A null pointer becomes an empty text, so keys and values are never null.
    /// </summary>
    private static string Text(nint utf8) => Marshal.PtrToStringUTF8(utf8) ?? "";

    /// <summary>Sizes in megabytes, the frequency in megahertz. Null for what this machine does not tell.</summary>
    private static JsonValue? Measure(string key)
    {
        try
        {
            // A frequency that is missing or does not parse fails its "when" and falls through to
            // the last case, null. It is parsed with the invariant culture because the system
            // writes a decimal point whatever the user's language.
            return key switch
            {
                "memory_ram" => DeviceInfo.Current.SystemMemoryMegabytes,
                "cpu_core" => DeviceInfo.Current.ProcessorCount,
                "cpu_model" => ProcessorFact("model name"),
                "cpu_frequency" when double.TryParse(ProcessorFact("cpu MHz"), CultureInfo.InvariantCulture, out double frequency) => frequency,
                "memory_rom" => new DriveInfo(App.DataPath).TotalSize >> 20,
                "rom_size_avail" => new DriveInfo(App.DataPath).AvailableFreeSpace >> 20,
                _ => null,
            };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Also reached where /proc/cpuinfo does not exist, as on Windows: the missing file
            // raises an IOException.
            return null;
        }
    }

    /// <summary>
    /// Takes the first matching line, so the first processor listed speaks for all. Splitting at
    /// the first colon only keeps later ones: "model name : A: B" gives "A: B".
    /// </summary>
    private static string? ProcessorFact(string name) =>
        File.ReadLines("/proc/cpuinfo").FirstOrDefault(line => line.StartsWith(name, StringComparison.Ordinal))?.Split(':', 2)[^1].Trim();

    private sealed class MeasuredScene
    {
        private readonly long _begun = SteadyClock.Ticks;

        internal JsonValue Info { get; } = JsonValue.NewObject();

        internal int Frames { get; set; }

        internal double? LoadSeconds { get; set; }

        internal double Seconds => TimeSpan.FromTicks(SteadyClock.Ticks - _begun).TotalSeconds;
    }
}
