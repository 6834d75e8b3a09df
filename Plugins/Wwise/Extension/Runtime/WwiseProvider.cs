using Engine;
using SoundEngine;
using static Tulk.Audio.WwiseDefine;

namespace Tulk.Audio;

/// <summary>Drives the sound engine for the facade: its start and end, the fixed emitters, and the managers' ticks. Main thread only.</summary>
public sealed partial class WwiseProvider
{
    private const string Prefix = "[WwiseProvider] ";
    private const string ListenerName = "AudioListener";
    private const string SoundEmitterName = "SFXEmitter";
    private const string VoiceEmitterName = "VoiceEmitter";
    private const string MusicEmitterName = "MusicEmitter";

    private GameObject? m_listener;

    public bool IsInited { get; private set; }

    public bool IsInitBnkLoaded { get; internal set; }

    public string CurrentLanguage { get; private set; } = "";

    /// <summary>The root of the objects below. It lives as long as the sound engine runs.</summary>
    public GameObject? WwiseGlobalGameObject { get; private set; }

    /// <summary>The three emitters sit on the default listener, for sounds that are given no object.</summary>
    public GameObject? SoundGameObject { get; private set; }

    public GameObject? MusicGameObject { get; private set; }

    public GameObject? VoiceGameObject { get; private set; }

    public GameObject? DefaultListener => AkGameObjectManager.DefaultListener;

    public uint InValidPlayingID => WwiseDefine.InValidPlayingID;

    public AkGameObjectManager AkGameObjectManager => AkGameObjectManager.Instance;

    public WwisePlayingIDManager WwisePlayingIDManager => WwisePlayingIDManager.Instance;

    public WwiseResourceManager WwiseResourceManager => WwiseResourceManager.Instance;

    public WwiseMusicManager WwiseMusicManager => WwiseMusicManager.Instance;

    public WwiseMIDIManager WwiseMIDIManager => WwiseMIDIManager.Instance;

    public WwiseExternalSourceManager WwiseExternalSourceManager => WwiseExternalSourceManager.Instance;

    public WwiseOutputManager WwiseOutputManager => WwiseOutputManager.Instance;

    public WwiseEnvironmentManager WwiseEnvironmentManager => WwiseEnvironmentManager.Instance;

    /// <summary>The facade's driver, which the managers call back.</summary>
    internal static WwiseProvider Current => WwiseAudioManager.Instance.WwiseProvider;

    /// <summary>True also when the bank "Init" is missing: <see cref="IsInitBnkLoaded"/> tells of that.</summary>
    public bool Init(SoundSettings? settings, WwiseBanksManifest? manifest)
    {
        if (IsInited || !Configure(settings, manifest))
            return false;
        AkBasePathGetter.Get().EvaluateGamePaths();
        if (!InitWwiseHierarchyStructure())
            return false;

        IsInited = true;
        IsInitBnkLoaded = WwiseResourceManager.LoadSoundBank(InitBank);
        CurrentLanguage = CurrentLanguage.Or(settings!.InitialLanguage);
        if (IsInitBnkLoaded)
        {
            WwiseOutputManager.Init(m_audioDevices);
            WwiseMusicManager.Init();
        }
        WwiseExternalSourceManager.Init();
        AkAudioInputManager.Init();
        return true;
    }

    public void UnInit()
    {
        if (!IsInited)
            return;
        IsInited = IsInitBnkLoaded = false;
        WwiseEnvironmentManager.UnInit();
        WwiseMIDIManager.Reset();
        AkAudioInputManager.UnInit();
        WwiseOutputManager.UnInit();
        SoundController.Terminate();
        TearDown();
    }

    /// <summary>Blocked tags stay.</summary>
    public void Reset()
    {
        WwiseGlobalGameObject = m_listener = SoundGameObject = MusicGameObject = VoiceGameObject = null;
        WwisePlayingIDManager.Reset();
        AkGameObjectManager.Reset();
        WwiseResourceManager.Reset();
        WwiseExternalSourceManager.Reset();
        WwiseMusicManager.Reset();
        WwiseMIDIManager.Reset();
    }

    /// <summary>Stops all sound and starts over with freshly loaded banks, as after an update.</summary>
    public bool Restart()
    {
        try
        {
            SoundSystem.StopAll();
            WwiseMusicManager.Reset();
            WwisePlayingIDManager.Reset();
            WwiseResourceManager.UnloadAllSoundBank();
            IsInitBnkLoaded = false;
            if (!WwiseResourceManager.LoadSoundBank(InitBank))
                return Fail("加载\"Init.bnk\"声音库失败, Wwise重启失败.");
            IsInitBnkLoaded = true;
            WwiseMusicManager.Init();
            return Tell("Wwise重启成功.");
        }
        catch (Exception error)
        {
            return Fail($"Wwise重启发生异常: {error.Message}.");
        }
    }

    /// <summary>Ended ids are dropped after those who hold them have run, who so let go of them a frame later.</summary>
    public void Tick()
    {
        if (!IsInited)
            return;
        if (!SoundSystem.IsInitialized)
        {
            // Anybody can reach the root object and destroy it. The managers would then fail in every frame.
            Fail("The sound engine has ended with its initializer. The audio is shut down.");
            UnInit();
            return;
        }
        ReplaceDestroyedEmitters();
        WwiseResourceManager.Tick();
        WwiseExternalSourceManager.Tick();
        AkGameObjectManager.Tick();
        TickForSoundTag();
        WwiseMusicManager.Tick();
        WwiseEnvironmentManager.Tick();
        WwisePlayingIDManager.Tick();
        WwiseOutputManager.Tick();
        AkAudioInputManager.Tick();
    }

