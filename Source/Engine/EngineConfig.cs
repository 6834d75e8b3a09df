namespace Tulk;

public enum TargetPlatform
{
    Unknow = 0,
    Windows = 1,
    Linux = 2,
    Android = 3,
    IOS = 4,
}

/// <summary>
/// The start configuration: filled from the launch object and the command line when the engine is set up, then sent
/// to the script. The values here count only for code that reads them before that.
/// </summary>
public static class EngineConfig
{
    public static int game_id = 10000;
    public static string? game_dir;
    public static string? game_config;
    public const TargetPlatform target_platform = TargetPlatform.Android;
    public const bool sdk_supported = true;
    public static bool mobile_input = true;

    /// <summary>The native bridge library, as its imports name it.</summary>
    public const string bridge_dll = "NativeBridge";

    /// <summary>In bytes.</summary>
    public static int asset_cache_size = 32 << 20;

    public static bool force_simulate = true;
    public const int simulate_tick_rate = 60;
    public const int logic_tick_rate = 30;
    public const int logic_tick_max_per_frame = 4;
    public static int projectile_cache_size = 50;
    public static bool network_enable = true;
    public static bool network_debug = true;
    public static uint network_time_out_ms = 5000;
    public static bool network_as_server;
    public static ushort network_tcp_port = 15123;
    public static ushort network_udp_port = 15124;
    public static string? network_ip = "127.0.0.1";
    public static bool network_snapshot_log;

    /// <summary>Asset key of the audio bank manifest.</summary>
    public const string audio_manifest = "fecf1efc97465f44fbbf84323492a8dd";

    /// <summary>Asset key of the audio middleware's initialisation settings.</summary>
    public const string audio_settings = "6e2002e43e7855d458a1fd666c243bb2";

    /// <summary>Appends what the script is told at its start.</summary>
    public static void Serialize(MemoryStore store)
    {
        store.Write(game_id);
        store.Write(game_dir);
        store.Write(game_config);
        store.Write(target_platform);
        store.Write(sdk_supported);
        store.Write(mobile_input);
        store.Write(asset_cache_size);
        store.Write(projectile_cache_size);
        store.Write(network_enable);
        store.Write(network_as_server);
        store.Write(network_ip);
        store.Write(network_tcp_port);
        store.Write(network_debug);
        store.Write(network_snapshot_log);
        store.Write(logic_tick_rate);
    }
}
