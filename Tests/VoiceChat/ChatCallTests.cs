/*
 * Drives voice chat through the calls the script makes and checks results, log lines, opened
 * devices and the sound that arrives. A test joins the room hall as ada, mostly through
 * StartAndJoin, while bob is a Member in this process or a second process that the test starts.
 * Voice chat works on a thread of its own, so its effects are awaited with Until. Tests with a
 * ManualTime use UntilLater, which moves that clock between checks, and they call Chat.Stop while
 * the clock is still in place.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine;
using Game.Calls;
using kelprtc;
using SoundEngine;
using Voice;
using Xunit;
using Chat = Game.Calls.VoiceChat;

namespace Tests.VoiceChat;

/// <summary>Voice chat as the script uses it, with devices.</summary>
public sealed class ChatCallTests : VoiceTest
{
    /// <summary>
    /// Set only for the second process: its presence makes the test play the partner, and its value
    /// is the app id to start with.
    /// </summary>
    private const string PartnerVariable = "VOICE_PARTNER_APP";

    [Fact]
    public void Joining_says_why_it_cannot()
    {
        EngineLog.Clear();
        // Before Start, the switches and Leave must do nothing and log nothing; Join answers
        // NotStarted.
        Chat.SetMicrophone(true);
        Chat.SetSpeaker(true);
        Chat.Leave();
        Assert.Equal(JoinResult.NotStarted, Chat.Join("hall", "ada", "token"));
        Assert.Empty(Lines);

        // The second Start must not create another engine: one line of creation is logged, and it
        // ends with the first id.
        Chat.Start(AppId);
        Chat.Start("");
        Assert.Single(Lines, line => line.Contains("CreateRTCEngine, ") && line.EndsWith($$"""{{AppId}}, params: {"rtc.env":0}"""));
        Assert.Equal(JoinResult.NoRoom, Chat.Join("", "ada", "token"));
        Assert.Equal(["创建房间失败了："], TakeErrors());
        // An empty token is refused, yet the room stays taken: the next Join answers AlreadyInRoom
        // even with a token, until Leave is called.
        Assert.Equal(JoinResult.EmptyToken, Chat.Join("hall", "ada", ""));
        UntilLogged("实时语音报错：-1000");
        Assert.Equal(JoinResult.AlreadyInRoom, Chat.Join("hall", "ada", "token"));

        Chat.Leave();
        Assert.Equal(JoinResult.Joined, Chat.Join("hall", "ada", "SECRET"));
        UntilLogged("实时语音房间状态改变,  roomID:hall userID:ada state:kRoomStateJoinSuccess reason:kRoomStateChangeReasonJoinRoom");
        Assert.DoesNotContain(Lines, line => line.Contains("SECRET"));
        Chat.Stop();
        Assert.Equal(JoinResult.NotStarted, Chat.Join("hall", "ada", "token"));
    }

    [Fact]
    public void The_microphone_opens_only_when_switched_on_and_allowed()
    {
        Permissions.Set(Permissions.Microphone, PermissionState.GrantedWhenAsked);
        Member bob = Join("bob");
        StartAndJoin();
        // The permission is granted only when it is asked for. It is still missing after some
        // sound has run with the switch off, so nothing has asked.
        Chat.SetMicrophone(false);
        Devices.Listen(30);
        Assert.Equal((null, false), (Devices.OpenedMicrophone, Permissions.IsGranted(Permissions.Microphone)));

        Chat.SetMicrophone(true);
        UntilHeardBy(bob);
        // The permission is withdrawn while the microphone is open, which must both warn and close
        // the device.
        Permissions.Set(Permissions.Microphone, PermissionState.Denied);
        UntilLogged("实时语音警告：-5002");
        Until(() => Devices.OpenedMicrophone is null);
    }

    [Fact]
    public void Devices_may_be_missing_come_be_chosen_and_go()
    {
        using var time = new ManualTime();
        (Devices.Microphones, Devices.Speakers) = ([], []);
        Member bob = Join("bob");
        StartAndJoin();
        Chat.SetMicrophone(true);
        Until(() => Warnings(-5005) == 1 && Warnings(-5006) == 1);
        Assert.Equal(0, Tone.Peak(bob.Hear(100)));
        Assert.Single(Lines, line => line.StartsWith("Voice chat has no microphone"));

        (Devices.Microphones, Devices.Speakers) = (["Desk", "Headset"], ["Box"]);
        UntilLater(time, () => Devices is { OpenedMicrophone: "default", OpenedSpeaker: "default" } && Tone.Peak(bob.Hear(20)) > 16000);

        IAudioDeviceManager manager = RtcVideo.instance!.VideoEngineInstance.GetAudioDeviceManager()!;
        IDeviceCollection list = manager.EnumerateAudioCaptureDevices()!;
        string? name = null, id = null;
        // Two devices make three entries, so index 3 is out of range and index 2 fills name and id
        // with the headset's. The failed call on the released list leaves the name as it was.
        Assert.Equal((3, -1, 0), (list.GetCount(), list.GetDevice(3, ref name, ref id), list.GetDevice(2, ref name, ref id)));
        list.Release();
        Assert.Equal((-1, "Headset"), (list.GetDevice(0, ref name, ref id), name));
        Assert.Equal((-1, 0), (manager.SetAudioCaptureDevice("Ear"), manager.SetAudioCaptureDevice(id)));
        Until(() => Devices.OpenedMicrophone == "Headset");

        (uint volume, bool isMuted) = (0, false);
        manager.SetAudioCaptureDeviceVolume(51);
        manager.SetAudioPlaybackDeviceMute(true);
        manager.GetAudioCaptureDeviceVolume(ref volume);
        manager.GetAudioPlaybackDeviceMute(ref isMuted);
        manager.GetAudioPlaybackDevice(ref id);
        Assert.Equal((51u, true, "default"), (volume, isMuted, id));
        UntilLater(time, () => Tone.Peak(bob.Hear(20)) == 3277);

        // When the chosen device goes, the default is opened instead. Once no device is left, each
        // warning comes a second time, so a new loss is reported again.
        Devices.Microphones = ["Desk"];
        UntilLater(time, () => Devices.OpenedMicrophone == "default");
        (Devices.Microphones, Devices.Speakers) = ([], []);
        UntilLater(time, () => Warnings(-5005) == 2 && Warnings(-5006) == 2);
        Assert.Equal((null, null), (Devices.OpenedMicrophone, Devices.OpenedSpeaker));
        Chat.Stop(); // before the clock is put back
        bob.Dispose();
    }

    [Fact]
    public void Devices_that_stall_are_reported_once_and_opened_anew_until_they_work()
    {
        using var time = new ManualTime();
        Devices.AreStalled = true;
        StartAndJoin();
        Chat.SetMicrophone(true);
        // Two rounds of opened and closed show that a stalled microphone is given up and tried
        // again. The warnings must still stand at one each.
        for (int round = 0; round < 2; round++)
        {
            UntilLater(time, () => Devices.OpenedMicrophone is not null);
            UntilLater(time, () => Devices.OpenedMicrophone is null);
        }
        UntilLater(time, () => Warnings(-5005) > 0 && Warnings(-5006) > 0);
        Assert.Equal((1, 1), (Warnings(-5005), Warnings(-5006)));

        Devices.AreStalled = false;
        Member bob = Join("bob");
        UntilLater(time, () => Devices.OpenedSpeaker is not null && Tone.Peak(bob.Hear(20)) > 16000);
        Chat.Stop(); // before the clock is put back
        bob.Dispose();
    }

    [Fact]
    public void A_hundred_engines_leave_no_thread_socket_or_native_block_behind()
    {
        // If the engine kept this text, a hundred cycles would leave at least 100 MiB behind,
        // twice the 50 MiB allowed below.
        string megabyte = new('x', 1 << 20);
        void Cycle()
        {
            StartAndJoin();
            Chat.SetMicrophone(true);
            IRTCEngine engine = RtcVideo.instance!.VideoEngineInstance;
            // The list is not released here, so Stop has to free it for the count of handles to
            // come out even.
            engine.GetAudioDeviceManager()!.EnumerateAudioPlaybackDevices();
            engine.Feedback(megabyte, "ada", [], "noise");
            Chat.Stop();
            EngineLog.Clear();
        }
        // Each entry of this Linux directory is a link, and a socket's target starts with socket:.
        // LinkTarget may be null, hence the comparison with true.
        static int Sockets() => Directory.GetFiles("/proc/self/fd").Count(file => new FileInfo(file).LinkTarget?.StartsWith("socket:") == true);
        static bool HasVoiceThread() =>
            Directory.GetDirectories("/proc/self/task").Any(task => ReadOrNull(Path.Combine(task, "comm")) == "Voice chat\n");

        // Handles are counted before the first cycle, because all new ones must be gone at the
        // end. Sockets and heap are measured after it, so that what is set up once per process
        // does not count as a leak.
        int handles = Handles.Count;
        Cycle();
        (int sockets, long bytes) = (Sockets(), mallinfo2().InUse);
        for (int i = 0; i < 100; i++)
            Cycle();

        Assert.InRange(Sockets(), 0, sockets);
        Assert.InRange(mallinfo2().InUse - bytes, long.MinValue, 50 << 20);
        Assert.Equal((handles, null, null), (Handles.Count, Devices.OpenedMicrophone, Devices.OpenedSpeaker));
        Until(() => !HasVoiceThread());
    }

    [Fact]
    public void Another_process_is_heard_until_a_switch_its_leaving_or_its_end_silences_it()
    {
        // Without this branch the second process, which runs the same test, would start a third.
        if (Environment.GetEnvironmentVariable(PartnerVariable) is { } appId)
        {
            BePartner(appId);
            return;
        }
        void UntilTone() => Until(() => Math.Abs(Tone.Pitch(Devices.Listen(100)) - 523) < 1, "No tone.");
        void UntilSilence() => Until(() => Tone.Peak(Devices.Listen(200)) == 0, "No silence.");

        StartAndJoin();
        string thisTest = $"{GetType()}.{nameof(Another_process_is_heard_until_a_switch_its_leaving_or_its_end_silences_it)}";
        using Process partner = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Tests"), ["--filter-method", thisTest])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            Environment = { [PartnerVariable] = AppId },
        })!;
        // Empties the partner's output pipe, which could otherwise fill up and block it.
        partner.BeginOutputReadLine();
        try
        {
            partner.StandardInput.WriteLine("join");
            UntilLogged("OnUserJoined, roomID:hall, UserID:bob");
            Assert.Equal(0, Tone.Peak(Devices.Listen(100)));
            partner.StandardInput.WriteLine("speak");
            UntilTone();

            Chat.SetSpeaker(false);
            Until(() => Devices.OpenedSpeaker is null);
            Chat.SetSpeaker(true);
            // After hush bob is still in the room, so of the two commands that follow only speak
            // has an effect; after leave he needs both.
            foreach ((string command, string report) in new[] { ("hush", "is_published:False"), ("leave", "kUserOfflineReasonQuit") })
            {
                UntilTone();
                partner.StandardInput.WriteLine(command);
                UntilLogged(report);
                UntilSilence();
                partner.StandardInput.WriteLine("join\nspeak");
            }
            UntilTone();
            EngineLog.Clear();
        }
        finally
        {
            // The partner is killed without leaving, so the reason is Dropped and not Quit. In
            // finally, this also ends it when a check has failed.
            partner.Kill();
        }
        UntilLogged("UserID:bob, reason:kUserOfflineReasonDropped");
        UntilSilence();
    }

    /// <summary>The second process: its microphone is the sound engine's stand-in tone.</summary>
    private static void BePartner(string appId)
    {
        VoiceLibrary.Devices = new SystemDevices();
        MicrophoneStream.StandInTone = 523;
        Chat.Start(appId);
        // Any word but join and leave sets the microphone, on for speak and off for the rest, such
        // as hush. The loop ends when the input is closed.
        while (Console.ReadLine() is { } command)
        {
            if (command == "join")
                Chat.Join("hall", "bob", "token");
            else if (command == "leave")
                Chat.Leave();
            else
                Chat.SetMicrophone(command == "speak");
        }
    }

    /// <summary>
    /// Moves the clock by 0.1 before each check, so a wait of 2 on that clock is over after about
    /// 20 checks.
    /// </summary>
    private static void UntilLater(ManualTime time, Func<bool> isDone) => Until(() =>
    {
        time.Advance(0.1);
        return isDone();
    });

    private static void UntilHeardBy(Member member) => Until(() => Math.Abs(Tone.Pitch(Overhear(member)) - FakeDevices.Hertz) < 1);

    private static short[] Overhear(Member member)
    {
        Thread.Sleep(100);
        return member.Hear(100);
    }

    /// <summary>A thread may end while the threads are listed.</summary>
    private static string? ReadOrNull(string file)
    {
        // A thread that is gone gives null, which matches no name, so it counts as ended.
        try
        {
            return File.ReadAllText(file);
        }
        catch (IOException)
        {
            return null;
        }
    }

    [DllImport("libc")]
    private static extern HeapFigures mallinfo2();

    /// <summary>
    /// Counts whole lines since the log was last cleared, so a repeated warning raises the number.
    /// </summary>
    private int Warnings(int code) => Lines.Count(line => line == $"实时语音警告：{code}");

    /// <summary>
    /// Fails if a room is still held from before, since Join would then not answer Joined.
    /// </summary>
    private void StartAndJoin()
    {
        Chat.Start(AppId);
        Assert.Equal(JoinResult.Joined, Chat.Join("hall", "ada", "token"));
    }

    /// <summary>
    /// Matches the ten 8-byte fields of the C library's struct on a 64-bit system. The size must
    /// cover all of them, as the native call fills the whole struct. Large blocks may be mapped on
    /// their own and are missing from the allocated bytes, so InUse adds both.
    /// </summary>
    [StructLayout(LayoutKind.Explicit, Size = 80)]
    private readonly struct HeapFigures
    {
        [FieldOffset(32)] private readonly long _mapped;
        [FieldOffset(56)] private readonly long _allocated;

        internal long InUse => _mapped + _allocated;
    }
}