    public bool IsAkSoundEngineInitialized(bool debugLog = true)
    {
        if (!SoundSystem.IsInitialized && debugLog)
            WwiseLogManager.PrintLogWarning($"{Prefix}{nameof(SoundSystem)}未初始化.");
        return SoundSystem.IsInitialized;
    }

    /// <summary>Localised banks go, and come back in the new language with their next sound.</summary>
    public bool SetLocalization(string localization)
    {
        if (localization == CurrentLanguage)
            return true;
        SoundResult result = SoundSystem.SetLanguage(localization);
        if (result != SoundResult.Success)
            return Fail($"设置本地化语言失败. 本地化语言: \"{localization}\"\n\"{result}\".");
        CurrentLanguage = localization;
        WwiseResourceManager.UnloadLocalizedSoundBank();
        return true;
    }

    /// <summary>A folder below the program's stored data whose banks come before all others.</summary>
    public bool AddPersistentPath(string path)
    {
        try
        {
            path = WwiseHelper.FullPath(App.PersistentDataPath, path);
            SoundResult result = SoundSystem.AddBasePath(path);
            return result == SoundResult.Success
                ? Tell($"添加热更路径成功. 路径: \"{path}\".")
                : Fail($"添加热更路径失败. 路径: \"{path}\".\n\"{result}\".");
        }
        catch (Exception error)
        {
            return Fail($"添加热更路径异常. 路径: \"{path}\".\n\"{error.Message}\".");
        }
    }

    /// <summary>These two log, and give the answer that goes with the message.</summary>
    private static bool Tell(string message)
    {
        WwiseLogManager.PrintLog(Prefix + message);
        return true;
    }

    private static bool Fail(string message)
    {
        WwiseLogManager.PrintLogError(Prefix + message);
        return false;
    }

    private static GameObject MakeChild(string name, GameObject parent, bool worldPositionStays)
    {
        var child = new GameObject(name);
        child.Transform.SetParent(parent.Transform, worldPositionStays);
        return child;
    }

    private bool Configure(SoundSettings? settings, WwiseBanksManifest? manifest)
    {
        if (settings == null)
            return Fail($"需要加载并提供\"{nameof(SoundSettings)}\".");
        SoundController.Settings = settings;
        SoundController.Startup = AkSoundEngineInitialization.Instance;
        return manifest == null ? Fail($"需要加载并提供\"{nameof(WwiseBanksManifest)}\".") : LoadWwiseBanksManifest(manifest);
    }

    private bool InitWwiseHierarchyStructure()
    {
        try
        {
            WwiseGlobalGameObject = new GameObject("WwiseGlobal");
            WwiseGlobalGameObject.AddComponent<SoundInitializer>(); // starts the sound engine
            if (IsAkSoundEngineInitialized(debugLog: false))
            {
                m_listener = MakeChild(ListenerName, WwiseGlobalGameObject, worldPositionStays: true);
                AkGameObjectManager.SetDefaultListener(m_listener);
                SoundGameObject = MakeChild(SoundEmitterName, m_listener, worldPositionStays: false);
                VoiceGameObject = MakeChild(VoiceEmitterName, m_listener, worldPositionStays: false);
                MusicGameObject = MakeChild(MusicEmitterName, m_listener, worldPositionStays: false);
                return true;
            }
        }
        catch (Exception error)
        {
            Fail($"初始化发生异常: {error.Message}.");
        }
        TearDown();
        return false;
    }

    /// <summary>
    /// The script has these objects too, and may hang them below a camera that ends with its scene. Without a listener
    /// nothing would be heard any more.
    /// </summary>
    private void ReplaceDestroyedEmitters()
    {
        if (m_listener is { IsDestroyed: true })
        {
            AkGameObjectInfo last = AkGameObjectManager.AkGameObjectInfoDict[AkGameObjectManager.DefaultListenerID];
            GameObject listener = MakeAnew(m_listener, ListenerName, WwiseGlobalGameObject!);
            listener.Transform.Position = last.Position;
            listener.Transform.Rotation = Rotation.LookAlong(last.Forward, last.Up);
            m_listener = listener;
        }
        if (m_listener == null)
            return;
        if (SoundGameObject is { IsDestroyed: true })
            SoundGameObject = MakeAnew(SoundGameObject, SoundEmitterName, m_listener);
        if (VoiceGameObject is { IsDestroyed: true })
            VoiceGameObject = MakeAnew(VoiceGameObject, VoiceEmitterName, m_listener);
        if (MusicGameObject is { IsDestroyed: true })
            MusicGameObject = MakeAnew(MusicGameObject, MusicEmitterName, m_listener);
    }

    private GameObject MakeAnew(GameObject gone, string name, GameObject parent)
    {
        WwiseLogManager.PrintLogWarning($"{Prefix}The object '{name}' was destroyed, and is made anew.");
        GameObject made = MakeChild(name, parent, worldPositionStays: false);
        AkGameObjectManager.Replace(gone, made);
        return made;
    }

    private void TearDown()
    {
        EngineObject.DestroyImmediate(WwiseGlobalGameObject);
        Reset();
    }
}
