/*
 * Supplies the sound tests with a small, known set of banks, wave files and a matching manifest.
 * The bank texts are JSON constants that serve twice: Write puts them on disk for the audio code
 * to load, and Manifest parses the same texts for their event and parameter names, so an event
 * added to a text appears in both. State and switch values are the exception, being repeated by
 * hand in Manifest. "Lines" is the one localized bank, and so it lies in a folder per language
 * with a recording of its own pitch in each.
 */
using System.Text.Json;
using SoundEngine;
using Tulk.Audio;
using static Tests.Sound.Samples;
using static Tulk.Audio.WwiseBanksManifest;

namespace Tests.Sound;

/// <summary>Banks of plain tones, all at half of full scale, which tell by their pitch what is playing.</summary>
internal static class TestBanks
{
    /// <summary>
    /// Equals the "range" of 20 written out in the text of Tones, which a constant cannot reach
    /// into. Change both together, or the manifest will promise another attenuation than the bank
    /// has.
    /// </summary>
    internal const float Range = 20;

    /// <summary>
    /// The middle point of "Skill" lies off the straight line: 50 gives 0.2 where a line from 0 to
    /// 1 would give 0.5, so a test can tell whether the curve's points are honoured. The names
    /// under "parameters" also become the manifest's RTPCs. The values under "states" and
    /// "switches" have to be kept equal to those in Manifest.
    /// </summary>
    private const string Init = """
        { "name": "Init",
          "parameters": { "RTPC_Master_Volume": { "default": 100 }, "RTPC_SFX_Volume": { "default": 100, "glide": 1000 },
            "RTPC_Character_Skill_Volume": { "default": 100 }, "RTPC_Environment_ListenerToSourceDistance": { "default": 1 } },
          "curves": { "Master": { "parameter": "RTPC_Master_Volume", "points": [[0, 0], [100, 1]] },
            "SFX": { "parameter": "RTPC_SFX_Volume", "points": [[0, 0], [100, 1]] },
            "Skill": { "parameter": "RTPC_Character_Skill_Volume", "points": [[0, 0], [50, 0.2], [100, 1]] },
            "Ducking": { "parameter": "RTPC_Environment_ListenerToSourceDistance", "points": [[0, 0], [1, 1]] } },
          "buses": { "Master": { "curves": ["Master"] }, "SFX": { "parent": "Master", "curves": ["SFX"] }, "Music": { "parent": "Master", "curves": ["Ducking"] } },
          "states": { "Music": ["None", "Calm", "Wild"] }, "switches": { "Ground": ["Earth", "Wood"] },
          "events": { "MuteSFX": [{ "mute": "SFX" }], "UnMuteSFX": [{ "unmute": "SFX" }] } }
        """;

    /// <summary>
    /// At a tempo of 240 a beat of "Calm" lasts 60 / 240 = 0.25 seconds, so its bar of two beats
    /// lasts 0.5 and the one-second loop holds two bars. The state "None" has no case, so there is
    /// no sound to choose for it. BGM_GameEnter stops before it plays; in the other order it would
    /// end the music it had just begun.
    /// </summary>
    private const string Music = """
        { "name": "Music",
          "sounds": { "Calm": { "media": "220", "bus": "Music", "loop": true, "tempo": 240, "beatsPerBar": 2 },
            "Wild": { "media": "330", "bus": "Music", "loop": true },
            "Music": { "state": "Music", "fade": 50, "cases": { "Calm": "Calm", "Wild": "Wild" } } },
          "events": { "BGM_GameEnter": [{ "stop": "Music" }, { "play": "Music" }], "BGM_None": [{ "state": "Music", "value": "None" }],
            "BGM_Calm": [{ "state": "Music", "value": "Calm" }], "BGM_Wild": [{ "state": "Music", "value": "Wild" }] } }
        """;

    /// <summary>
    /// Pitch does not separate all of these sounds: Hum, Brook and Few share 440 Hz, and Beep and
    /// Drip share 660, so a test that plays two of them together must tell them apart by level or
    /// playing ID. "Step" is heard as 660 Hz on Earth and 1000 Hz on Wood. Brook and Whistle have
    /// the same range but opposite "near" values, 2 and 19 of 20.
    /// </summary>
    private const string Tones = """
        { "name": "Tones",
          "sounds": { "Hum": { "media": "440", "bus": "SFX", "loop": true, "curves": ["Skill"] },
            "Brook": { "media": "440", "bus": "SFX", "loop": true, "near": 2, "range": 20 },
            "Whistle": { "media": "4000", "bus": "SFX", "loop": true, "near": 19, "range": 20 },
            "Few": { "media": "440", "bus": "SFX", "loop": true, "range": 20, "limit": 2 },
            "Beep": { "media": "660", "bus": "SFX" }, "Drip": { "media": "660", "bus": "SFX", "range": 20 },
            "Click": { "media": "1000", "bus": "SFX" }, "Stairs": { "media": "stairs", "bus": "SFX" },
            "Step": { "switch": "Ground", "cases": { "Earth": "Beep", "Wood": "Click" } },
            "External": { "external": "ExternalSFX", "bus": "SFX" }, "Input": { "input": true, "bus": "SFX" } },
          "events": { "Hum": [{ "play": "Hum" }], "Brook": [{ "play": "Brook" }], "Whistle": [{ "play": "Whistle" }], "Few": [{ "play": "Few" }],
            "Beep": [{ "play": "Beep" }], "Drip": [{ "play": "Drip" }], "Stairs": [{ "play": "Stairs" }], "Step": [{ "play": "Step" }],
            "UI_General_Button_Click_0": [{ "play": "Click" }], "Ext_SFX": [{ "play": "External" }], "Input": [{ "play": "Input" }],
            "OnWood": [{ "switch": "Ground", "value": "Wood" }], "Softly": [{ "parameter": "RTPC_Character_Skill_Volume", "value": 50 }],
            "PauseHum": [{ "pause": "Hum" }], "ResumeHum": [{ "resume": "Hum" }], "StopHum": [{ "stop": "Hum" }],
            "StopAllHums": [{ "stop": "Hum", "global": true }],
            "Climb": [{ "play": "Stairs" }, { "play": "Hum" }], "PauseStairs": [{ "pause": "Stairs" }], "ResumeStairs": [{ "resume": "Stairs" }],
            "PauseFew": [{ "pause": "Few", "global": true }], "ResumeFew": [{ "resume": "Few", "global": true }] } }
        """;

