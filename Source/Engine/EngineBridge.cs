using Engine;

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
}
