/*
 * Sends each text as a Log call with its level byte first; this replaces the message on the shared
 * stack.
 */
using Tulk;

namespace Game.Client;

/// <summary>Writes to the engine's log.</summary>
internal static class ScriptLog
{
    internal static void Info(string text) => Write(0, text);

    internal static void Warning(string text) => Write(1, text);

    internal static void Error(string text) => Write(2, text);

    private static void Write(byte level, string text) => Call.To(MethodSigCS.Log).With(level).With(text).Send();
}
