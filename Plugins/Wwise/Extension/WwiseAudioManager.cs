/*
 * Gives other code a single object through which it starts, drives and stops the audio, and passes
 * each call to the provider or to one of the manager singletons. Control begins with Init, goes on
 * with Tick, and ends with UnInit, which drops the provider so that the next use makes a new one.
 * IsWwiseRunning reads the provider's state, and Accepts joins it with a test for an empty name;
 * these two guard the calls that must not reach a stopped engine. The events and several settings
 * are forwarded to static members of other classes, so they are not tied to one provider.
 */
using System.Diagnostics.CodeAnalysis;
using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>
/// The one way into the audio for all other code. What it refuses, because the sound engine does not run or a name is
/// empty, it answers with 0 or false and no word in the log. Main thread only; times are milliseconds.
/// </summary>
public sealed partial class WwiseAudioManager
{
    /// <summary>
    /// Lazy with this constructor runs the factory once, at the first read of Instance, even when
    /// several threads ask together.
    /// </summary>
    private static readonly Lazy<WwiseAudioManager> s_instance = new(static () => new WwiseAudioManager());

    /// <summary>
    /// Null before the first use and after UnInit. Read it through the WwiseProvider property,
    /// which fills it; a direct read may find null.
    /// </summary>
    private WwiseProvider? m_wwiseProvider;

    public static event Action<HashSet<string>>? OnPostEventPreloadResource
    {
        // In a static accessor this name can only mean the type, not the instance property. The
        // handler is therefore added to a static event, and replacing the provider does not by
        // itself remove it.
        add => WwiseProvider.OnPostEventPreloadResource += value;
        remove => WwiseProvider.OnPostEventPreloadResource -= value;
    }

    public static event Action<SoundCallbackType, SoundCallbackInfo>? OnMusicSyncNotified
    {
        add => WwiseMusicManager.OnMusicSyncNotified += value;
        remove => WwiseMusicManager.OnMusicSyncNotified -= value;
    }

    public static event Action<MIDINote>? OnMIDINoteOn
    {
        add => WwiseMIDIManager.OnMIDINoteOn += value;
        remove => WwiseMIDIManager.OnMIDINoteOn -= value;
    }

    public static event Action<MIDINote>? OnMIDINoteOff
    {
        add => WwiseMIDIManager.OnMIDINoteOff += value;
        remove => WwiseMIDIManager.OnMIDINoteOff -= value;
    }

    public static WwiseAudioManager Instance => s_instance.Value;

    public static bool IsGameRunning { get => WwiseHelper.IsGameRunning; set => WwiseHelper.IsGameRunning = value; }

    /// <summary>
    /// Reading this goes through the WwiseProvider property, so it creates a provider object when
    /// there is none; that alone does not call Init.
    /// </summary>
    public bool IsWwiseRunning => WwiseProvider.IsInited;

    public string CurrentLanguage => WwiseProvider.CurrentLanguage;

    public uint InValidPlayingID => WwiseDefine.InValidPlayingID;

    public string BGMEnterEventName { get => WwiseDefine.BGMEnterEventName; set => WwiseDefine.BGMEnterEventName = value; }

    public string BGMNoneEventName { get => WwiseDefine.BGMNoneEventName; set => WwiseDefine.BGMNoneEventName = value; }

    public string UIDefaultOnClickSoundEventName
    {
        get => WwiseDefine.UIDefaultOnClickSoundEventName;
        set => WwiseDefine.UIDefaultOnClickSoundEventName = value;
    }

    public string DefaultExternalSourceEventName
    {
        get => WwiseDefine.DefaultExternalSourceEventName;
        set => WwiseDefine.DefaultExternalSourceEventName = value;
    }

    /// <summary>
    /// Null may be assigned although a read is typed as non-null; WwiseLogManager decides what null
    /// leads to.
    /// </summary>
    [AllowNull]
    public Action<string> PrintLogImplement { get => WwiseLogManager.PrintLogImplement; set => WwiseLogManager.PrintLogImplement = value; }

    [AllowNull]
    public Action<string> PrintLogWarningImplement
    {
        get => WwiseLogManager.PrintLogWarningImplement;
        set => WwiseLogManager.PrintLogWarningImplement = value;
    }

    [AllowNull]
    public Action<string> PrintLogErrorImplement
    {
        get => WwiseLogManager.PrintLogErrorImplement;
        set => WwiseLogManager.PrintLogErrorImplement = value;
    }

    /// <summary>A new one after each <see cref="UnInit"/>.</summary>
    [AllowNull]
    public WwiseProvider WwiseProvider { get => m_wwiseProvider ??= new WwiseProvider(); set => m_wwiseProvider = value; }

    /// <summary>
    /// The property and its type share a name. Instance is static, so the name on the right means
    /// the type and the property does not call itself. The same holds for the managers below.
    /// </summary>
    public AkGameObjectManager AkGameObjectManager => AkGameObjectManager.Instance;

