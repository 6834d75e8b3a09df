namespace Engine;

/// <summary>The three levels of the engine's log.</summary>
public enum LogLevel
{
    Information,
    Warning,
    Error,
}

/// <summary>Receives every line that passes the log's level filter.</summary>
public interface ILogHandler
{
    void Write(LogLevel level, string message, EngineObject? context);
}

/// <summary>
/// The engine's log. Lines may come from any thread; the handler in place when a line is written gets it.
/// </summary>
public static class Log
{
    private static readonly bool[] StackTraces = [false, false, false];
    private static ILogHandler _handler = new ConsoleLogHandler();

    public static ILogHandler Handler
    {
        get => _handler;
        set => _handler = value ?? throw new ArgumentNullException(nameof(value));
    }

    /// <summary>Whether lines of a level carry the managed stack of their writer. Off at start.</summary>
    public static bool GetStackTrace(LogLevel level) => StackTraces[(int)level];

    public static void SetStackTrace(LogLevel level, bool enabled) => StackTraces[(int)level] = enabled;

    public static void Info(string message, EngineObject? context = null) => Write(LogLevel.Information, message, context);

    public static void Warning(string message, EngineObject? context = null) => Write(LogLevel.Warning, message, context);

    public static void Error(string message, EngineObject? context = null) => Write(LogLevel.Error, message, context);

    /// <summary>An error with its whole description, whatever the stack-trace setting says.</summary>
    public static void Exception(Exception exception, EngineObject? context = null) =>
        _handler.Write(LogLevel.Error, exception.Describe(), context);

    private static void Write(LogLevel level, string message, EngineObject? context)
    {
        if (StackTraces[(int)level])
            message = message + Environment.NewLine + new System.Diagnostics.StackTrace(2, fNeedFileInfo: true);
        _handler.Write(level, message, context);
    }
}

/// <summary>Information to standard output, warnings and errors to standard error, one line a message.</summary>
public sealed class ConsoleLogHandler : ILogHandler
{
    public void Write(LogLevel level, string message, EngineObject? context)
    {
        switch (level)
        {
            case LogLevel.Information:
                Console.Out.WriteLine(message);
                break;
            case LogLevel.Warning:
                Console.Error.WriteLine("warning: " + message);
                break;
            default:
                Console.Error.WriteLine("error: " + message);
                break;
        }
    }
}
