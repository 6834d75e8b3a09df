/*
 * Turns the command line into one set of settings, which Program reads to decide how the game
 * starts, what it records and when it ends. Parse goes through the arguments once, fills the
 * properties, and afterwards checks what depends on several options together, since they may come
 * in any order. Some properties are worked out from others, such as GameConfig, the line of words
 * that goes on to the script. The two methods that open output files are called after Parse. A
 * wrong value or a file that cannot be opened surfaces as an OptionException.
 */
using System.Globalization;
using SoundEngine;

namespace Player;

internal sealed class OptionException(string message) : Exception(message);

/// <summary>What the command line asks for.</summary>
internal sealed record PlayerOptions
{
    /// <summary>
    /// Program prints this text as it stands. The option names repeat the cases of Parse, and the
    /// exit codes repeat the constants of Program, so a change there needs one here.
    /// </summary>
    internal const string Help = """
        Starts the game.

          --size WIDTHxHEIGHT    size of the window, 1280x720 without it
          --full-screen          covers the whole display
          --offscreen            draws without a window and without a display server
          --script FOLDER        takes libGame.so from another folder
          --data FOLDER          keeps what outlives the game there, not in the user's data folder
          --device NAME=VALUE    plays another phone: see docs/platform-services.md
          --game NAME=VALUE      goes on to the game; ours knows level=0 to 4, seed, wave and seconds

        For machines:
          --frames COUNT         ends after so many frames
          --step SECONDS         every frame lasts so long in the game, and the next follows at once
          --screenshot FILE      writes the last frame as PNG; needs --frames
          --sound FILE           writes all that would be heard as WAV, in step with the frames
          --microphone-tone HZ   a tone stands in for the microphone
          --input FILE           plays mouse, keys and window events from a file: see docs/player.md
          --calls FILE           lists the calls between script and host, "-" for the standard output

        For the game's network:
          --client-tcp-port:PORT
          --client-udp-port:PORT

        Exit codes: the game's own one, 1 when its content is missing or broken; 2 wrong options; 3 no
        window or no OpenGL 4.5; 4 the game did not start, or --frames were over before its first battle.
        """;

    private readonly List<string> _gameWords = [];

    internal int Width { get; private set; } = 1280;

    internal int Height { get; private set; } = 720;

    internal bool FullScreen { get; private set; }

    internal bool Offscreen { get; private set; }

    internal string? ScriptFolder { get; private set; }

    /// <summary>
    /// Null without --frames, and the null counts: it lets HasPerson be true and keeps the seed and
    /// demo words out of GameConfig.
    /// </summary>
    internal int? Frames { get; private set; }

    internal float? Step { get; private set; }

    internal string? Screenshot { get; private set; }

    internal string? SoundFile { get; private set; }

    internal float? MicrophoneTone { get; private set; }

    /// <summary>Frames of a fixed length follow each other too fast for a sound device.</summary>
    internal bool UsesSoundDevice => SoundFile is null && Step is null;

    /// <summary>Temporal smoothing and fog go by the number of the frame, which must then not depend on how long loads take.</summary>
    internal bool WantsSamePicture => Screenshot is not null && Step is not null;

    internal string? InputFile { get; private set; }

    internal string? CallListing { get; private set; }

    /// <summary>
    /// A full path to a folder that Parse has made sure exists; with null, Program leaves the
    /// platform's path as it is.
    /// </summary>
    internal string? DataFolder { get; private set; }

    internal DeviceOptions Device { get; private set; } = null!;

    internal bool HasPerson => Frames is null && !Offscreen;

    internal bool WantsHelp { get; private set; }

    /// <summary>
    /// What the game itself is to know: no call gives it a frame's time, and when nobody can play it plays by itself, in
    /// the same way each time.
    /// </summary>
    internal string GameConfig
    {
        get
        {
            var words = new List<string>();
            if (Step is { } step)
                words.Add(string.Create(CultureInfo.InvariantCulture, $"step={step}"));
            if (Frames is not null)
                words.Add("seed=1 must-begin=1");
            // With --frames 60 --step 0.02 and no input file the result is step=0.02 seed=1
            // must-begin=1 demo=1, then the words of --game in the order given. An input file
            // plays the game instead, so demo=1 is left out.
            if (Frames is not null && InputFile is null)
                words.Add("demo=1");
            return string.Join(' ', words.Concat(_gameWords));
        }
    }

