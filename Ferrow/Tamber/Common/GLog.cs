/*
 * Filters messages by severity, puts a prefix and an optional tag in front and passes them to the
 * engine's log. The plain methods meet in Write, which also feeds OutputDelegate; the format
 * methods meet in WriteFormat, which goes to the engine alone. LogException takes its own path and
 * hands over the exception itself, not a text. Level, prefix and OutputDelegate are shared static
 * state, read anew at each call.
 */
using System.Globalization;
using Engine;

namespace Tamber;

/// <summary>
/// The order counts, since a message passes when its level is not below GLog.Level: Warning lets
/// warnings and errors through, and None, the highest, silences everything.
/// </summary>
public enum LogLevel
{
    Debug,
    Info,
    Warning,
    Error,
    None,
}

/// <summary>The log of the platform services. Any thread.</summary>
public static class GLog
{
    /// <summary>The lowest level that is written.</summary>
    public static LogLevel Level = LogLevel.Info;

    public static string prefix = "[Tamber]:";

    /// <summary>Gets every written line first, except those made from a format.</summary>
    public static Action<object>? OutputDelegate;

    public static void LogDebug(object? message, string? tag = null) => Write(LogLevel.Debug, message, tag);

    /// <summary>The text is only made when it is written.</summary>
    public static void LogDebug(Func<string> message, string? tag = null)
    {
        // Tested before message() runs, as the same test in Write would come too late to save that
        // work.
        if (Level <= LogLevel.Debug)
            Write(LogLevel.Debug, message(), tag);
    }

    public static void LogInfo(object? message, string? tag = null) => Write(LogLevel.Info, message, tag);

    public static void LogWarning(object? message) => Write(LogLevel.Warning, message, null);

    public static void LogError(object? message, string? tag = null) => Write(LogLevel.Error, message, tag);

    public static void LogException(Exception exception)
    {
        if (Level > LogLevel.Error)
            return;
        OutputDelegate?.Invoke(exception);
        Log.Exception(exception);
    }

    public static void LogDebugFormat(string format, params object?[] args) => WriteFormat(LogLevel.Debug, format, args);

    public static void LogInfoFormat(string format, params object?[] args) => WriteFormat(LogLevel.Info, format, args);

    public static void LogWarningFormat(string format, params object?[] args) => WriteFormat(LogLevel.Warning, format, args);

    public static void LogErrorFormat(string format, params object?[] args) => WriteFormat(LogLevel.Error, format, args);

    public static string GenerateExtraTag(string? tag) => string.IsNullOrEmpty(tag) ? "" : "{" + tag + "}";

    // Assertions are switched off in this build.
    public static void Assert(bool condition) { }

    /// <summary>
    /// Callers still evaluate the arguments, although the body is empty.
    /// </summary>
    public static void Assert(bool condition, object? message) { }

    public static void Assert(bool condition, object? message, EngineObject? context) { }

    public static void AssertFormat(bool condition, string format, params object?[] args) { }

    public static void LogAssertion(object? message) { }

    public static void LogAssertionFormat(string format, params object?[] args) { }

    private static void Write(LogLevel level, object? message, string? tag)
    {
        if (Level > level)
            return;
        // With the default prefix, the message "ok" and the tag "pay" give "[Tamber]:{pay}ok"; a
        // null message adds nothing.
        string line = prefix + GenerateExtraTag(tag) + message;
        OutputDelegate?.Invoke(line);
        ToEngine(level, line);
    }

    private static void WriteFormat(LogLevel level, string format, object?[] args)
    {
        // The prefix stays outside string.Format, so braces in it are not read as placeholders. A
        // format that asks for more arguments than it gets throws, but only at a level that is
        // written.
        if (Level <= level)
            ToEngine(level, prefix + string.Format(CultureInfo.InvariantCulture, format, args));
    }

    private static void ToEngine(LogLevel level, string line)
    {
        if (level == LogLevel.Error)
            Log.Error(line);
        else if (level == LogLevel.Warning)
            Log.Warning(line);
        else
            Log.Info(line);
    }
}
