using Ferrow;

namespace Tamber;

public enum MonitorLogLevel
{
    Warn,
    Error,
    Exception,
    Assert,
    ProcessInfo,
}

/// <summary>A failure to report. Its hybrid strings are used up by the report.</summary>
public sealed class ExceptionInfo(
    string? name, HybridString reason, HybridString stack, HybridString filterJson, HybridString extraParamsJson)
{
    public string? Name = name;
    public HybridString Reason = reason;
    public HybridString Stack = stack;
    public HybridString FilterJson = filterJson;
    public HybridString ExtraParamsJson = extraParamsJson;

    /// <summary>When set, it is sent in place of <see cref="FilterJson"/>.</summary>
    public object? Filter;

    /// <summary>When set, it is sent in place of <see cref="ExtraParamsJson"/>.</summary>
    public object? ExtraParams;

    public ExceptionInfo(string? name, string? reason, string? stack, string? filterJson, string? extraParamsJson)
        : this(name, new HybridString(reason), new HybridString(stack), new HybridString(filterJson), new HybridString(extraParamsJson))
    {
    }

    public ExceptionInfo(string? name, HybridString reason, HybridString stack, object? filter, object? extraParams)
        : this(name, reason, stack, default(HybridString), default(HybridString))
    {
        Filter = filter;
        ExtraParams = extraParams;
    }
}

public sealed class UploadFileInfo(string? path, string? type, string? scene)
{
    public string? Path = path;
    public string? Type = type;
    public string? Scene = scene;
}
