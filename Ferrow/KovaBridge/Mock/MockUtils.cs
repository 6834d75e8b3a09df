using System.Text.RegularExpressions;
using Engine;
using Engine.Json;

namespace Ferrow;

/// <summary>
/// Answers calls and raises events from JSON files, for runs without a device side. Nothing turns it on by itself. Main
/// thread only.
/// </summary>
public static partial class MockUtils
{
    private static readonly Dictionary<string, JsonValue?> MethodMockData = [];
    private static readonly Dictionary<string, List<JsonValue?>> EventMockData = [];

    /// <summary>Adds the content of every file in the folder "Mock" of the streaming assets. Later entries replace earlier ones.</summary>
    public static void InitMockData()
    {
        string folder = Path.Combine(App.StreamingAssetsPath, "Mock");
        if (!Directory.Exists(folder))
            return;
        foreach (string file in Directory.EnumerateFiles(folder))
        {
            if (!MockFile().IsMatch(file))
                continue;
            Log.Info("Mock File:" + file);
            if (JsonMapper.ToObject<MockModule>(File.ReadAllText(file)) is { } module)
                Add(module);
        }
    }

    public static void ClearMockData()
    {
        MethodMockData.Clear();
        EventMockData.Clear();
    }

    /// <summary>False when there is no mocked answer, so that the caller makes a real call.</summary>
    public static bool Call(string target, JsonValue? param, BridgeCallBack? callback)
    {
        if (!MethodMockData.TryGetValue(target, out JsonValue? data))
            return false;
        KovaBridge.CallMock(target, param, data, callback);
        return true;
    }

    public static bool CallSync(string target, out object? value)
    {
        bool found = MethodMockData.TryGetValue(target, out JsonValue? data);
        value = data?.ToPlain();
        return found;
    }

    /// <summary>Raises the stored event with the tag, or the first one when none has it.</summary>
    public static void InvokeMockEvent(string target, string tag)
    {
        if (EventMockData.TryGetValue(target, out List<JsonValue?>? events) && events.Count > 0)
            BridgeCore.InvokeMockEvent(target, Choose(events, tag));
    }

    public static JsonValue? GetEventMockData(string target, string tag) =>
        EventMockData.TryGetValue(target, out List<JsonValue?>? events) && events.Count > 0 ? Choose(events, tag) : null;

    public static void InvokeMockEvent(string target, JsonValue? data)
    {
        if (EventMockData.ContainsKey(target))
            BridgeCore.InvokeMockEvent(target, data);
    }

    private static JsonValue? Choose(List<JsonValue?> events, string tag) =>
        events.Find(e => e?["tag"]?.ToString() == tag) ?? events[0];

    private static void Add(MockModule module)
    {
        if (module.mode == MockMode.DisableAll)
            return;
        foreach (MockMethod method in module.methods ?? [])
        {
            if (method.enable || module.mode == MockMode.EnableAll)
                MethodMockData[method.target] = method.data;
        }
        foreach (MockEvent mocked in module.events ?? [])
        {
            if (mocked.enable || module.mode == MockMode.EnableAll)
                EventMockData[mocked.target] = mocked.data ?? [];
        }
    }

    /// <summary>The dot stands for any character: files named so are in use.</summary>
    [GeneratedRegex("(.json)$")]
    private static partial Regex MockFile();
}
