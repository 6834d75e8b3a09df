/*
 * Sends the messages of the audio code to replaceable print functions and keeps a separate list of
 * log items. The methods that print pass the text through MessageHandle, which gives it one tag,
 * and then to the delegate set for that level or to the engine's log. Messages of the sound engine
 * arrive at OnMonitorMessage, which filters and completes them and prints them the same way.
 * AddLogItem does not print: it stores an item and tells OnAddLogItem.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text.RegularExpressions;
using Engine;
using SoundEngine;

namespace Tulk.Audio;

public enum LogFunctionType
{
    PlaySound = 0,
    PlayMusic = 1,
    PlayVoice = 2,
    PlayUISound = 3,
    StopPlayingID = 4,
    MIDIEvent = 5,
    Other = 6,
}

public sealed record LogItem(DateTime DateTime, LogLevel LogType, ulong ID, LogFunctionType LogFunctionType, string Message, ulong AkGameObjectID);

/// <summary>The one log of all audio code, and of the sound engine's own messages. Function type and object count for items only.</summary>
public static partial class WwiseLogManager
{
    private const string LogTag = "[Wwise] ";
    private const string IntegrationPrefix = "Wwise: ";

    private static Action<string>? s_printLogDelegate, s_printLogWarningDelegate, s_printLogErrorDelegate;
    private static ulong m_nextAutoLogItemID;

    /// <summary>
    /// Runs at the first use of this class; until then the sound engine's messages are not sent
    /// here.
    /// </summary>
    static WwiseLogManager() => SoundCallbacks.Monitor = OnMonitorMessage;

    /// <summary>Null brings the engine's log back, here and in the next two.</summary>
    [AllowNull]
    public static Action<string> PrintLogImplement
    {
        get => s_printLogDelegate ?? (static message => Log.Info(message));
        set => s_printLogDelegate = value;
    }

    [AllowNull]
    public static Action<string> PrintLogWarningImplement
    {
        get => s_printLogWarningDelegate ?? (static message => Log.Warning(message));
        set => s_printLogWarningDelegate = value;
    }

    [AllowNull]
    public static Action<string> PrintLogErrorImplement
    {
        get => s_printLogErrorDelegate ?? (static message => Log.Error(message));
        set => s_printLogErrorDelegate = value;
    }

    /// <summary>Never trimmed.</summary>
    public static List<LogItem> LogItems { get; set; } = [];

    public static Action<LogItem>? OnAddLogItem { get; set; }

    public static void PrintLog(string message, LogFunctionType logFunctionType = LogFunctionType.Other, ulong akGameObjectID = SoundIds.NoObject) =>
        PrintLogImplement(MessageHandle(message));

    public static void PrintLogWarning(string message, LogFunctionType logFunctionType = LogFunctionType.Other,
        ulong akGameObjectID = SoundIds.NoObject) =>
        PrintLogWarningImplement(MessageHandle(message));

    public static void PrintLogError(string message, LogFunctionType logFunctionType = LogFunctionType.Other,
        ulong akGameObjectID = SoundIds.NoObject) =>
        PrintLogErrorImplement(MessageHandle(message));

    /// <summary>Goes nowhere in the running game.</summary>
    public static void PrintLogDebug(string message, LogFunctionType logFunctionType = LogFunctionType.Other,
        ulong akGameObjectID = SoundIds.NoObject)
    {
    }

    public static void AddLogItem(string message, LogLevel logType, LogFunctionType logFunctionType, ulong akGameObjectID = SoundIds.NoObject)
    {
        // The counter goes up before it is read, so the first item has ID 1.
        var item = new LogItem(DateTime.Now, logType, ++m_nextAutoLogItemID, logFunctionType, message, akGameObjectID);
        // Added first, so a listener finds the item already in the list.
        LogItems.Add(item);
        OnAddLogItem?.Invoke(item);
    }

    private static string MessageHandle(string message)
    {
        // Swaps one prefix for the other: "Wwise: no bank" becomes "[Wwise] no bank". A text that
        // already has the tag keeps it once.
        if (message.StartsWith(IntegrationPrefix, StringComparison.Ordinal))
            message = message[IntegrationPrefix.Length..];
        return message.StartsWith(LogTag, StringComparison.Ordinal) ? message : LogTag + message;
    }

    private static void OnMonitorMessage(MonitorCode code, MonitorLevel level, uint playingId, ulong objectId, string text)
    {
        if (code is MonitorCode.VoiceStarving or MonitorCode.StreamingSourceStarving or MonitorCode.MultimediaServiceNotEnabled)
            return;
        text = SoundCallbacks.MakeReadable(text, playingId, objectId);
        // Takes the first run of digits in the readable text as the bank's id and adds the name
        // known for it. Without digits the parse fails and the text stays as it is; an id that is
        // not in the table adds an empty name.
        if (code == MonitorCode.BankLoadFailed && ulong.TryParse(Digits().Match(text).ValueSpan, out ulong bankId))
            text += $". 声音库名: \"{WwiseResourceManager.Instance.SoundBankIDToNameDict.GetValueOrDefault(bankId)}\"";

        text = $"[{nameof(SoundCallbacks)}] {text}.";
        // There are just two outcomes: a level other than Error is printed as a plain message, not
        // as a warning.
        if (level == MonitorLevel.Error)
            PrintLogError(text);
        else
            PrintLog(text);
    }

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Digits();
}
