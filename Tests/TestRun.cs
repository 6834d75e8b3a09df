using System.Runtime.CompilerServices;
using Device;
using Engine;
using Tests.Rendering;
using Voice;
using Xunit.Sdk;
using Xunit.v3;

// The engine has one main thread and static state: tests run one after the other.
[assembly: Parallelization(Mode = ParallelMode.None)]

namespace Tests;

internal static class TestRun
{
    /// <summary>What every executable does at start.</summary>
    [ModuleInitializer]
    internal static void Prepare()
    {
        DirectoryInfo data = Directory.CreateTempSubdirectory("test-data"); // never the user's own folder
        App.PersistentDataPath = data.FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => data.Delete(recursive: true);
        TestMachine.Prepare();
        LocalDevice.Install();
        VoiceLibrary.Install();
        UrlOpener.Launcher = static address => Log.Error($"A test would have opened {address}.");
        LayeredDevice.Prepare();
    }
}
