using Engine;
using Tulk.SDK;

namespace Tulk;

/// <summary>
/// The launch object: everything starts from this component, and it drives the script every frame. The launch scene
/// sets its public fields.
/// </summary>
public partial class EngineBridge : SceneComponent
{
    /// <summary>Runs without the network.</summary>
    public bool standalone = true;
    public bool server;
    public uint game_id = 10000;

    /// <summary>Passed on to the script as it is.</summary>
    public string? game_config;
    public bool mobile_input = true;
    public uint asset_cache_size_mb = 64;
    public uint projectile_cache_size = 50;
    public string network_ip = "127.0.0.1";
    public ushort network_tcp_port;
    public bool network_debug;
    public bool network_snapshot_log;

    /// <summary>The first launch object that got as far as the set-up.</summary>
    private static EngineBridge? inst;

    /// <summary>This object has set the engine up: it also stops it.</summary>
    private bool _valid;

    public static EngineBridge? GetInstance() => inst;

    /// <summary>
    /// Runs when the platform services are ready. A launch object that comes while another one lives, or that fails,
    /// ends itself; after a failure a later one starts anew.
    /// </summary>
    public void SetupEngine()
    {
        if (this == null)
            return; // the scene was closed before the services were ready
        if (inst != null)
        {
            DestroyImmediate(GameObject);
            return;
        }

        inst = this;
        DontDestroyOnLoad(GameObject); // the script may load its first scene as it starts
        if (!StartEngine())
        {
            Log.Error("EngineBridge::Start failed!");
            DestroyImmediate(GameObject);
            return;
        }
        if (this == null)
        {
            StopEngine(); // the script has destroyed this object as it started
            return;
        }
        _valid = true;
        AudioBridge.OnEngineReady();
    }

    /// <summary>False when a step has failed or broken off: the log says why.</summary>
    private bool StartEngine()
    {
        try
        {
            SetupConfig();
            EngineConfig.network_enable = !standalone;
            EngineConfig.network_as_server = server;
            AudioBridge.OnEngineStart();
            if (!EngineConfig.network_as_server)
                GameObject.AddComponent<FPSShower>();
            return Application.OnEngineStart();
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return false;
        }
    }

    protected override void Awake()
    {
        LuanchBridge.Setup();
        SDKBridge._SetupImpl(SetupEngine);
    }

    protected override void Update()
    {
        AudioBridge.Tick();
        AudioRecorder.Tick();
        Application.RenderTick();
    }

    protected override void LateUpdate() => Application.RenderLateTick();

    protected override void OnApplicationPause(bool paused) => Application.PauseStateChanged(paused);

    protected override void OnDestroy()
    {
        if (_valid)
            StopEngine();
    }

    /// <summary>A step that fails is logged, and the others still run.</summary>
    private static void StopEngine()
    {
        DelegateExtensions.SafeInvoke(AudioBridge.OnEngineStop);
        DelegateExtensions.SafeInvoke(Application.OnEngineStop);
        DelegateExtensions.SafeInvoke(AudioRecorder.OnEngineStop);
        DelegateExtensions.SafeInvoke(kelprtc.RtcVideo.Destroy); // the script may not have: its thread must not outlive the sound system
    }
}