    public WwisePlayingIDManager WwisePlayingIDManager => WwisePlayingIDManager.Instance;

    public WwiseMusicManager WwiseMusicManager => WwiseMusicManager.Instance;

    public WwiseExternalSourceManager WwiseExternalSourceManager => WwiseExternalSourceManager.Instance;

    public WwiseMIDIManager WwiseMIDIManager => WwiseMIDIManager.Instance;

    public WwisePluginManager WwisePluginManager => WwisePluginManager.Instance;

    public WwiseRuntimeSettingManager WwiseRuntimeSettingManager => WwiseRuntimeSettingManager.Instance;

    /// <summary>
    /// False means either that the engine already runs or that the provider's own Init failed. To
    /// start with other settings, call UnInit first.
    /// </summary>
    public bool Init(SoundSettings? settings, WwiseBanksManifest? manifest) => !IsWwiseRunning && WwiseProvider.Init(settings, manifest);

    public void UnInit()
    {
        if (!IsWwiseRunning)
            return;
        // Must come before the field is cleared: afterwards the property would make a new
        // provider, and the running one would not be shut down.
        WwiseProvider.UnInit();
        m_wwiseProvider = null;
    }

    /// <summary>
    /// Keeps the same provider object, unlike UnInit followed by Init.
    /// </summary>
    public bool Restart() => IsWwiseRunning && WwiseProvider.Restart();

    public void Tick() => WwiseProvider.Tick();

    /// <summary>
    /// Accepts also needs a running engine, so a path given before Init is refused with false.
    /// </summary>
    public bool AddPersistentPath(string? path) => Accepts(path) && WwiseProvider.AddPersistentPath(path);

    public bool LoadWwiseBanksManifest(WwiseBanksManifest? manifest) => WwiseProvider.LoadWwiseBanksManifest(manifest);

    public bool SetLocalization(string? localization) => Accepts(localization) && WwiseProvider.SetLocalization(localization);

    public string GetWwiseVersion() => SoundSystem.Version;

    /// <summary>
    /// NotNullWhen tells the compiler that a true result rules out null, which lets the play
    /// methods pass the name on without another check. debugLog matters only to the provider; a
    /// refusal by Accepts comes earlier.
    /// </summary>
    public bool IsEventValid([NotNullWhen(true)] string? eventName, bool debugLog = true) =>
        Accepts(eventName) && WwiseProvider.IsEventValid(eventName, debugLog);

    /// <summary>Seconds; -1 for an event without an end, -2 for one that is not known.</summary>
    public float GetEventLength(string? eventName) => Accepts(eventName) ? WwiseProvider.GetEventLength(eventName) : WwiseProvider.UnknownLength;

    public uint GetEventIDFromName(string? eventName) => Accepts(eventName) ? WwiseProvider.GetEventIDFromName(eventName) : 0;

    /// <summary>
    /// Id 0 is what GetEventIDFromName gives for a refused name, so it is answered with an empty
    /// text without asking the provider.
    /// </summary>
    public string GetEventNameFromID(uint eventID) => eventID != 0 && IsWwiseRunning ? WwiseProvider.GetEventNameFromID(eventID) : "";

    public bool GetEventMaxAttenuation(string? eventName, out float eventMaxAttenuation)
    {
        // Needed because a refused name skips the provider. Go by the result, since 0 alone does
        // not show whether the event was found.
        eventMaxAttenuation = 0;
        return Accepts(eventName) && WwiseProvider.GetEventMaxAttenuation(eventName, out eventMaxAttenuation);
    }

    /// <summary>
    /// The caller supplies the list, and a refused name leaves it untouched.
    /// </summary>
    public bool GetEventDependencyResourceRelativePathList(string? eventName, List<string> resourceRelativePathList) =>
        Accepts(eventName) && WwiseProvider.GetEventDependencyResourceRelativePathList(eventName, resourceRelativePathList);

    /// <summary>
    /// Comes from the current provider, so after UnInit this reads the set of a new one.
    /// </summary>
    public HashSet<string> BlockSoundTagSet => WwiseProvider.BlockSoundTagSet;

    public Dictionary<ulong, HashSet<string>> GameObjectBlockSoundTagSetDict => WwiseProvider.GameObjectBlockSoundTagSetDict;

    public bool BlockSoundByTag(string? tag, GameObject? gameObject = null) => WwiseProvider.BlockSoundByTag(tag, gameObject);

    public bool UnblockSoundByTag(string? tag, GameObject? gameObject = null) => WwiseProvider.UnblockSoundByTag(tag, gameObject);

    /// <summary>
    /// Tests the engine first, then the name. Only null and empty are refused; a name made of
    /// spaces passes.
    /// </summary>
    private bool Accepts([NotNullWhen(true)] string? name) => IsWwiseRunning && !string.IsNullOrEmpty(name);
}
