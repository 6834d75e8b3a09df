/*
 * Records, sends and plays voice messages by building the calls a script would make and sending
 * them through the native bridge. The constructor puts a sine tone in place of the microphone and
 * waits for the bridge. The ear then moves time on, which fills the recording and plays messages,
 * and a local server receives what is sent. The small helpers at the end wrap one bridge call
 * each. Dispose puts the shared settings back and checks that no recording outlived the bridge.
 */
using Engine;
using Game.Client;
using SoundEngine;
using Tests.Assets;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Sound;

/// <summary>Voice messages, by script calls and through the real native bridge.</summary>
public sealed class RecorderTests : ScriptTest
{
    /// <summary>No whole number of its waves fits a second: a seam in a recording shows as a step.</summary>
    private const float Hertz = 440.5f;

    /// <summary>
    /// Field initialisers run in this order and before any constructor body, so the rate is read
    /// before the launcher below is created.
    /// </summary>
    private readonly int _frameRate = App.TargetFrameRate;
    private readonly ContentFolder _noBanks = new();
    private readonly Ear _ear = new();
    private readonly GameObject _launcher = new("Launcher", typeof(EngineBridge));

    public RecorderTests()
        : base(start: false)
    {
        MicrophoneStream.StandInTone = Hertz;
        _launcher.GetComponent<EngineBridge>()!.server = true; // no music, no label
        ContentFolder.RunUntil(static () => EngineBridge.GetInstance() != null);
        // Drops the errors logged while starting, so that the tests see just their own.
        TakeErrors();
    }

    /// <summary>
    /// The launcher goes first, because its end must also stop a recording that a test left
    /// running. The microphone is looked at right after that, but the assertion waits until
    /// everything is cleaned up, so that a failure does not spoil later tests.
    /// </summary>
    public override void Dispose()
    {
        EngineObject.DestroyImmediate(_launcher);
        bool wasLeftOn = Microphone.IsRecording;
        (MicrophoneStream.StandInTone, EngineConfig.network_as_server) = (null, false);
        (App.TargetFrameRate, Screen.SleepTimeout) = (_frameRate, Screen.SystemSleep);
        Permissions.Reset();
        _ear.Dispose();
        _noBanks.Dispose();
        base.Dispose();
        Assert.False(wasLeftOn);
    }

    [Theory]
    [InlineData(5, 0.6, 0.6)]
    [InlineData(1, 1.3, 1)] // outlasts its length
    public void A_recording_arrives_whole_and_plays_back_with_its_pitch_and_length(int mostSeconds, double spoken, double kept)
    {
        using var server = new LocalServer(200, []);
        Assert.True(StartRecord(mostSeconds));
        _ear.Listen(spoken);
        Assert.True(Send("secret", "127.0.0.1", "voice/7", server.Port));
        // No time passes between the two calls, so there are no samples yet and the stop answers
        // false.
        Assert.True(StartRecord(1) && !StopRecord()); // its buffers are free at once

        (string[] head, byte[] body) = server.WaitForRequest();
        Assert.Equal("POST /voice/7 HTTP/1.1", head[0]);
        Assert.Contains("Authorization: Bearer secret", head);
        float[] samples = SoundData.Read(body).Left;
        Assert.Equal(kept * Samples.Rate, samples.Length, 1.0);
        // A recording that outlasts its length keeps its latest part: of 1.3 s with room for 1 s,
        // the first 14400 samples are gone. The expected sine starts at that offset.
        double first = (spoken - kept) * Samples.Rate;
        Assert.InRange(samples.Select((sample, i) => Math.Abs(sample - 0.5 * Math.Sin(Math.Tau * Hertz * (first + i) / Samples.Rate))).Max(), 0, 1e-3);

        Play(samples);
        Assert.True(IsPlaying());
        float[] heard = _ear.Listen(kept + 0.1).Left;
        Assert.False(IsPlaying());
        Assert.Equal(kept, heard.SecondsHeard(), 0.001);
        Assert.True(heard.AsSpan().IndexOf(samples.AsSpan(256)) >= 0); // every sample after the first 5 ms, as it is
    }

    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    public void The_stand_in_tone_lasts_as_long_as_the_frames_however_fast_they_run(int framesASecond)
    {
        Assert.True(StartRecord(5));
        // 30 frames of 50 ms or 300 frames of 5 ms both make 1.5 s, thus 72000 samples.
        for (int frame = 0; frame < 1.5 * framesASecond; frame++)
            MainLoop.RunFrame(1f / framesASecond); // the steady clock stands still
        Assert.Equal(1.5 * Samples.Rate, Microphone.GetPosition());
    }

