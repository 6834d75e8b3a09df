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
}
