/*
 * Tests how sound banks are found, loaded, held and let go, judged by what is heard as well as by
 * what is reported. The base class is told not to start the audio, so a test first changes files
 * in Folder or the Settings and then calls Start() itself. From there Audio posts sounds, Ear
 * moves time on and measures level and tone, and LoadedBanks and SoundSystem tell which banks are
 * held. A file has to be changed before the start or the post that reads it.
 */
using Engine;
using SoundEngine;
using Tests.Assets;
using Tulk.Audio;
using Xunit;

namespace Tests.Sound;

/// <summary>Where banks come from, when they go, and what a bad one does.</summary>
public sealed class BankTests() : SoundTest(start: false)
{
    private static WwiseResourceManager Banks => WwiseResourceManager.Instance;

    [Fact]
    public void A_bank_goes_two_minutes_of_game_time_after_its_last_sound()
    {
        Start();
        uint id = Audio.PlaySound("Hum");
        // Longer than two minutes, but the sound is still playing, so this time must not count
        // against its bank.
        Ear.Skip(130);
        Audio.StopPlayingID(id);
        Ear.Listen(0.1);
        Ear.Skip(118);
        // Since the stop, 0.1 + 118 seconds of game time have passed. The next 3 would make 121.1,
        // but at a scale of 0 they add nothing, so Tones is still there; the skip of 4 then takes
        // it past 120.
        Time.TimeScale = 0;
        Ear.Listen(3);
        Assert.Equal(["Init", "Music", "Tones"], LoadedBanks);
        Ear.Skip(4);
        Assert.Equal(["Init", "Music"], LoadedBanks);
        // Asks the sound engine itself, to show that the bank is gone there too and not merely
        // from the manager's list.
        Assert.Equal(SoundResult.IdNotFound, SoundSystem.UnloadBank("Tones"));

        Audio.PlaySound("Hum");
        Ear.Settled().AssertTone(440, 0.5f);
    }

    [Fact]
    public void Audio_whose_root_object_is_destroyed_shuts_down_with_one_error_and_can_start_again()
    {
        Start();
        Audio.PlaySound("Beep");
        EngineObject.DestroyImmediate(Audio.WwiseProvider.WwiseGlobalGameObject);
        // Longer than a bank is kept, so that upkeep which still ran without its root object would
        // have time to log a second error and fail Assert.Single.
        Ear.Skip(130);
        Assert.Contains("The audio is shut down", Assert.Single(TakeErrors()));
        Assert.False(Audio.IsWwiseRunning);

        Assert.True(Start());
        Audio.PlaySound("Hum");
        Ear.Settled().AssertTone(440, 0.5f);
    }

    [Fact]
    public void A_new_language_unloads_the_localised_banks_and_what_plays_keeps_its_media()
    {
        Start();
        List<string> needed = [];
        // The += and the -= below make equal delegates from this local function, so the second
        // takes the first away. The event is static: a handler left on it would go on collecting
        // the files of later posts.
        void Note(HashSet<string> files) => needed.AddRange(files);
        WwiseAudioManager.OnPostEventPreloadResource += Note;
        Audio.PlayVoice("Hello");
        WwiseAudioManager.OnPostEventPreloadResource -= Note;
        Assert.Equal(["English/Lines.bnk", "Media/English/hello.wem"], needed);

        // Lines leaves the list at once, yet the voice posted before goes on at its English 500
        // Hz. The next post has to load the bank again and gives the German 700.
        Assert.True(Audio.SetLocalization("German"));
        Assert.Equal(["Init", "Music"], LoadedBanks);
        Ear.Settled().AssertTone(500, 0.5f);
        Ear.Listen(0.4);
        Audio.PlayVoice("Hello");
        Ear.Settled().AssertTone(700, 0.5f);

        // A name that climbs out of its folder is refused with one error, and the language stays
        // what it was.
        Assert.False(Audio.SetLocalization("../English"));
        Assert.Single(TakeErrors());
        Assert.Equal("German", Audio.CurrentLanguage);
    }

