using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine;
using Tulk.Audio;
using Tulk.Internal;

namespace Tulk;

public enum RecordState
{
    Success = 0,
    OnRecording = 1,
    NotStarted = 2,
    NoSamplesRecorded = 3,
    ExceptionCause = 4,
    NoPermission = 5,
}

/// <summary>Voice messages: records one and sends it, or plays one that the script has received. It works beside the sound engine.</summary>
public sealed partial class AudioRecorder
{
    private const int _sample_rate = 48000;
    private const uint LongestSeconds = 3599;

    private static AudioRecorder? _inst;

    private readonly AudioSource player;
    private float[] float_output_buffer = [];
    private AudioClip? rec_clip;
    private int samples_per_channel = -1;

    /// <summary>Where in the clip the oldest sample stands; not 0 when the recording has outlasted its length.</summary>
    private int first_sample;

    private AudioRecorder(GameObject host)
    {
        bool isNew = host.GetComponent<AudioSource>() == null;
        player = host.GetOrAddComponent<AudioSource>();
        player.Loop |= isNew;
        host.GetOrAddComponent<AudioListener>();
    }

    /// <summary>Makes the recorder on first use. False while there is no launch object.</summary>
    [MemberNotNullWhen(true, nameof(_inst))]
    public static bool Ready()
    {
        if (_inst is null && EngineBridge.GetInstance().Alive() is { } launcher)
            _inst = new AudioRecorder(launcher.GameObject);
        return _inst is not null;
    }

    /// <summary>Without the permission it is asked for, and the caller has to try again later.</summary>
    /// <param name="max_record_sec">Of a longer recording the last so many seconds are kept.</param>
    public static bool StartRecord(int max_record_sec) =>
        Ready() && (uint)max_record_sec <= LongestSeconds && _inst.__StartRecording(max_record_sec) == RecordState.Success;

    /// <summary>Throws the recording away. True when it had samples.</summary>
    public static bool StopRecord() => Ready() && _inst.__StopRecording(notSetNull: false) == RecordState.Success;

    /// <summary>Ends the running recording and hands it to the native bridge, which sends it in the background.</summary>
    public static bool SendRecord(string token, string ip, string path, ushort port) => Ready() && _inst.Send(token, ip, path, port);

    /// <summary>The microphone and the clips end with the launch object; the next one gets a new recorder.</summary>
    public static void OnEngineStop()
    {
        _inst?.__StopRecording(notSetNull: false);
        StopPlaying();
        EngineObject.DestroyImmediate(_inst?.play_clip);
        _inst = null;
    }

    private static void Grow(ref float[] buffer, int length)
    {
        if (buffer.Length < length)
            buffer = new float[BitOperations.RoundUpToPowerOf2((uint)length)];
    }

    private RecordState __StartRecording(int max_record_sec)
    {
        if (rec_clip != null)
            return RecordState.OnRecording;
        if (!Permissions.IsGranted(Permissions.Microphone))
        {
            Permissions.Request(Permissions.Microphone);
            return RecordState.NoPermission;
        }
        rec_clip = Microphone.Start(loop: true, max_record_sec, _sample_rate);
        return rec_clip != null ? RecordState.Success : RecordState.NotStarted;
    }

    private RecordState __StopRecording(bool notSetNull)
    {
        if (rec_clip == null)
            return RecordState.NotStarted;
        try
        {
            int position = Microphone.GetPosition();
            (first_sample, samples_per_channel) = Microphone.HasWrapped ? (position, rec_clip.Samples) : (0, position);
            Microphone.End();
            return samples_per_channel > 0 ? RecordState.Success : RecordState.NoSamplesRecorded;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return RecordState.ExceptionCause;
        }
        finally
        {
            if (!notSetNull)
                DropRecording();
        }
    }

    private unsafe bool Send(string token, string ip, string path, ushort port)
    {
        try
        {
            if (__StopRecording(notSetNull: true) != RecordState.Success)
                return false;
            Grow(ref float_output_buffer, samples_per_channel);
            rec_clip!.GetData(float_output_buffer.AsSpan(0, samples_per_channel), first_sample);
            fixed (float* samples = float_output_buffer)
                return Native.AudioRecorder_SendAsync(token, samples, samples_per_channel, ip, path, port);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return false;
        }
        finally
        {
            DropRecording();
        }
    }

    private void DropRecording()
    {
        EngineObject.DestroyImmediate(rec_clip);
        rec_clip = null;
    }
}
