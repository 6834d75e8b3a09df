using Engine;

namespace Tulk;

public sealed partial class AudioRecorder
{
    private const int StreamedSamples = 4096;

    /// <summary>Guards the four fields below it, which the audio thread shares.</summary>
    private readonly Lock _gate = new();
    private float[] float_input_buffer = [];
    private int input_index;
    private int input_length = -1;
    private bool stop_request;

    private bool stopped = true;
    private AudioClip? play_clip;

    /// <summary>Plays a copy of the script's samples, one channel at 48 kHz, in place of what plays.</summary>
    public static void Play(LongPtr data, int length)
    {
        if (Ready() && data != 0 && length > 0)
            _inst.__PlayUnsafe(ScriptMemory.View<float>(data, length));
    }

    public static void StopPlaying() => _inst?.player.Alive()?.Stop();

    public static bool GetIsPlaying() => _inst?.player.Alive()?.IsPlaying ?? false;

    /// <summary>Stops the source once the samples are used up.</summary>
    public static void Tick()
    {
        if (_inst is not { stopped: false } recorder)
            return;
        lock (recorder._gate)
            recorder.stopped = recorder.stop_request;
        if (recorder.stopped)
            StopPlaying();
    }

    private void __PlayUnsafe(ReadOnlySpan<float> samples)
    {
        if (rec_clip != null)
        {
            Log.Error("AudioRecorder.Play failed! System is still on recording!");
            return;
        }
        if (player == null)
            return;

        player.Stop();
        Publish(0); // the reader keeps off the buffer while it is filled
        Grow(ref float_input_buffer, samples.Length);
        samples.CopyTo(float_input_buffer);
        Publish(samples.Length);
        stopped = false;

        if (play_clip == null)
            play_clip = AudioClip.CreateStreamed("StreamedPCM", StreamedSamples, _sample_rate, ReadSamples);
        player.Clip = play_clip;
        player.Play();
    }

    private void Publish(int length)
    {
        lock (_gate)
            (input_index, input_length, stop_request) = (0, length, false);
    }

    /// <summary>On the audio thread. The array comes filled with zeros.</summary>
    private void ReadSamples(float[] target)
    {
        lock (_gate)
        {
            int count = Math.Min(input_length - input_index, target.Length);
            stop_request = count <= 0;
            if (stop_request)
                return;
            float_input_buffer.AsSpan(input_index, count).CopyTo(target);
            input_index += count;
        }
    }
}
