namespace Tulk.Impl;

public static partial class AudioRecorderImpl
{
    public static partial void Bind();

    /// int most seconds, 1 to 3599 -> bool started
    private static void AudioRecorder_StartRecord(MemoryStore store) => SharedInvokeStack.Return(AudioRecorder.StartRecord(store.Read<int>()));

    /// nothing -> bool the recording, which is dropped, had samples
    private static void AudioRecorder_StopRecord(MemoryStore store) => SharedInvokeStack.Return(AudioRecorder.StopRecord());

    /// inline text token, inline text host, inline text path, uint16 port -> bool handed over
    private static void AudioRecorder_SendRecord(MemoryStore store)
    {
        string token = store.ReadString(), ip = store.ReadString(), path = store.ReadString();
        ushort port = store.Read<ushort>();
        SharedInvokeStack.Return(AudioRecorder.SendRecord(token, ip, path, port));
    }

    /// address of float samples, int count
    private static void AudioRecorder_Play(MemoryStore store)
    {
        LongPtr samples = store.Read<LongPtr>();
        AudioRecorder.Play(samples, store.Read<int>());
    }

    /// nothing
    private static void AudioRecorder_StopPlaying(MemoryStore store) => AudioRecorder.StopPlaying();

    /// nothing -> bool playing
    private static void AudioRecorder_GetIsPlaying(MemoryStore store) => SharedInvokeStack.Return(AudioRecorder.GetIsPlaying());
}
