namespace Engine;

/// <summary>Facts about the running program, and its end.</summary>
public static class App
{
    private static string? _persistentDataPath;
    private static string? _temporaryCachePath;

    /// <summary>The last frame has run: the time to store what has to be kept. Main thread.</summary>
    public static event Action? Quitting;

    public static string Version { get; set; } = "1.0.0";

    /// <summary>Names the program among all others of the device; also its folder for stored data.</summary>
    public static string Identifier { get; set; } = "host.player";

    /// <summary>The shop that installed the program: none.</summary>
    public static string InstallerName => "";

    /// <summary>The address that opened the program: none, it is started by hand.</summary>
    public static string AbsoluteUrl => "";

    /// <summary>True from the first frame until the program ends.</summary>
    public static bool IsPlaying => !IsQuitting;

    /// <summary>The window has the focus, and no dialog of the device side lies over the game.</summary>
    public static bool IsFocused { get => field && !IsBehindDialog; internal set; } = true;

    internal static bool IsBehindDialog { get; set; }

    /// <summary>Off: no frames run while the program is put aside.</summary>
    public static bool RunInBackground { get; set; }

    /// <summary>No frames run until the program is in use again.</summary>
    public static bool IsPutAside => MainLoop.IsPaused && !RunInBackground;

    public static bool IsMobile => DeviceInfo.Current.Platform == RuntimePlatform.Android;

    /// <summary>Frames a second. Below 1 the display's own rate holds.</summary>
    public static int TargetFrameRate { get; set; } = -1;

    /// <summary>The program's own files.</summary>
    public static string DataPath { get; set; } = AppContext.BaseDirectory.TrimEnd(Path.DirectorySeparatorChar);

    /// <summary>Files that are shipped as they are.</summary>
    public static string StreamingAssetsPath { get; set; } = Path.Combine(DataPath, "StreamingAssets");

    /// <summary>The folder that holds the native libraries, the script library among them.</summary>
    public static string NativeLibraryPath { get; set; } = DataPath;

    /// <summary>For what has to outlive the program; made when first asked for.</summary>
    public static string PersistentDataPath
    {
        get => _persistentDataPath ??= MakeFolder(Environment.SpecialFolder.LocalApplicationData);
        set => _persistentDataPath = value;
    }

    /// <summary>For what may be lost at any time, closed to other users; made when first asked for.</summary>
    public static string TemporaryCachePath
    {
        get => _temporaryCachePath ??= MakeCacheFolder();
        set => _temporaryCachePath = value;
    }

    public static bool IsQuitting { get; internal set; }

    public static int ExitCode { get; private set; }

    /// <summary>Ends the program after this frame. The first call decides about the exit code.</summary>
    public static void Quit(int exitCode = 0)
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        ExitCode = exitCode;
    }

    /// <summary>The executable calls it after the last frame, before it closes the scene.</summary>
    public static void TellQuitting() => Quitting?.Invoke();

    private static string MakeCacheFolder()
    {
        string? root = Environment.GetEnvironmentVariable("XDG_CACHE_HOME");
        if (!Path.IsPathRooted(root))
            root = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify), ".cache");
        string folder = Path.Combine(root, Identifier);
        const UnixFileMode ownerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        try
        {
            Directory.CreateDirectory(folder, ownerOnly);
            File.SetUnixFileMode(folder, ownerOnly); // also where it was there
            return folder;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return Directory.CreateTempSubdirectory(Identifier).FullName; // a user without a home that can be written
        }
    }

    private static string MakeFolder(Environment.SpecialFolder parent)
    {
        string root = Environment.GetFolderPath(parent, Environment.SpecialFolderOption.Create);
        return Directory.CreateDirectory(Path.Combine(root, Identifier)).FullName;
    }
}
