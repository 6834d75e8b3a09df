namespace Voice;

/// <summary>What entries answer and callbacks report.</summary>
internal static class Result
{
    internal const int Done = 0;
    internal const int Refused = -1;

    internal const int InvalidToken = -1000;
    internal const int InvalidUser = -1001;
    internal const int DuplicateLogin = -1004;
    internal const int NoPort = -2001;

    internal const int NoMicrophonePermission = -5002;
    internal const int NoMicrophone = -5005;
    internal const int NoSpeaker = -5006;

    /// <summary>For the log: what a code means to the player. Null for those that a call has answered itself.</summary>
    internal static string? Explain(int code) => code switch
    {
        DuplicateLogin => "Voice chat has left the room: the same user has joined it elsewhere.",
        NoMicrophonePermission => "Voice chat may not use the microphone: the others hear nothing.",
        NoMicrophone => "Voice chat has no microphone: the others hear nothing.",
        NoSpeaker => "Voice chat has no speaker: the others are not heard.",
        _ => null,
    };
}
