/*
 * Runs the game from the command line to the exit code. It reads the options and opens the files
 * they name, sets up paths, device and voice, checks the content folder and opens the window. Then
 * it loads the launch scene and hands it to the GameLoop. After the loop the picture is saved, the
 * scene closes, and graphics stops last. A failure on the way returns one of the codes below.
 */
using System.Runtime.InteropServices;
using Device;
using Engine;
using Engine.Rendering;
using Player;
using SoundEngine;
using Tulk;
using Voice;

// These numbers are also given in PlayerOptions.Help and must match it.
const int brokenContent = 1;
const int wrongOptions = 2;
const int noWindow = 3;
const int notStarted = 4;

PlayerOptions options;
InputScript? input;
TextWriter? calls;
SoundRecording? sound;
try
{
    options = PlayerOptions.Parse(args);
    input = options.InputFile is { } file ? InputScript.Read(file) : null;
    calls = options.OpenCallListing();
    sound = options.OpenSoundRecording();
}
catch (OptionException error)
{
    Console.Error.WriteLine(error.Message + " --help lists the options.");
    return wrongOptions;
}
if (options.WantsHelp)
{
    Console.WriteLine(PlayerOptions.Help);
    return 0;
}

if (options.ScriptFolder is { } folder)
    App.NativeLibraryPath = Path.GetFullPath(folder);
if (options.DataFolder is { } data)
    App.PersistentDataPath = data;
LoadSlices.LoadsAtOnce = options.WantsSamePicture;
SentrySetup.InitializeSentryAtRuntime();
LocalDevice.Install(options.Device.Settings);
foreach (string target in options.Device.SilentTargets)
    LocalDevice.Current.Play(target, DeviceReply.Silence);
VoiceLibrary.Install();
DeviceState.Current = options.Device.State;
if (!options.HasPerson)
    UrlOpener.Launcher = static address => Log.Info($"Nobody is there to read {UrlOpener.WithoutSecrets(address)}: it is not opened.");

if (!Directory.Exists(AssetSystem.Folder))
{
    Console.Error.WriteLine($"The game's content is missing: there is no folder {AssetSystem.Folder}.");
    return brokenContent;
}

GameWindow window;
try
{
    window = new GameWindow(new WindowOptions
    {
        Title = options.ScriptFolder is null ? "Lane Battle" : Path.GetFileName(Path.TrimEndingDirectorySeparator(App.NativeLibraryPath)),
        Width = options.Width,
        Height = options.Height,
        FullScreen = options.FullScreen,
        Offscreen = options.Offscreen,
    });
}
catch (GraphicsVersionException error)
{
    Console.Error.WriteLine(error.Message);
    Console.Error.WriteLine("Update the driver, or install a software driver: libgl1-mesa-dri on Debian.");
    return noWindow;
}
catch (WindowSystemException error)
{
    Console.Error.WriteLine($"No window: {error.Message}");
    Console.Error.WriteLine("Start the game from a desktop session, or with --offscreen.");
    return noWindow;
}

// Ctrl+C ends the game as closing its window does, so that it can store what it has to. A second one ends it at once.
static void Interrupt(PosixSignalContext signal)
{
    // Cancel keeps the runtime from ending the process. It is set before Quit, so the first signal
    // still finds IsQuitting false.
    signal.Cancel = !App.IsQuitting;
    App.Quit();
}

// Disposal runs backwards, on an early return too: speakers, window, recording, listing, then the
// signal handlers. The recording and the listing may be null, which using accepts.
using (PosixSignalRegistration.Create(PosixSignal.SIGINT, Interrupt))
using (PosixSignalRegistration.Create(PosixSignal.SIGTERM, Interrupt))
using (calls)
using (sound)
using (window)
{
    Screen.Window = window;
    Graphics.Start(window);
    CallListing.Output = calls;
    MicrophoneStream.StandInTone = options.MicrophoneTone;
    using IDisposable? speakers = options.UsesSoundDevice ? SoundOutput.OpenDevice() : null;

    var loop = new GameLoop(options, input, window);
    if (LaunchScene.Load(options.GameConfig) is not { } scene)
        return brokenContent;
    if (!loop.Run(scene))
    {
        Console.Error.WriteLine("The game did not start; the errors above say why.");
        Console.Error.WriteLine($"Its script library is {EnginePath.script}; --script names another folder.");
        return notStarted;
    }
    if (options.Screenshot is { } picture)
        PictureFile.Save(BackBuffer.Texture, picture);
    // Run can succeed while the launch object still waits, for example when --frames ran out
    // first. Quitting during the wait does not count as a failure.
    if (scene.IsWaiting && !App.IsQuitting)
    {
        Console.Error.WriteLine("The game did not start: after the last frame the platform services were still not ready.");
        return notStarted;
    }
    App.TellQuitting();
    scene.Close();
    // Detached only after Close, whose calls can thus still be listed, and before the writer is
    // disposed at the end of the block.
    CallListing.Output = null;
    Graphics.Stop();
}
// An exit code of the game other than 0 wins; faulty shaders only turn a 0 into 1.
return App.ExitCode == 0 && Graphics.HasMetFaultyShaders ? brokenContent : App.ExitCode;