    [Fact]
    public void What_a_start_a_stop_and_a_send_answer()
    {
        // Nothing records yet, and lengths of -1, 0 and 3600 s are refused; the next line shows
        // 3599 s to be accepted.
        Assert.Equal([false, false, false, false, false], [IsPlaying(), StopRecord(), StartRecord(-1), StartRecord(0), StartRecord(3600)]);
        // The second start fails because the first recording is still on.
        Assert.Equal([true, false], [StartRecord(3599), StartRecord(1)]);
        _ear.Listen(0.1);
        // Room for all 3599 s at four bytes a sample would take about 691 MB, so memory must
        // follow what has been recorded.
        Assert.InRange(ObjectRegistry.All<AudioClip>().Single().RuntimeMemorySize, 1, 1 << 20);
        Play([0.5f]);
        Assert.Equal(["AudioRecorder.Play failed! System is still on recording!"], TakeErrors());
        // Once stopped, there is no recording left to send.
        Assert.Equal([true, false], [StopRecord(), Send("t", "127.0.0.1", "/", 9)]);

        Assert.Equal([true, false], [StartRecord(1), Send("t", "127.0.0.1", "/", 9)]); // without samples
        // This start succeeds only because the failed send before it ended its recording.
        Assert.True(StartRecord(1));
        _ear.Listen(0.1);
        // The line break in the token would begin another header line in the request, so the send
        // is refused. Its clip must still be released, as the next check shows.
        Assert.False(Send("t\r\nX-Admin:1", "127.0.0.1", "/", 9));
        Assert.Empty(ObjectRegistry.All<AudioClip>());
    }

    [Fact]
    public void Without_the_permission_it_is_asked_for_and_a_later_start_succeeds()
    {
        Permissions.Set(Permissions.Microphone, PermissionState.GrantedWhenAsked);
        // The first start answers false at once and only asks; the grant arrives while the frames
        // below run.
        Assert.False(StartRecord(1));
        _ear.Listen(0.02);
        // This recording is still on when the test ends, and Dispose relies on the launcher's end
        // to stop it.
        Assert.True(StartRecord(1));
    }

    [Fact]
    public void A_new_message_takes_the_place_of_the_one_that_plays_from_its_first_sample()
    {
        Play(Samples.Tone(300, 1));
        _ear.Listen(0.1);
        // Passes address and count separately, so that the count can be negative.
        Call.To(MethodSigCS.AudioRecorder_Play).WithAddressOf<float>([1]).With(-5).Send(); // plays nothing, and stops nothing
        // A message plays at its full 0.5 on both sides, and Level joins the two by their power:
        // 0.5 * √2.
        _ear.Listen(0.1).AssertTone(300, 0.5f * MathF.Sqrt(2));

        // The NaN at the end must not spoil the output or the length heard.
        Play([.. Samples.Tone(600, 0.2), float.NaN]);
        float[] heard = _ear.Listen(0.3).Left;
        Assert.Equal(0.203, heard.SecondsHeard(), 0.003);
        // The slice leaves out the changeover at the start and the end of the tone at 9600, so 600
        // Hz shows that the old message is gone.
        Assert.Equal(600, heard[1000..9000].Pitch(), 1f);

        Play(Samples.Tone(300, 1));
        _ear.Listen(0.1);
        Call.To(MethodSigCS.AudioRecorder_StopPlaying).Send();
        Assert.True(!IsPlaying() && _ear.Settled().IsSilent);
    }

    private static bool StartRecord(int seconds) => Call.To(MethodSigCS.AudioRecorder_StartRecord).With(seconds).Send().Read<bool>();

    private static bool StopRecord() => Call.To(MethodSigCS.AudioRecorder_StopRecord).Send().Read<bool>();

    private static bool IsPlaying() => Call.To(MethodSigCS.AudioRecorder_GetIsPlaying).Send().Read<bool>();

    [Fact]
    public void A_message_waits_while_the_program_is_put_aside()
    {
        Play(Samples.Tone(Hertz, 1));
        _ear.Listen(0.4);
        MainLoop.SetPaused(true);
        Assert.True(_ear.Settled().IsSilent);
        _ear.Listen(2);
        // A paused message still counts as playing, however long the pause.
        Assert.True(IsPlaying());
        MainLoop.SetPaused(false);
        // 0.4 s of the 1 s were heard before the pause, so 0.6 s remain.
        Assert.Equal(0.6, _ear.Listen(2).Left.SecondsHeard(), 0.05);
    }

    private static void Play(float[] samples) => Call.To(MethodSigCS.AudioRecorder_Play).WithBlock<float>(samples).Send();

    private static bool Send(string token, string host, string path, ushort port) =>
        Call.To(MethodSigCS.AudioRecorder_SendRecord).WithInline(token).WithInline(host).WithInline(path).With(port).Send().Read<bool>();
}
