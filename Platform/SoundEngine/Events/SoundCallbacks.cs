using Engine;

namespace SoundEngine;

public enum MonitorCode
{
    BankLoadFailed,
    MediaLoadFailed,
    EventNotFound,
    UnknownObject,
    ExternalSourceMissing,
    SourceFailed,

    /// <summary>A sound was left out for lack of voices.</summary>
    VoiceStarving,

    /// <summary>These two are a phone's: a desktop never reports them.</summary>
    StreamingSourceStarving,
    MultimediaServiceNotEnabled,
}

public enum MonitorLevel
{
    Message,
    Error,
}

public delegate void MonitorCallback(MonitorCode code, MonitorLevel level, uint playingId, ulong objectId, string text);

/// <summary>Collects what the sound engine has to tell, and delivers it on the main thread once a frame.</summary>
public static class SoundCallbacks
{
    private static readonly Queue<Call> Calls = new();
    private static readonly Queue<(MonitorCode Code, MonitorLevel Level, uint PlayingId, ulong ObjectId, string Text)> Reports = new();

    private readonly record struct Call(EventInstance Instance, SoundCallbackType Type, float Duration);

    /// <summary>Gets the messages of all levels. Stays over the engine's stop and start.</summary>
    public static MonitorCallback? Monitor { get; set; }

    /// <summary>Forgets what has not been delivered.</summary>
    public static void Reset()
    {
        Calls.Clear();
        Reports.Clear();
    }

    /// <summary>A monitor's text with the playing id and the object's name behind it, where it has them.</summary>
    public static string MakeReadable(string text, uint playingId, ulong objectId)
    {
        if (playingId != 0)
            text += $" (playing id {playingId})";
        return objectId == SoundIds.NoObject ? text : $"{text} (object {SoundSystem.NameOf(objectId)})";
    }

    /// <summary>What the callbacks cause waits for the next time. One that fails is logged and does not stop the others.</summary>
    public static void Deliver()
    {
        for (int left = Reports.Count + Calls.Count; left > 0; left--)
        {
            try
            {
                if (Reports.TryDequeue(out var report))
                    Monitor?.Invoke(report.Code, report.Level, report.PlayingId, report.ObjectId, report.Text);
                else if (Calls.TryDequeue(out Call call))
                    call.Instance.CallBack(call.Type, call.Duration);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    internal static void Queue(EventInstance instance, SoundCallbackType type, float duration) => Calls.Enqueue(new Call(instance, type, duration));

    internal static void Report(MonitorCode code, string text, uint playingId = 0, ulong objectId = SoundIds.NoObject) =>
        Reports.Enqueue((code, code == MonitorCode.VoiceStarving ? MonitorLevel.Message : MonitorLevel.Error, playingId, objectId, text));
}