    [Fact]
    public void After_a_restart_the_folder_added_last_wins_file_by_file()
    {
        Start();
        Audio.PlaySound("Hum");
        foreach (int hertz in (int[])[550, 880])
        {
            // CreateDirectory returns the Media folder and Parent its root, such as update550,
            // which is the path to add. The root holds nothing but 440.wem, so banks and other
            // media must still come from elsewhere.
            string update = Directory.CreateDirectory(Path.Combine(Folder, $"update{hertz}", "Media")).Parent!.FullName;
            File.WriteAllBytes(Path.Combine(update, "Media", "440.wem"), Samples.Wave(Samples.Tone(hertz, 1)));
            Assert.True(Audio.AddPersistentPath(update));
        }
        // The sound that plays is not touched by the new folders. After the restart the same file
        // name gives 880, from the folder added second, and not 550.
        Ear.Settled().AssertTone(440, 0.5f);
        Assert.True(Audio.Restart());
        Assert.True(Ear.Settled().IsSilent);
        Audio.PlaySound("Hum");
        Ear.Settled().AssertTone(880, 0.5f);
    }

    /// <summary>
    /// In keptBytes, -1 deletes the file, 0 leaves it empty and 300 keeps its first 300 bytes. The
    /// errors are parts of the expected log lines, in order: a bad bank gives two lines, a bad
    /// media file one.
    /// </summary>
    [Theory]
    [InlineData("Tones.bnk", -1, "FileNotFound", "there is no file Tones.bnk. 声音库名: \"Tones\".")]
    [InlineData("Tones.bnk", 300, "InvalidFile", "声音库名: \"Tones\".")]
    [InlineData("Tones.bnk", 0, "InvalidFile", "声音库名: \"Tones\".")]
    [InlineData("Media/440.wem", -1, "440.wem cannot be played: there is no such file")]
    [InlineData("Media/440.wem", 5000, "440.wem cannot be played: the file is cut")]
    public void A_missing_or_cut_file_is_an_error_and_the_rest_goes_on(string file, int keptBytes, params string[] errors)
    {
        string path = Path.Combine(Folder, file);
        if (keptBytes < 0)
            File.Delete(path);
        else
            File.WriteAllBytes(path, File.ReadAllBytes(path)[..keptBytes]);
        Start();
        Audio.PlaySound("Hum");
        Audio.PlayVoice("Hello");
        Ear.Settled().AssertTone(500, 0.5f);
        // A sound that could not start must not be left in the list of playing ones either. The
        // voice comes from another bank and is heard regardless.
        Assert.Empty(PlayingIds("Hum"));
        Assert.Equal(errors, TakeErrors(), static (part, line) => line.Contains(part));
    }

    /// <summary>
    /// One slip anywhere refuses the whole bank: the first row spoils Hum, yet it is Beep that
    /// cannot be posted. Replace leaves the text as it is when it does not find the first string,
    /// so a row that no longer matches the bank fails at the first post, which then succeeds.
    /// </summary>
    [Theory]
    [InlineData("\"bus\": \"SFX\", \"loop\"", "\"bus\": \"Sfx\", \"loop\"", "Tones.bnk(2): sounds.Hum.bus: there is no bus 'Sfx'")]
    [InlineData("\"media\": \"440\"", "\"media\": \"../Init\"", "without a folder")]
    [InlineData("\"Wood\": \"Click\"", "\"Wood\": \"Step\"", "there is no earlier sound 'Step'")]
    [InlineData("\"near\": 2,", "\"near\": 30,", "a number from 0 to 20")]
    [InlineData("\"value\": \"Wood\"", "\"value\": \"Ice\"", "the group has no value 'Ice'")]
    [InlineData("\"global\": true", "\"global\": 1", "true or false is expected")] // the last field of all
    [InlineData("\"name\": \"Tones\"", "\"name\": \"Other\"", "the name of its file")]
    public void A_slip_in_a_bank_is_named_by_each_post_and_no_media_are_touched(string right, string wrong, string message)
    {
        string path = Path.Combine(Folder, "Tones.bnk");
        File.WriteAllText(path, File.ReadAllText(path).Replace(right, wrong));
        File.Delete(Path.Combine(Folder, "Media", "440.wem")); // the first sound's: looking for it would be one more error
        Start();
        // The second round shows that a refusal is not remembered: the bank is read again and the
        // same two lines are logged again.
        for (int post = 0; post < 2; post++)
        {
            Assert.Equal(0u, Audio.PlaySound("Beep"));
            Ear.Listen(0.02);
            Assert.Equal(["InvalidFile", message], TakeErrors(), static (part, line) => line.Contains(part));
        }
    }

