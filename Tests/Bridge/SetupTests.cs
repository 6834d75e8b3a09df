/*
 * Follows the bridge through set up, release and the ways in which a set up can fail. The base
 * class is told not to start the script, so each test calls Setup itself, after it has changed the
 * library path, the relay or the configuration. These are static, so the constructor keeps the old
 * configuration and Dispose puts it back. A failed Setup returns false and logs the same closing
 * line whatever the cause.
 */
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bridge;

public sealed class SetupTests() : ScriptTest(start: false)
{
    private const string Failed = "ManagedInvokeBridge::Setup failed!";
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory();
    private readonly (string?, string?, ushort) _configuration = (EngineConfig.game_dir, EngineConfig.game_config, EngineConfig.network_tcp_port);

    public override void Dispose()
    {
        _folder.Delete(recursive: true);
        (EngineConfig.game_dir, EngineConfig.game_config, EngineConfig.network_tcp_port) = _configuration;
        base.Dispose();
    }

    [Fact]
    public void The_script_lives_from_start_to_stop_and_then_starts_anew()
    {
        for (int life = 0; life < 2; life++)
        {
            Assert.True(ManagedInvokeBridge.Setup());
            // The handle is 1 in both lives, so the numbering starts anew after a release.
            Assert.Equal(1, HandleOf(new GameObject("first")));
            ManagedInvokeBridge.Release(skip_script_release: false);

            Assert.Equal([MethodSigScript.ApplicationStart, MethodSigScript.GOAlloc, MethodSigScript.GODoEvent, MethodSigScript.ApplicationStop],
                TakeReceived().Select(call => call.Id));
        }

        // Nobody is there any more, which is no error of the system's.
        Call.To(MethodSigCS.Log).With((byte)2).With("late").Send();
        Assert.False(Wire.HasAnswer);
        // After the release a call from the script just gets no answer, while a call to the script
        // throws, as there is nothing left to call.
        Assert.Throws<NullReferenceException>(InvokerForScript.OnEngineTick);
        Assert.True(ManagedInvokeBridge.Setup());
        Assert.Empty(TakeErrors());
    }

    [Fact]
    public void A_set_up_may_follow_another_without_a_release()
    {
        Assert.True(ManagedInvokeBridge.Setup());
        Assert.True(ManagedInvokeBridge.Setup());
        InvokerForScript.OnEngineTick();
        Assert.Equal("OnEngineTick", TakeCalls()[^1]);
    }

    [Fact]
    public void A_missing_or_broken_script_library_fails_the_set_up()
    {
        // The folder is empty at first and then holds a text file in place of the library, so one
        // set up fails to find it and the next to load it.
        App.NativeLibraryPath = _folder.FullName;
        Assert.False(ManagedInvokeBridge.Setup());
        Assert.EndsWith("exists :: False", EngineLog.Lines[0].Message);

        File.WriteAllText(EnginePath.script, "no library");
        Assert.False(ManagedInvokeBridge.Setup());
        Assert.Equal([Failed, Failed], TakeErrors());
        Assert.Empty(TakeCalls());
    }

    [Fact]
    public void A_script_that_refuses_gets_no_call()
    {
        // With nothing connected to the relay the script turns the set up down, and the setup flag
        // has to stay false.
        Relay.Connect(null);
        Assert.False(ManagedInvokeBridge.Setup());
        Assert.False(ManagedInvokeBridge.setup);
        Assert.Equal([Failed], TakeErrors());
    }

    [Fact]
    public void A_set_up_that_breaks_off_ends_like_a_failed_one()
    {
        // A null path throws inside Setup. The exception is logged and not passed on, and the
        // usual line follows it.
        App.NativeLibraryPath = null!;
        Assert.False(ManagedInvokeBridge.Setup());
        string[] errors = TakeErrors();
        Assert.Contains("ArgumentNullException", errors[0]);
        Assert.Equal([Failed], errors[1..]);
    }

    [Fact]
    public void The_start_configuration_arrives_whole()
    {
        (EngineConfig.game_dir, EngineConfig.game_config, EngineConfig.network_tcp_port) = ("/data/\u00E9\U0001F600", null, 65000);
        Assert.True(ManagedInvokeBridge.Setup());
        ReceivedCall start = TakeReceived()[0];

        MessageReader arguments = start.Read();
        // The fields have to be read in the order in which they were written, and IsAtEnd shows
        // that none is left over. The null game_config arrives as an empty text.
        var configuration = StartConfiguration.Read(ref arguments);
        Assert.True(arguments.IsAtEnd);
        Assert.Equal(
            (EngineConfig.game_id, "/data/\u00E9\U0001F600", "", 3, "127.0.0.1", 65000, 30),
            (configuration.GameId, configuration.GameFolder, configuration.GameConfig, configuration.Platform,
                configuration.NetworkAddress, configuration.TcpPort, configuration.LogicTicksPerSecond));
        // Beside 28 fixed bytes, each text takes one byte, the #, and its content. The folder
        // takes 14: six for /data/, two for the accented letter and six for the emoji, where UTF-8
        // would take four. That makes 28 + 15 + 1 + 10 = 54.
        Assert.Equal(28 + "#/data/ee......".Length + "#".Length + "#127.0.0.1".Length, start.Arguments.Length);
    }
}
