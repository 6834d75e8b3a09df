/*
 * Checks how EngineBridge turns launch settings into the static EngineConfig: ports from
 * command-line arguments, and the size of the asset cache from megabytes into bytes.
 */
using Engine;
using Tulk;
using Xunit;

namespace Tests.Launch;

public class StartConfigurationTests
{
    [Theory]
    [InlineData("--client_tcp_port:7000", 7000, 9)]
    [InlineData("client-tcp-port:7000:8000", 7000, 9)]
    [InlineData("--client-udp-port:65535", 9, 65535)]
    [InlineData("--client_tcp_port=7000", 9, 9)]
    [InlineData("client_tcp_port:70000", 9, 9, "parse tcp port failure")]
    [InlineData("client_tcp_port:", 9, 9, "parse tcp port failure")]
    [InlineData("client-udp-port:abc", 9, 9, "parse udp port failure")]
    [InlineData("client-tcp-port:1 client-tcp-port:x client-tcp-port:3", 3, 9, "parse tcp port failure")]
    public void Ports_come_from_the_command_line(string arguments, int tcp, int udp, params string[] errors)
    {
        using var log = new LogCapture();
        // 9 marks a port that nothing has set, so an ignored or unreadable argument leaves it
        // standing. Arguments are taken in order and a bad one does not end the reading: of 1, x
        // and 3, the x logs an error and 3 wins.
        EngineConfig.network_tcp_port = EngineConfig.network_udp_port = 9;
        EngineBridge.ParseArguments(arguments.Split(' '));
        Assert.Equal((tcp, udp), (EngineConfig.network_tcp_port, EngineConfig.network_udp_port));
        Assert.Equal(errors, log.Errors);
    }

    [Theory]
    [InlineData(64u, 64 << 20)]
    [InlineData(2047u, 2047 << 20)]
    [InlineData(2048u, int.MaxValue)]
    [InlineData(uint.MaxValue, int.MaxValue)]
    public void The_asset_cache_never_gets_a_negative_size(uint megabytes, int bytes)
    {
        var template = GameObject.CreateTemplate("Launcher"); // does not wake, so nothing starts
        EngineBridge launcher = template.AddComponent<EngineBridge>()!;
        launcher.asset_cache_size_mb = megabytes;
        launcher.SetupConfig();
        // 2047 megabytes are 2,146,435,072 bytes and fit an int; 2048 would be one more than
        // int.MaxValue, so the size stops there.
        Assert.Equal(bytes, EngineConfig.asset_cache_size);
        EngineObject.DestroyImmediate(template);
    }
}
