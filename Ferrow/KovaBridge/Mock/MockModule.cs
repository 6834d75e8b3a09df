using Engine.Json;

namespace Ferrow;

public enum MockMode
{
    /// <summary>Only entries that are enabled.</summary>
    Optional = 0,
    EnableAll = 1,
    DisableAll = 2,
}

/// <summary>The content of a mock file.</summary>
public sealed class MockModule
{
    public string? name;
    public MockMode mode;
    public List<MockEvent>? events;
    public List<MockMethod>? methods;
}

public sealed class MockMethod
{
    public string target = "";
    public int type;
    public bool enable;
    public JsonValue? param;

    /// <summary>The answer.</summary>
    public JsonValue? data;
}

public sealed class MockEvent
{
    public string target = "";
    public bool enable;

    /// <summary>The events that can be raised; each may carry a "tag" to ask for it.</summary>
    public List<JsonValue?>? data;
}
