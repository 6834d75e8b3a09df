/*
 * Fills the static EngineConfig from the launch object's fields, then lets command line arguments
 * replace the two ports. StartEngine calls it before Application.OnEngineStart.
 */
using System.Globalization;
using Engine;

namespace Tulk;

public partial class EngineBridge
{
    /// <summary>Copies the settings into the start configuration; ports on the command line win.</summary>
    internal void SetupConfig()
    {
        mobile_input = true;
        EngineConfig.game_id = (int)game_id;
        EngineConfig.game_config = game_config;
        EngineConfig.game_dir = Path.Combine(EnginePath.file_store_path, game_id.ToString(CultureInfo.InvariantCulture));
        EngineConfig.mobile_input = mobile_input;
        // Megabytes become bytes in long, as 2048 << 20 is one more than an int holds and is
        // capped; 64 gives 67108864.
        EngineConfig.asset_cache_size = (int)Math.Min((long)asset_cache_size_mb << 20, int.MaxValue);
        EngineConfig.projectile_cache_size = (int)projectile_cache_size;
        EngineConfig.network_ip = network_ip;
        EngineConfig.network_tcp_port = network_tcp_port;
        EngineConfig.network_debug = network_debug;
        EngineConfig.network_snapshot_log = network_snapshot_log;
        // Must come after the copies above, or the launch object's TCP port would overwrite the
        // one given here.
        ParseArguments(Environment.GetCommandLineArgs());
    }

    /// <summary>A port stands in an argument of the form key:value; other characters may surround the key.</summary>
    internal static void ParseArguments(string[] arguments)
    {
        foreach (string argument in arguments)
        {
            // "-client_tcp_port:7000" splits into the key and "7000"; anything after a second
            // colon is ignored.
            string[] parts = argument.Split(':');
            if (parts.Length < 2)
                continue;
            if (parts[0].Contains("client_tcp_port") || parts[0].Contains("client-tcp-port"))
                ParsePort(parts[1], ref EngineConfig.network_tcp_port, "parse tcp port failure");
            if (parts[0].Contains("client_udp_port") || parts[0].Contains("client-udp-port"))
                ParsePort(parts[1], ref EngineConfig.network_udp_port, "parse udp port failure");
        }
    }

    private static void ParsePort(string text, ref ushort port, string failure)
    {
        // Digits only: a sign, a space, an empty text or 70000, above the ushort range, is logged
        // and leaves the port as it was.
        if (ushort.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out ushort parsed))
            port = parsed;
        else
            Log.Error(failure);
    }
}
