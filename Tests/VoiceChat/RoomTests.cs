/*
 * Runs several members against each other over the loopback network and checks what they hear and
 * which events they get: sound quality, switches, mixing, buffering, arrivals and departures,
 * broken packets and a flood. Most tests begin with Meet, which returns once Bob knows that Ada's
 * microphone is on. Then one member pushes samples with Say and another pulls them with Hear. Time
 * moves only through the manual clock, while Until waits for what the library's thread delivers.
 * RawMember sends packets that a proper member would not.
 */
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using kelprtc;
using Voice;
using Xunit;
using EngineCalls = kelprtc.RTCEngineCXXBridge;
using RoomCalls = kelprtc.RTCGameRoomCXXBridge;

namespace Tests.VoiceChat;

/// <summary>Members of the local library. The clock stands still, so that a busy machine drops nobody.</summary>
public sealed class RoomTests : VoiceTest
{
    /// <summary>
    /// Field initializers run before the base constructor, so the clock is already in place when
    /// the base sets up.
    /// </summary>
    private readonly ManualTime _time = new();

    public override void Dispose()
    {
        // The base is disposed while the clock still stands, and the using ends the clock even if
        // that throws.
        using (_time)
            base.Dispose();
    }

    [Theory]
    [InlineData(48000, 1, 48000, 1)]
    [InlineData(8000, 1, 44100, 2)]
    [InlineData(44100, 2, 16000, 1)]
    public void A_tone_arrives_with_its_pitch_loudness_and_length(int rateIn, int channelsIn, int rateOut, int channelsOut)
    {
        (Member ada, Member bob) = Meet();
        // 314 samples fit no 20 ms frame, so the library has to join the pieces. The number is
        // even, which keeps stereo pairs together.
        foreach (short[] piece in Tone.Make(440, 210, rate: rateIn, channels: channelsIn).Chunk(314))
            Assert.Equal(0, ada.Say(piece, rateIn, channelsIn));

        // Takes the last channel of each sample frame: the right one in stereo, the only one in
        // mono.
        short[] heard = [.. bob.Hear(300, rateOut, channelsOut).Chunk(channelsOut).Select(channels => channels[^1])];
        Assert.Equal(440, Tone.Pitch(heard, rateOut), 0.5);
        Assert.InRange(Tone.Peak(heard), 7900, 8000);
        // Sound starts after 20 ms and ends at 220, so 200 of the 210 ms are heard: ten whole
        // pieces of 20 ms. The remaining 10 ms do not fill a piece.
        Assert.Equal(20, Array.FindIndex(heard, sample => sample != 0) * 1000.0 / rateOut, 0.5);
        Assert.Equal(220, Array.FindLastIndex(heard, sample => sample != 0) * 1000.0 / rateOut, 0.5);
        // Nobody hears their own voice.
        Assert.Equal(0, Tone.Peak(ada.Hear(100)));
    }

