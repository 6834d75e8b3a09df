namespace Tulk;

/// <summary>Starts the sound engine beside the script. Nothing sounds yet.</summary>
public static class AudioBridge
{
    public static void OnEngineStart()
    {
    }

    public static void OnEngineReady()
    {
    }

    public static void Tick()
    {
    }

    public static void OnEngineStop()
    {
    }
}
