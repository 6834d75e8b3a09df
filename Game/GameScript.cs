using System.Runtime.InteropServices;
using Game.Client;
using Tulk;

namespace Game;

/// <summary>The game. The system loads the library once and starts a new game in it whenever it is set up.</summary>
internal sealed class GameScript : IScript
{
    private long _ticks;

    [UnmanagedCallersOnly(EntryPoint = "Script_Setup")]
    private static unsafe nint Setup(BridgeApi* api) => Wire.Connect(api, new GameScript());

    public long? Handle(MethodSigScript id, ref MessageReader arguments)
    {
        switch (id)
        {
            case MethodSigScript.ApplicationStart:
                ScriptLog.Info($"Game started: {StartConfiguration.Read(ref arguments)}");
                break;
            case MethodSigScript.OnEngineTick:
                _ticks++;
                break;
            case MethodSigScript.ApplicationStop:
                ScriptLog.Info($"Game ended after {_ticks} ticks.");
                break;
        }

        return null;
    }

    public void Report(Exception error) => ScriptLog.Error(error.ToString());
}