    [Theory]
    [InlineData("microphone", 0)]
    [InlineData("capture", 0)]
    [InlineData("sending", 0)]
    [InlineData("mute", 0)]
    [InlineData("speaker", 0)]
    [InlineData("receiving", 0)]
    [InlineData("leaving", 0)]
    [InlineData("capture volume", 4000)]
    [InlineData("playback volume", 4000)]
    [InlineData("room volume", 4000)]
    [InlineData("user volume", 4000)]
    public void A_switch_takes_effect_and_can_be_undone(string which, int peak)
    {
        (Member ada, Member bob) = Meet();
        // Off comes first, then on again, with the same two members. The row's peak is what Bob
        // hears while the switch is off, and half the volume gives half the peak: 8000 * 50 / 100
        // = 4000.
        foreach (bool isOn in (bool[])[false, true])
        {
            int volume = isOn ? 100 : 50;
            // The first five switches and the capture volume act on Ada's sending side, the others
            // on Bob's receiving side, except that leaving takes Ada out of the room and joining
            // brings her back.
            Action change = which switch
            {
                "microphone" => () => RoomCalls.EnableMicrophone(ada.Room, isOn),
                "capture" when isOn => () => EngineCalls.StartAudioCapture(ada.Engine),
                "capture" => () => EngineCalls.StopAudioCapture(ada.Engine),
                "sending" => () => RoomCalls.EnableAudioSend(ada.Room, isOn),
                "mute" => () => EngineCalls.MuteAudioCapture(ada.Engine, default, !isOn),
                "speaker" => () => RoomCalls.EnableSpeakerphone(bob.Room, isOn),
                "receiving" => () => RoomCalls.EnableAudioReceive(bob.Room, "ada", isOn),
                "leaving" when isOn => () => ada.Join("ada"),
                "leaving" => () => RoomCalls.LeaveRoom(ada.Room),
                "capture volume" => () => EngineCalls.SetCaptureVolume(ada.Engine, default, volume),
                "playback volume" => () => EngineCalls.SetPlaybackVolume(bob.Engine, volume),
                "room volume" => () => RoomCalls.SetRemoteRoomAudioPlaybackVolume(bob.Room, volume),
                _ => () => EngineCalls.SetRemoteAudioPlaybackVolume(bob.Engine, new() { RoomID = "hall", UserID = "ada" }, volume),
            };
            change();
            // Bob first reads what Ada sent about the change, then Ada reads anything he sent
            // back, and only then does she speak.
            bob.Serve();
            ada.Serve();
            ada.Say(Tone.Make(1000, 100));
            // 200 ms are more than the 100 ms spoken, so no sound is left over for the second
            // round.
            Assert.Equal(isOn ? 8000 : peak, Tone.Peak(bob.Hear(200)));
        }
    }

    [Fact]
    public void Voices_add_up_and_saturate_and_stay_in_their_room()
    {
        (Member ada, Member bob) = Meet();
        Member cat = Join("cat"), otherRoom = Join("dan", room: "cellar"), otherGame = Join("eve", appId: AppId + "2");
        RoomCalls.EnableMicrophone(cat.Room, true);
        // Cat has to know both Ada and Bob before she speaks. Dan and Eve must not be counted, as
        // they are in another room and another game.
        Until(() => cat.Events.Count(text => text.StartsWith("joined")) == 2);

        // Two equal tones add up to 40000, beyond the range of a short, so the sum has to stop at
        // both limits instead of wrapping round.
        short[] tone = Tone.Make(1000, 100, peak: 20000);
        ada.Say(tone);
        cat.Say(tone);
        // 120 ms are 5760 samples. The slice keeps 1760 to 5659, clear of the silence before the
        // tone and of its end.
        short[] heard = bob.Hear(120)[^4000..^100];
        Assert.Equal((short.MinValue, short.MaxValue), (heard.Min(), heard.Max()));
        Assert.Equal(1000, Tone.Pitch(heard), 0.5);
        Assert.Equal((0, 0), (Tone.Peak(otherRoom.Hear(100)), Tone.Peak(otherGame.Hear(100))));
    }

    [Fact]
    public void Late_frames_leave_no_gap_and_a_hold_up_leaves_no_delay()
    {
        (Member ada, Member bob) = Meet();
        // 20 ms of a constant value, so a single zero in the output is a gap.
        short[] frame = [.. Enumerable.Repeat<short>(1000, 960)];
        ada.Say(frame);
        // 20 ms of silence and 1 ms of sound, which leaves 19 ms waiting.
        bob.Hear(21);
        for (int i = 0; i < 100; i++)
        {
            // Every second frame comes 17 ms late. The 19 ms waiting shrink to 2, the frame makes
            // them 22, and the 3 ms heard next bring them back to 19.
            int late = i % 2 * 17;
            Assert.DoesNotContain((short)0, bob.Hear(late));
            ada.Say(frame);
            Assert.DoesNotContain((short)0, bob.Hear(20 - late));
        }

        // A hold-up: 800 ms arrive at once. Afterwards as much comes in as goes out, so the
        // backlog shrinks only if the library drops or shortens sound.
        for (int i = 0; i < 40; i++)
            ada.Say(frame);
        for (int i = 0; i < 60; i++)
        {
            ada.Say(frame);
            bob.Hear(20);
        }
        // The first zero shows how much was still waiting, in milliseconds at 48 samples each.
        // With the whole backlog left, 400 ms would hold no zero, IndexOf would give -1, and -1 /
        // 48 is 0, outside the range.
        Assert.InRange(Array.IndexOf(bob.Hear(400), (short)0) / 48, 1, 30);
    }

