using Game.Client;
using Tulk;

namespace Game.Calls;

internal enum JoinResult
{
    Joined = 0,
    NotStarted = -1,

    /// <summary>Also after a join that failed: leave first.</summary>
    AlreadyInRoom = -2,

    /// <summary>The room's name or the application's id is empty.</summary>
    NoRoom = -3,
    EmptyToken = -1000,

    /// <summary>The user's name is empty, longer than 255 bytes or has control characters.</summary>
    BadUser = -1001,

    /// <summary>No port is free.</summary>
    NoConnection = -2001,
}

/// <summary>Talking to the other games that are in the same room of the same application. One room at a time.</summary>
internal static class VoiceChat
{
    /// <summary>Voice chat tells only the log of a microphone that is missing, so the recorder tries it for a moment.</summary>
    public static bool FindMicrophone()
    {
        const int seconds = 1;
        if (!Call.To(MethodSigCS.AudioRecorder_StartRecord).With(seconds).Send().Read<bool>())
            return false;
        Call.To(MethodSigCS.AudioRecorder_StopRecord).Send();
        return true;
    }

    /// <summary>Does nothing when it has been started.</summary>
    public static void Start(string application) => Call.To(MethodSigCS.RtcVideo_CreateRtcVideo).WithInline(application).Send();

    /// <summary>Leaves the room too.</summary>
    public static void Stop() => Call.To(MethodSigCS.RtcVideo_Destroy).Send();

    /// <summary>Begins with the microphone off and the speaker on. Whoever is in the room under this user's name is dropped.</summary>
    public static JoinResult Join(string room, string user, string token) =>
        Call.To(MethodSigCS.RtcVideo_JoinRoom).WithInline(room).WithInline(user).WithInline(token).Send().Read<JoinResult>();

    public static void Leave() => Call.To(MethodSigCS.RtcVideo_LeaveRoom).Send();

    /// <summary>Does nothing outside a room.</summary>
    public static void SetMicrophone(bool isOn) => Call.To(MethodSigCS.RtcVideo_SetEnableMicrophone).With(isOn).Send();

    /// <inheritdoc cref="SetMicrophone"/>
    public static void SetSpeaker(bool isOn) => Call.To(MethodSigCS.RtcVideo_SetEnableSpeakerphone).With(isOn).Send();
}
