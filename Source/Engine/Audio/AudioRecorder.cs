namespace Tulk;

/// <summary>The voice recorder. There is none yet.</summary>
public static class AudioRecorder
{
    public static void Tick()
    {
    }
}