    [Fact]
    public void Members_hear_who_comes_speaks_and_goes_and_a_silent_one_is_dropped_after_three_seconds()
    {
        (Member ada, Member bob) = Meet();
        using var ghost = new RawMember(AppId, "hall");
        // The ghost announces itself once and then stays silent, while Ada is served in each round
        // and so stays past the limit.
        ghost.Send(RawMember.Announce("ghost"), bob);
        Until(() => bob.Events.Contains("joined ghost"));

        for (int second = 1; second <= 8; second++)
        {
            _time.Advance(1);
            ada.Serve();
            bob.Serve();
            // Switched off after Bob was served in the third second. The expected order therefore
            // also says that the ghost is still there at exactly three seconds.
            if (second == 3)
                RoomCalls.EnableMicrophone(ada.Room, false);
        }
        RoomCalls.LeaveRoom(ada.Room);
        Until(() => bob.Events.Contains("left ada 0"));
        // Compares the whole list, so a repeated event fails the test too. Reason 1 stands with
        // the member that was dropped, reason 0 with the one that left.
        Assert.Equal(["state 0 0", "joined ada", "speaks ada True", "joined ghost", "speaks ghost True", "speaks ada False", "left ghost 1", "left ada 0"], bob.Events);
    }

    [Fact]
    public void The_same_user_again_drops_the_earlier_one_and_the_room_knows_its_state_without_a_subscriber()
    {
        CreateEngine();
        // Goes through the wrappers and subscribes to nothing: the room has to follow its own
        // state, and the log has to show it.
        IRTCGameRoom room = Wrapper.CreateGameRoom("hall", default)!;
        Assert.Equal(-1000, room.JoinRoom("", new() { UserID = "ada" }));
        UntilLogged("OnError, error: -1000");
        Assert.Contains(Lines, line => line.EndsWith("state:kRoomStateJoinFailed, RoomStateChangeReason:kRoomStateChangeReasonInvalidToken"));
        Assert.False(room.IsRoomEntered());
        // A name of 128 letters that take two bytes each in UTF-8, and names with control
        // characters, are refused before joining.
        foreach (string user in (string[])[new('é', 128), "a\nb", "\u001b[31ma", "a\u009bb"])
            Assert.Equal(-1001, room.JoinRoom("token", new() { UserID = user }));

        Member bob = Join("bob");
        Assert.Equal(0, room.JoinRoom("token", new() { UserID = "ada" }));
        Until(() => room.IsRoomEntered() && bob.Events.Contains("joined ada"));
        Member later = Join("ada");
        UntilLogged("OnError, error: -1004");
        Assert.False(room.IsRoomEntered());

        // Bob sees Ada arrive twice, while the later Ada must not see the earlier one.
        Until(() => later.Events.Contains("joined bob") && bob.Events.Count(text => text == "joined ada") == 2);
        Assert.Equal(["state 0 0", "joined bob"], later.Events);
        RoomCalls.EnableMicrophone(later.Room, true);
        later.Say(Tone.Make(1000, 100));
        // Bob's ear has to follow the new member and not stay with the one that was dropped.
        Assert.Equal(8000, Tone.Peak(bob.Hear(200)));
    }