    [Fact]
    public void Without_the_first_bank_it_starts_all_the_same_but_not_without_a_path()
    {
        File.Delete(Path.Combine(Folder, "Init.bnk"));
        Settings.BankPath = "";
        Assert.False(Start());
        Assert.Equal((false, false, true), (Audio.IsWwiseRunning, SoundSystem.IsInitialized, GameObject.Find("/WwiseGlobal") == null));
        Assert.Equal(["[Wwise] [AkSoundEngineInitialization] 未设置基础路径, 初始化终止."], TakeErrors());

        Settings.BankPath = Folder;
        // The tuple is evaluated from left to right, so its order matters: the first Start()
        // succeeds, the flag is read after it, and the second Start() returns false because the
        // audio is already running.
        Assert.Equal((true, false, false), (Start(), Audio.WwiseProvider.IsInitBnkLoaded, Start()));
        Audio.PlaySound("Hum");
        Ear.Settled().AssertTone(440, 0.5f);
        Assert.Equal(2, TakeErrors().Length);
    }

    [Theory]
    [InlineData(0, true)] // from a file
    [InlineData(200, true)]
    [InlineData(404, false)]
    public void A_fetched_bank_makes_the_first_waiting_post_of_each_event_and_is_unloaded_by_its_id(int status, bool arrives)
    {
        Start();
        using var server = new LocalServer(status, File.ReadAllBytes(Path.Combine(Folder, "Tones.bnk")));
        if (status != 0)
        {
            Settings.BankPath = $"http://127.0.0.1:{server.Port}/banks";
            // The audio has already started, so the changed setting has to be evaluated again
            // before the requests below use it.
            AkBasePathGetter.Get().EvaluateGamePaths();
        }
        AkGameObjectManager.Instance.RegisterGameObject(At(), out ulong emitter);
        Assert.False(Banks.LoadSoundBankForWebGL("Tones"));
        // These two posts wait for the bank under the same event name. The level of 0.5 expected
        // below is that of one Hum, so the second post must have been dropped.
        Assert.False(Banks.LoadSoundBankForWebGL("Tones", "Hum", new("Hum", emitter)));
        Assert.False(Banks.LoadSoundBankForWebGL("Tones", "Hum", new("Hum", emitter)));
        // The wait ends with the bank or with the log line of a failed download. The server
        // answers in real time, hence the sleep, while each frame adds just a millisecond of game
        // time.
        while (!LoadedBanks.Contains("Tones") && !LogLines.Any(static line => line.Contains("下载声音库")))
        {
            Thread.Sleep(1); // every request ends, one way or the other
            MainLoop.RunFrame(0.001f);
        }

        Assert.Equal(arrives ? 0.5f : 0, Ear.Settled().Level, 0.01f);
        Assert.Equal(arrives, Banks.UnloadSoundBankForWebGL("Tones"));
        Assert.Equal(SoundResult.IdNotFound, SoundSystem.UnloadBank("Tones"));
        Assert.Equal(arrives ? 0 : 1, TakeErrors().Count(static line => line.Contains("/banks/Tones.bnk") && line.Contains("404")));
    }

