using System.Runtime.InteropServices;
using Engine;
using Game.Client;
using Tulk;

namespace Tests.Harness;

/// <summary>Lets this program be the script library of the next set-up, through a library that only passes on.</summary>
internal static unsafe class Relay
{
    private static readonly string s_folder = Path.Combine(AppContext.BaseDirectory, "scripts", "relay");
    private static IScript? s_script;

    /// <summary>Null refuses to start.</summary>
    internal static void Connect(IScript? script)
    {
        App.NativeLibraryPath = s_folder;
        s_script = script;
        nint relay = NativeLibrary.Load(Path.Combine(s_folder, "libGame.so"));
        var connect = (delegate* unmanaged<delegate* unmanaged<BridgeApi*, nint>, void>)NativeLibrary.GetExport(relay, "Relay_Connect");
        connect(&Setup);
    }

    [UnmanagedCallersOnly]
    private static nint Setup(BridgeApi* api) => s_script == null ? 0 : Wire.Connect(api, s_script);
}
