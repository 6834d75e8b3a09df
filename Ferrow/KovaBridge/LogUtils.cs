using System.Text;
using Engine;

namespace Ferrow;

/// <summary>The bridge's log. Verbose and debug lines are off unless <see cref="DEBUG"/> is set. Any thread.</summary>
public static class LogUtils
{
    public const int LV = 1;
    public const int LD = 2;
    public const int LW = 3;
    public const int LE = 4;

    /// <summary>The lowest level that is written.</summary>
    public static int LogLevel = LD;

    public static bool DEBUG;

    public static string prefix = "[KovaBridge]:";

    /// <summary>Gets every written line too, on the thread that writes it.</summary>
    public static Action<string>? LogDelegate;

    [ThreadStatic]
    private static StringBuilder? _dictionary;

    /// <summary>Ask before making a long debug text.</summary>
    public static bool WritesDebug => DEBUG && LogLevel <= LD;

    public static void V(string msg)
    {
        if (DEBUG && LogLevel <= LV)
            Log.Info(Pass(msg));
    }

    public static void D(string msg)
    {
        if (WritesDebug)
            Log.Info(Pass(msg));
    }

    public static void D(string definePrefix, object? content)
    {
        if (!WritesDebug)
            return;
        StringBuilder line = _dictionary ??= new StringBuilder();
        line.Clear().Append(definePrefix).Append(content?.ToString() ?? "null");
        string text = line.ToString();
        line.Clear();
        D(text);
    }

    public static void W(string msg)
    {
        if (LogLevel <= LW)
            Log.Warning(Pass(msg));
    }

    public static void E(string msg)
    {
        if (LogLevel <= LE)
            Log.Error(Pass(msg));
    }

    private static string Pass(string msg)
    {
        string line = prefix + msg;
        LogDelegate?.Invoke(line);
        return line;
    }
}