    [Theory]
    [InlineData("Tones.bnk", false, "Tones")]
    [InlineData("Lines.bnk", true, "Lines")]
    [InlineData("Lines.bnk", false, null)] // it lies only in the folders of the languages
    public void A_loader_in_a_scene_fetches_the_bank_that_it_names(string file, bool isLocalized, string? bank)
    {
        Start();
        // The fields are set after AddComponent, so the test relies on the loader reading them no
        // sooner than the frames that RunUntil runs.
        AkMemBankLoader loader = At().AddComponent<AkMemBankLoader>()!;
        (loader.bankName, loader.isLocalizedBank) = (file, isLocalized);
        ContentFolder.RunUntil(() => loader.BankID != 0 || LogLines.Any(static line => line.Contains("加载失败")));

        // The number belongs to the name without its extension: "Tones.bnk" gives the id of
        // "Tones". After a failure it stays 0 and there is nothing to unload.
        Assert.Equal(bank is null ? 0 : SoundIds.Of(bank), loader.BankID);
        Assert.Equal(bank is not null, loader.UnloadBank());
        Assert.Equal(bank is null ? 1 : 0, TakeErrors().Length);
    }

    [Fact]
    public void A_loaders_bank_goes_with_the_last_who_needs_it()
    {
        Start();
        AkMemBankLoader[] loaders = [.. Enumerable.Range(0, 2).Select(_ => Add<AkMemBankLoader>(At(), static made => made.bankName = "Tones.bnk"))];
        ContentFolder.RunUntil(() => loaders.All(static loader => loader.BankID != 0));
        Audio.PlaySound("Beep"); // the manager needs it too, for two minutes more
        Assert.Contains("Tones", LoadedBanks);

        EngineObject.DestroyImmediate(loaders[0]);
        // LoadBank serves as a probe: BankAlreadyLoaded means that somebody still holds the bank,
        // and changes nothing.
        Assert.Equal(SoundResult.BankAlreadyLoaded, SoundSystem.LoadBank("Tones", out _));
        // 125 seconds outlast the manager's two minutes. Its list then lacks Tones, but the engine
        // keeps the bank for the second loader, and lets it go when that one is destroyed.
        for (int second = 0; second < 125; second++)
            Ear.Listen(1);
        Assert.DoesNotContain("Tones", LoadedBanks);
        Assert.Equal(SoundResult.BankAlreadyLoaded, SoundSystem.LoadBank("Tones", out _));
        EngineObject.DestroyImmediate(loaders[1]);
        Assert.Equal(SoundResult.Success, SoundSystem.LoadBank("Tones", out _));
    }

    [Fact]
    public void A_bank_whose_language_changes_while_it_is_fetched_arrives_in_the_new_one()
    {
        string english = Path.Combine(Folder, "English", "Lines.bnk");
        // Gives the English bank another media name. With "hello" in both, an English bank that
        // arrived late could find the German file and sound right.
        File.WriteAllText(english, File.ReadAllText(english).Replace("\"hello\"", "\"220\""));
        Start();
        AkGameObjectManager.Instance.RegisterGameObject(At(), out ulong emitter);
        Banks.LoadSoundBankForWebGL("Lines", "Hello", new("Hello", emitter));
        Audio.SetLocalization("German");
        ContentFolder.RunUntil(static () => LoadedBanks.Contains("Lines"));
        Ear.Settled().AssertTone(700, 0.5f);
    }

    /// <summary>
    /// A number in the text is looked up as a bank, and 7 belongs to none, so the name is empty;
    /// without a number no name is added. The last row expects no error line at all, although its
    /// level is Error.
    /// </summary>
    [Theory]
    [InlineData(MonitorCode.BankLoadFailed, MonitorLevel.Error, "Bank 7 of 9", "[Wwise] [SoundCallbacks] Bank 7 of 9. 声音库名: \"\".")]
    [InlineData(MonitorCode.BankLoadFailed, MonitorLevel.Error, "No number", "[Wwise] [SoundCallbacks] No number.")]
    [InlineData(MonitorCode.VoiceStarving, MonitorLevel.Error, "Starving")]
    public void The_sound_engines_messages_become_lines_of_the_log(MonitorCode code, MonitorLevel level, string text, params string[] lines)
    {
        Start();
        SoundCallbacks.Monitor!(code, level, 0, SoundIds.NoObject, text);
        Assert.Equal(lines, TakeErrors());
    }
}