    /// <summary>
    /// The media name carries no language. The same text therefore serves both language folders,
    /// and the recording found under Media/English or Media/German decides between 500 and 700 Hz.
    /// </summary>
    private const string Lines = """
        { "name": "Lines", "sounds": { "Hello": { "media": "hello", "bus": "SFX" } }, "events": { "Hello": [{ "play": "Hello" }] } }
        """;

    /// <summary>
    /// Lines has to stay last, because Write leaves out the last entry when it fills the top
    /// folder.
    /// </summary>
    private static readonly (string Name, string Text)[] Banks = [("Init", Init), ("Music", Music), ("Tones", Tones), ("Lines", Lines)];

    /// <summary>Loops last a second, the others half of one. "stairs" lasts six, and its second n has 300 + 100 n Hz.</summary>
    private static readonly (string Name, byte[] File)[] Media =
    [
        ("220", Wave(Tone(220, 1))), ("330", Wave(Tone(330, 1))), ("440", Wave(Tone(440, 1))), ("4000", Wave(Tone(4000, 1))),
        ("660", Wave(Tone(660, 0.5, rate: 22050), rate: 22050)), ("1000", Wave(Tone(1000, 0.5))),
        ("stairs", Wave([.. Enumerable.Range(0, 6).SelectMany(static second => Tone(300 + 100 * second, 1, rate: 16000))], rate: 16000)),
        ("English/hello", Wave(Tone(500, 0.5))), ("German/hello", Wave(Tone(700, 0.5))),
    ];

    /// <summary>
    /// Lays out the folder as &lt;folder&gt;/Init.bnk, &lt;folder&gt;/English/Lines.bnk and
    /// &lt;folder&gt;/Media/220.wem. Files that exist are overwritten, so a second call repairs
    /// banks that a test has damaged.
    /// </summary>
    internal static void Write(string folder)
    {
        foreach (string language in (string[])["English", "German"])
        {
            // Creating the language folder creates "Media" above it as well. This has to come
            // before the last loop, since writing a file does not make its folder.
            Directory.CreateDirectory(Path.Combine(folder, "Media", language));
            File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(folder, language)).FullName, "Lines.bnk"), Lines);
        }
        // All but Lines, which the loop above has already put into the language folders.
        foreach ((string name, string text) in Banks[..^1])
            File.WriteAllText(Path.Combine(folder, name + ".bnk"), text);
        // A name such as "English/hello" contains its folder, so the combined path ends up in
        // Media/English.
        foreach ((string name, byte[] file) in Media)
            File.WriteAllBytes(Path.Combine(folder, "Media", name + ".wem"), file);
    }

    /// <summary>
    /// Makes a new manifest on each call, and the caller has to destroy it. Banks are recognised as
    /// localized by comparing their text with Lines, so a second localized bank would need another
    /// test here. Only the English "hello" is listed as a streamed file.
    /// </summary>
    internal static WwiseBanksManifest Manifest() => new()
    {
        SoundBankList = [.. Banks.Select(static bank => new WwiseAkBank
        {
            ID = SoundIds.Of(bank.Name),
            SoundBankName = bank.Name,
            isLocalized = bank.Text == Lines,
            EventList = [.. JsonElement.Parse(bank.Text).GetProperty("events").EnumerateObject().Select(static found => Event(found.Name))],
        })],
        StreamedFileInfos = [new() { FileID = "hello", Language = "English", EventList = ["Hello"] }],
        StateGroups = [new() { GroupName = "Music", ValueNames = ["None", "Calm", "Wild"] }],
        SwitchGroups = [new() { GroupName = "Ground", ValueNames = ["Earth", "Wood"] }],
        RTPCs = [.. JsonElement.Parse(Init).GetProperty("parameters").EnumerateObject().Select(static found => found.Name)],
        AudioDevices = ["System", "Headset"],
    };

    /// <summary>
    /// Describes an event by its name alone; nothing is measured from the media. "Stairs", for
    /// example, gets a duration of 0.5 although its sound lasts six seconds. A new event is a
    /// one-shot without attenuation until its name is added to the patterns here.
    /// </summary>
    private static WwiseAkEvent Event(string name) => new()
    {
        ID = SoundIds.Of(name),
        Name = name,
        DurationType = name is "Hum" or "Brook" ? DurationTypeEnum.Infinite : DurationTypeEnum.OneShot,
        Duration = 0.5f,
        MaxAttenuation = name is "Brook" or "Drip" ? Range : 0,
    };
}