    [Fact]
    public void Random_cut_and_unannounced_packets_do_no_harm()
    {
        (Member ada, Member bob) = Meet();
        using var mallory = new RawMember(AppId, "hall");
        byte[] announcement = RawMember.Announce("mallory");
        byte[] voice = RawMember.ContentOf(PacketKind.Voice, MemoryMarshal.AsBytes<short>(Tone.Make(1000, 20)));

        // Nobody has announced this sender yet, so its voice must not be heard.
        mallory.Send(voice, bob);
        // Stops before the last text, since a cut inside it could still read as an announcement
        // with a shorter text.
        for (int length = 0; length < announcement.Length - "line\nline".Length; length++)
            mallory.Send(announcement.AsSpan(0, length), bob);
        foreach (string user in (string[])["", "a\nb", "\u001b[31mred", "a\u0085b", "a\0b"])
            mallory.Send(RawMember.Announce(user), bob);
        Assert.Equal(0, Tone.Peak(bob.Hear(100)));

        mallory.Send(announcement, bob);
        // A voice packet is 1921 bytes, one for the kind and 1920 for 960 samples. Steps of 7 end
        // at 1918, so the whole packet is not among them.
        for (int length = 0; length < voice.Length; length += 7)
            mallory.Send(voice.AsSpan(0, length), bob);
        mallory.Send([.. voice, 0], bob);
        mallory.Send([.. voice, .. new byte[30000]], bob);
        Assert.Equal(0, Tone.Peak(bob.Hear(100)));
        // The same sender with a proper packet is heard, so the refusals before did not shut it
        // out.
        mallory.Send(voice, bob);
        Assert.Equal(8000, Tone.Peak(bob.Hear(100)));
        Until(() => bob.Events.Contains("speaks mallory True"));
        Assert.Equal(["joined ada", "joined mallory"], bob.Events.Where(text => text.StartsWith("joined")));

        // The fixed seed makes a failing run repeatable.
        var random = new Random(5);
        for (int i = 0; i < 3000; i++)
        {
            var noise = new byte[random.Next(i % 2 == 0 ? 60 : 2000)];
            random.NextBytes(noise);
            // Up to 11 bytes of a real announcement open the noise, so that some packets get
            // further than pure noise would.
            announcement.AsSpan(0, Math.Min(random.Next(12), noise.Length)).CopyTo(noise);
            if (i % 3 == 0)
                mallory.SendBare(noise, bob);
            else
                mallory.Send(noise, bob);
        }
        // Empties whatever sound the noise may have caused, so that only Ada's tone is measured.
        bob.Hear(400);
        ada.Say(Tone.Make(440, 100));
        Assert.Equal(440, Tone.Pitch(bob.Hear(200)), 0.5);
    }

    /// <summary>The flood is from a port that no member can have: all that counts is what it leaves no room for.</summary>
    [Fact]
    public void In_a_flood_a_member_that_is_not_heard_stays_until_three_seconds_after_it()
    {
        Member bob = Join("bob");
        using var ghost = new RawMember(AppId, "hall");
        using var stranger = new UdpClient();
        ghost.Send(RawMember.Announce("ghost"), bob);
        Until(() => bob.Events.Contains("joined ghost"));

        // Cleared here, so that the empty log below speaks of the flood alone.
        EngineLog.Clear();
        for (int second = 0; second < 6; second++)
        {
            for (int i = 0; i < 1000; i++)
            {
                stranger.Send([1, 2, 3], new IPEndPoint(IPAddress.Loopback, bob.Port));
                bob.Serve();
            }
            // The ghost is silent for six seconds in all, twice the usual limit, but a thousand
            // packets come before each step of the clock.
            _time.Advance(1);
        }
        Assert.DoesNotContain("left ghost 1", bob.Events);
        Assert.Empty(Lines);
        _time.Advance(3);
        Until(() => bob.Events.Contains("left ghost 1"));
    }

    /// <summary>Ada's microphone is on.</summary>
    private (Member Ada, Member Bob) Meet()
    {
        Member ada = Join("ada"), bob = Join("bob");
        RoomCalls.EnableMicrophone(ada.Room, true);
        // Without this wait the first sound could reach Bob before he knows Ada, and would be
        // lost.
        Until(() => bob.Events.Contains("speaks ada True"));
        return (ada, bob);
    }
}
