using Engine;

namespace Tulk;

/// <summary>The script's log.</summary>
public static partial class DebugImpl
{
    public static partial void Bind();

    // The host's stack says nothing about the script, so the line goes without it.
    /// byte level (0 information, 1 warning, 2 error), text
    [Serves(MethodSigCS.Log)]
    private static void Debug_Log(MemoryStore store)
    {
        byte level = store.Read<byte>();
        string message = store.ReadStringByPointer();
        switch (level)
        {
            case 0:
                WithoutStackTrace(LogLevel.Information, Log.Info, message);
                break;
            case 1:
                WithoutStackTrace(LogLevel.Warning, Log.Warning, message);
                break;
            case 2:
                WithoutStackTrace(LogLevel.Error, Log.Error, message);
                break;
        }
    }

    private static void WithoutStackTrace(LogLevel level, Action<string, EngineObject?> log, string message)
    {
        bool hadStackTrace = Log.GetStackTrace(level);
        Log.SetStackTrace(level, false);
        try
        {
            log(message, null);
        }
        finally
        {
            Log.SetStackTrace(level, hadStackTrace);
        }
    }
}
