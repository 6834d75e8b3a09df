/*
 * Filters messages by level, puts the prefix before them and writes them to the engine's log.
 * Plain messages go through Write, which hands the line to OutputDelegate first; messages with a
 * format go through WriteFormat, which goes to the engine's log only. Exceptions take their own
 * path and reach both places as objects, without the prefix. Level, prefix and OutputDelegate are
 * static and read at each call, so a change affects all later lines.
 */
using Engine;

namespace kelprtc;

/// <summary>
/// The order is the filter: a message is written when Level is not above its own level. With Level
/// at Warning (2), Info (1) is dropped and Error (3) is written, so a new member must be put in its
/// place by severity.
/// </summary>
public enum LogLevel
{
    Debug,
    Info,
    Warning,
    Error,
    /// <summary>
    /// Stands above Error, so as a Level it stops errors and exceptions too.
    /// </summary>
    None,
}

/// <param name="message">A finished line, or an exception.</param>
public delegate void KelpRTClogOutpoutDelegate(object message);

/// <summary>The log of voice chat. Any thread may write; the settings are made before there is an engine.</summary>
public static class KelpRTCLog
{
    public const string SDK_API_CALL = "rtc_sdk_api_call";
    public const string SDK_CALLBACK = "rtc_sdk_callback";

    public static LogLevel Level { get; set; } = LogLevel.Info;

    public static string prefix { get; set; } = "[KelpRTC]:";

    /// <summary>Gets each line before the engine's log does, on any thread; not those of the methods with a format.</summary>
    public static KelpRTClogOutpoutDelegate? OutputDelegate { get; set; }

    public static void ReportApiCall(string apiName, string? logInfo) => LogInfo($"{prefix}, {SDK_API_CALL}: {apiName}, {logInfo}");

    public static void ReportCallback(string callbackName, string? logInfo) =>
        LogInfo($"{prefix}, {SDK_CALLBACK}: {callbackName}, {logInfo}");

    public static void LogDebug(object? message) => Write(LogLevel.Debug, message);

    /// <summary>The text is only made when it will be written.</summary>
    public static void LogDebug(Func<string> message)
    {
        // Write tests the level again; this test is here so that message is not called in vain.
        if (Level <= LogLevel.Debug)
            Write(LogLevel.Debug, message());
    }

    public static void LogDebugFormat(string format, params object?[] arguments) => WriteFormat(LogLevel.Debug, format, arguments);

    /// <summary>
    /// The tripled braces print one literal pair around the tag: tag net and message up give
    /// {net}up, and Write then adds the prefix.
    /// </summary>
    public static void LogInfo(object? message, string? extraTag = "") =>
        Write(LogLevel.Info, string.IsNullOrEmpty(extraTag) ? message : $"{{{extraTag}}}{message}");

    public static void LogInfoFormat(string format, params object?[] arguments) => WriteFormat(LogLevel.Info, format, arguments);

    public static void LogWarning(object? message) => Write(LogLevel.Warning, message);

    public static void LogWarningFormat(string format, params object?[] arguments) => WriteFormat(LogLevel.Warning, format, arguments);

    public static void LogError(object? message) => Write(LogLevel.Error, message);

    public static void LogErrorFormat(string format, params object?[] arguments) => WriteFormat(LogLevel.Error, format, arguments);

    public static void LogException(Exception exception)
    {
        if (Level > LogLevel.Error)
            return;
        ToSink(exception);
        Log.Exception(exception);
    }

    // Assertions are written at no level.

    public static void Assert(bool condition) { }

    /// <summary>
    /// A false condition neither logs nor throws, and the caller goes on. The arguments are still
    /// evaluated.
    /// </summary>
    public static void Assert(bool condition, string? message) { }

    public static void Assert(bool condition, object? message) { }

    public static void AssertFormat(bool condition, string format, params object?[] arguments) { }

    public static void LogAssertion(object? message) { }

    public static void LogAssertionFormat(string format, params object?[] arguments) { }

    private static void Write(LogLevel level, object? message)
    {
        if (Level > level)
            return;
        // A null message adds nothing, so the line is then the prefix alone.
        string line = prefix + message;
        ToSink(line);
        ToEngine(level, line);
    }

    private static void WriteFormat(LogLevel level, string format, object?[] arguments)
    {
        // Each placeholder needs its argument, because string.Format throws otherwise. It runs
        // only when the level lets the line through.
        if (Level <= level)
            ToEngine(level, prefix + string.Format(format, arguments));
    }

    private static void ToSink(object message)
    {
        try
        {
            OutputDelegate?.Invoke(message);
        }
        catch (Exception error)
        {
            // Goes to the engine's log directly, since LogException would call the failing
            // delegate again.
            Log.Exception(error); // callbacks write here, and nothing may be thrown at the library
        }
    }

    /// <summary>
    /// Debug has no branch of its own and is written as Info.
    /// </summary>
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