    /// <exception cref="OptionException">Says which option is wrong and why.</exception>
    internal static PlayerOptions Parse(string[] arguments)
    {
        var options = new PlayerOptions();
        var deviceValues = new List<string>();
        for (int i = 0; i < arguments.Length; i++)
        {
            string option = arguments[i];
            // Moves the loop's own index on, so the value is not read as an option afterwards: for
            // --frames 60 at index 0 the value is at 1 and the loop goes on at 2. The next
            // argument is taken even when it begins with dashes; only the end of the list counts
            // as a missing value.
            string Value() => ++i < arguments.Length ? arguments[i] : throw new OptionException($"{option} needs a value.");
            // A repeated option replaces its earlier value, except --device and --game, which
            // collect theirs.
            switch (option)
            {
                // The loop goes on, so a wrong option elsewhere on the line is reported instead of
                // the help.
                case "--help" or "-h":
                    options.WantsHelp = true;
                    break;
                case "--size":
                    (options.Width, options.Height) = ParseSize(Value());
                    break;
                case "--full-screen":
                    options.FullScreen = true;
                    break;
                case "--offscreen":
                    options.Offscreen = true;
                    break;
                case "--script":
                    options.ScriptFolder = Value();
                    break;
                case "--data":
                    string folder = Value();
                    options.DataFolder = Open(option, () => Directory.CreateDirectory(folder).FullName);
                    break;
                case "--device":
                    deviceValues.Add(Value());
                    break;
                case "--game":
                    options._gameWords.Add(Value());
                    break;
                case "--frames":
                    options.Frames = ParsePositive<int>(option, Value());
                    break;
                case "--step":
                    options.Step = ParsePositive<float>(option, Value());
                    break;
                case "--screenshot":
                    options.Screenshot = Value();
                    break;
                case "--sound":
                    options.SoundFile = Value();
                    break;
                case "--microphone-tone":
                    options.MicrophoneTone = ParsePositive<float>(option, Value());
                    break;
                case "--input":
                    options.InputFile = Value();
                    break;
                case "--calls":
                    options.CallListing = Value();
                    break;
                case var setting when IsPort(setting):
                    break; // the launch object reads these itself
                default:
                    throw new OptionException($"{option} is not an option.");
            }
        }
        if (!Engine.Screen.CanShow(options.Width, options.Height))
            throw new OptionException($"--size: a picture of {options.Width} x {options.Height} pixels cannot be drawn.");
        // HasPerson and DataFolder are final only after the loop, because --frames, --offscreen or
        // --data may stand behind --device.
        options.Device = DeviceOptions.Parse(deviceValues, options.HasPerson, hasOwnDataFolder: options.DataFolder is not null);
        if (options.Screenshot is not null && options.Frames is null)
            throw new OptionException("--screenshot needs --frames.");
        if (options.Screenshot is { } picture)
            Open("--screenshot", () => File.OpenWrite(picture)).Dispose(); // better now than after the last frame
        return options;
    }

    /// <exception cref="OptionException">The file cannot be written.</exception>
    internal TextWriter? OpenCallListing() => CallListing switch
    {
        null => null,
        "-" => new StreamWriter(Console.OpenStandardOutput()) { AutoFlush = true },
        var file => Open("--calls", () => new StreamWriter(file)),
    };

    /// <exception cref="OptionException">The file cannot be written, or is a pipe: the sizes are entered at the end.</exception>
    internal SoundRecording? OpenSoundRecording() => SoundFile is null ? null : Open("--sound", () =>
        File.Create(SoundFile) is { CanSeek: true } file ? new SoundRecording(file) : throw new IOException("a real file is needed."));

    /// <summary>
    /// Runs an opening step and turns the usual failures of the file system into an OptionException
    /// that names the option. Missing files and folders count as IOException; other kinds of
    /// exception pass through.
    /// </summary>
    private static T Open<T>(string option, Func<T> open)
    {
        try
        {
            return open();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            throw new OptionException($"{option}: {error.Message}");
        }
    }

    /// <summary>The keys may be written with underscores, and with or without dashes before them.</summary>
    private static bool IsPort(string argument)
    {
        // Only the part before the first colon is matched, so --client_tcp_port:5000 passes after
        // its underscores become dashes, while the same key without a colon is refused as unknown.
        // The number itself is not checked here.
        string[] parts = argument.Replace('_', '-').Split(':');
        return parts.Length > 1 && (parts[0].Contains("client-tcp-port") || parts[0].Contains("client-udp-port"));
    }

    private static (int Width, int Height) ParseSize(string text)
    {
        // 1280x720 gives two parts; 1280 alone, 1280X720 with a capital X and 1x2x3 do not and are
        // refused.
        string[] parts = text.Split('x');
        return parts.Length == 2
            ? (ParsePositive<int>("--size", parts[0]), ParsePositive<int>("--size", parts[1]))
            : throw new OptionException("--size needs a width and a height, such as 1280x720.");
    }

    /// <summary>
    /// No sign, space or exponent is accepted, so -5 already fails to parse; 0 fails the
    /// comparison. The test for finite numbers matters for floats, where a very long row of digits
    /// parses as infinity. The point is allowed for int too: 60.0 gives 60, while 60.5 fails.
    /// </summary>
    private static T ParsePositive<T>(string option, string text) where T : struct, System.Numerics.INumber<T> =>
        T.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out T value) && value > T.Zero && T.IsFinite(value)
            ? value
            : throw new OptionException($"{option} needs a number above 0, not '{text}'.");
}
