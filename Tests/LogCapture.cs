/*
 * Takes the place of the engine's log handler when it is made, keeps each line written for tests
 * to query, and puts the former handler back on disposal.
 */
using Engine;

namespace Tests;

/// <summary>Collects the engine's log until it is disposed.</summary>
internal sealed class LogCapture : ILogHandler, IDisposable
{
    /// <summary>
    /// Nested captures must be disposed in reverse order, since each restores the handler it found.
    /// </summary>
    private readonly ILogHandler _previous = Log.Handler;
    private readonly List<(LogLevel Level, string Message)> _lines = [];

    public LogCapture() => Log.Handler = this;

    public IReadOnlyList<(LogLevel Level, string Message)> Lines => _lines;

    public IEnumerable<string> Errors => _lines.Where(l => l.Level == LogLevel.Error).Select(l => l.Message);

    /// <summary>Safe while other threads write.</summary>
    public bool Has(string text)
    {
        lock (_lines)
            return _lines.Exists(line => line.Message.Contains(text));
    }

    public void Write(LogLevel level, string message, EngineObject? context)
    {
        lock (_lines)
            _lines.Add((level, message));
    }

    public void Clear()
    {
        lock (_lines)
            _lines.Clear();
    }

    public void Dispose() => Log.Handler = _previous;
}
