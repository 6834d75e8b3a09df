using System.Net;
using Engine;
using Tests.Rendering;

namespace Tests;

/// <summary>Makes the machine look the same to the tests wherever they run. A test that needs another one plays it itself.</summary>
internal static class TestMachine
{
    internal static void Prepare()
    {
        DeviceInfo.Current = new DeviceInfo
        {
            ProcessorCount = 8,
            ProcessorMegahertz = 2500,
            SystemMemoryMegabytes = 16000,
            Language = SystemLanguage.English,
        };
        HttpClient.DefaultProxy = new WebProxy(); // the tests' servers are on this machine
        SetVariable("SDL_AUDIO_DRIVER", "dummy"); // never the user's speakers or microphone
        SoftwareDriver.Choose();
    }

    /// <summary>For the processes that tests start and for native libraries, which do not see the runtime's own list.</summary>
    internal static void SetVariable(string name, string value)
    {
        Environment.SetEnvironmentVariable(name, value);
        SDL.SDL3.SDL_setenv_unsafe(name, value, overwrite: 1);
    }

    internal static void RemoveVariable(string name)
    {
        Environment.SetEnvironmentVariable(name, null);
        SDL.SDL3.SDL_unsetenv_unsafe(name);
    }
}
