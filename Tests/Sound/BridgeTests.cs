/*
 * Drives AudioBridge through its start, ready and stop calls and checks what the script receives
 * and what its calls change. OnEngineStart begins the loads, and the sound engine runs once the
 * assets are there and OnEngineReady has been called, in either order. The script then gets one
 * message with the tables, which the tests read field by field in the order it was written. The
 * bridge is static and outlives a test, so Dispose has to stop it.
 */
using System.Numerics;
using Engine;
using Game.Client;
using SoundEngine;
using Tests.Assets;
using Tests.Harness;
using Tulk;
using Tulk.Audio;
using Xunit;

namespace Tests.Sound;

/// <summary>The audio as the launch object starts it and the script meets it, with the game's own banks.</summary>
public sealed class BridgeTests : ScriptTest
{
    private static WwiseAudioManager Audio => WwiseAudioManager.Instance;

    public override void Dispose()
    {
        // Comes before the base is taken down, so that the next test does not meet audio that
        // still runs or loads that still wait.
        AudioBridge.OnEngineStop();
        base.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_script_gets_the_tables_once_whichever_is_ready_first(bool engineFirst)
    {
        AudioBridge.OnEngineStart(); // a start that failed, and one that was stopped before its loads had ended
        AudioBridge.OnEngineStart();
        AudioBridge.OnEngineReady();
        AudioBridge.OnEngineStop();

        AudioBridge.OnEngineStart();
        if (engineFirst)
            AudioBridge.OnEngineReady();
        WwiseBanksManifest manifest = WaitForLoads();
        // Finished loads alone do not start the sound engine; without OnEngineReady it is still
        // off here.
        Assert.Equal(engineFirst, Audio.IsWwiseRunning);
        if (!engineFirst)
            AudioBridge.OnEngineReady();
        MainLoop.RunFrame(0.02f);

        MessageReader tables = Assert.Single(TakeReceived(), static call => call.Id == MethodSigScript.WwiseAudioManagerInit).Read();
        // Each Read moves on through the message, so the order of the calls is the layout: two ids
        // of 8 bytes, then the music's event, emitter and playing id, four object handles, and the
        // events with their count in front.
        Assert.Equal((SoundIds.Of(Audio.DefaultListener!), ulong.MaxValue), (tables.Read<ulong>(), tables.Read<ulong>()));
        Assert.Equal((SoundIds.Of("BGM_GameEnter"), SoundIds.Of(Audio.DefaultMusicEmitter!), Audio.MusicPlayingID),
            (tables.Read<uint>(), tables.Read<ulong>(), tables.Read<uint>()));
        foreach (string name in (string[])["", "/SFXEmitter", "/VoiceEmitter", "/MusicEmitter"])
            Assert.Equal(HandleOf(GameObject.Find("/WwiseGlobal/AudioListener" + name)!), HandleOf(tables.Read<LongPtr>()));
        List<string> events = [];
        for (int left = tables.Read<int>(); left > 0; left--)
            events.Add($"{tables.ReadText()} {tables.Read<uint>()} {tables.Read<int>()} {tables.Read<float>()} {tables.Read<float>()} "
                + $"{ReadNames(ref tables)} {ReadNames(ref tables)}");
        Assert.True(tables.IsAtEnd);
        Audio.GetEventMaxAttenuation("River", out float riverRange);
        // For River this means its id, then 1 and 0, its range, one name in the first list and one
        // file in the second.
        Assert.Contains($"River {SoundIds.Of("River")} 1 0 {riverRange} Battle Media/river.wem", events);

        AudioBridge.OnEngineStop();
        Assert.Equal((false, false), (WwiseAudioManager.IsGameRunning, SoundSystem.IsInitialized));
        // The variable keeps its reference, so the comparison can turn true only through the
        // type's own ==, once the asset is unloaded. A handle left over from one of the earlier
        // starts would prevent that.
        ContentFolder.RunUntil(() => manifest == null); // no load has kept its handle
    }

    [Fact]
    public void Music_starts_with_the_set_up_and_every_event_of_the_manifest_is_as_it_says()
    {
        using var ear = new Ear { FramesPerSecond = 10 };
        WwiseBanksManifest manifest = Start();
        Assert.InRange(ear.Listen(0.5).Level, 0.05f, 0.5f);
        // The music has to stop first, or it would be heard under each event below and none would
        // ever seem silent.
        Audio.StopPlayingID(Audio.MusicPlayingID);

        foreach (var record in manifest.SoundBankList.SelectMany(static bank => bank.EventList).Where(static record => record.Name != "Ext_SFX"))
        {
            Assert.Equal(SoundIds.Of(record.Name), record.ID);
            float longest = 0;
            // The callback divides by 1000 to reach the unit of record.Duration. If it is not
            // called, longest stays 0 and a one-shot with a positive duration fails. A duration of
            // 2 allows 1 to 2.4.
            uint id = Audio.PlaySound(record.Name, callbackFlag: SoundCallbackType.Duration,
                callback: (_, _, info) => longest = info.EstimatedDuration / 1000);
            bool isHeard = !ear.Listen(0.1).IsSilent;
            // Silence is accepted only from an event that names no streamed files.
            Assert.True(isHeard || record.StreamedFileRelativePathSet.Count == 0, record.Name);
            if (record.DurationType == WwiseBanksManifest.DurationTypeEnum.OneShot)
                Assert.InRange(longest, record.Duration / 2, record.Duration * 1.2f); // one of its media, a little higher or lower
            Audio.StopPlayingID(id);
            // Lets the stopped sound die away, so that it is not taken for the next one.
            ear.Listen(0.1);
        }
    }

    [Fact]
    public void The_script_moves_the_listener_and_sets_the_skill_volume()
    {
        Call.To(MethodSigCS.WwiseAudioManager_UpdateAudioListenerLocation).With(Vector3.One).With(Quaternion.Identity).Send(); // too early
        Start();
        // A quarter turn about Y takes the forward direction from Z to X, hence the 1 expected
        // below. The position is read from the emitter and the turn from the listener, since one
        // call has to move both.
        Quaternion turned = Rotation.FromEuler(new Vector3(0, 90, 0));
        Call.To(MethodSigCS.Audio_SystemStart).Send();
        Call.To(MethodSigCS.WwiseAudioManager_UpdateAudioListenerLocation).With(new Vector3(1, 2, 3)).With(turned).Send();
        Assert.Equal(new Vector3(1, 2, 3), Audio.DefaultSoundEmitter!.Transform.Position);
        Assert.Equal(1, Audio.DefaultListener!.Transform.Forward.X, 1e-5f);

        WwiseEvent sound = new GameObject("skill").AddComponent<WwiseEvent>()!;
        // Handle 0 and an object without the component must be passed over, and the loop has to
        // get past them to reach the third, which takes the value.
        foreach (int handle in (int[])[0, HandleOf(new GameObject("mute")), HandleOf(sound.GameObject)])
            Call.To(MethodSigCS.WwiseEvent_SetRTPC).With(handle).With(30f).Send();
        Assert.Equal(30, sound.RTPC);
    }

    [Fact]
    public void When_the_sound_engine_does_not_start_the_script_gets_zeros()
    {
        AudioBridge.OnEngineStart();
        WaitForLoads();
        AssetHandle<SoundSettings> settings = AssetSystem.LoadNow<SoundSettings>(EngineConfig.audio_settings);
        int voices = settings.Result!.MaxVoices;
        // With no voices the sound engine refuses to start. The settings object is shared with the
        // bridge, so the change reaches it; the old value is put back straight after, while the
        // handle still holds the asset.
        settings.Result.MaxVoices = 0;
        AudioBridge.OnEngineReady();
        settings.Result.MaxVoices = voices;
        settings.Release();

        // The first line is skipped, so its wording is left open.
        Assert.Equal(["Failed to init Wwise audio manager!", "Wwise music playing id info is null."], TakeErrors()[1..]);
        byte[] tables = Assert.Single(TakeReceived()).Arguments;
        // The message is sent even so. Its first 16 bytes are two ids of ulong.MaxValue; the 48
        // zeros are 4 + 8 + 4 for the music and 4 × 8 for the handles.
        Assert.Equal([.. Enumerable.Repeat((byte)255, 16), .. new byte[48]], tables[..64]);
    }

    /// <summary>
    /// Reads a count and then that many texts; a count of 0 gives an empty string. The reader is
    /// passed by ref so that the caller goes on after the list.
    /// </summary>
    private static string ReadNames(ref MessageReader message)
    {
        var names = new string[message.Read<int>()];
        for (int i = 0; i < names.Length; i++)
            names[i] = message.ReadText();
        return string.Join(',', names);
    }

    private static WwiseBanksManifest Start()
    {
        AudioBridge.OnEngineStart();
        AudioBridge.OnEngineReady();
        return WaitForLoads();
    }

    /// <summary>
    /// Runs frames until the bridge has its assets, then fetches the manifest through a handle of
    /// its own and releases it. The result therefore lives only as long as the bridge holds the
    /// asset.
    /// </summary>
    private static WwiseBanksManifest WaitForLoads()
    {
        ContentFolder.RunUntil(static () => AudioBridge.HasAssets);
        AssetHandle<WwiseBanksManifest> handle = AssetSystem.LoadNow<WwiseBanksManifest>(EngineConfig.audio_manifest);
        WwiseBanksManifest manifest = handle.Result!;
        handle.Release();
        return manifest;
    }
}
