using Engine;

namespace Tulk.Audio;

public static class WwiseHelper
{
    /// <summary>From the audio's set-up until the engine stops.</summary>
    public static bool IsGameRunning { get; set; }

    /// <summary>Where authoring tools keep their files. The running game uses nothing below it.</summary>
    public static string ProjectFolder { get; set; } = FixSlash(Path.Combine(App.DataPath, "Wwise"));

    public static string SettingsAssetFolder => ProjectFolder + "/Settings";

    public static string EditorAssetFolder => ProjectFolder + "/Editor";

    public static string FixSlash(string path) => path.Replace('\\', '/');

    internal static string FullPath(string folder, string path) => FixSlash(Path.GetFullPath(Path.Combine(folder, path)));

    internal static string Or(this string? text, string fallback) => string.IsNullOrEmpty(text) ? fallback : text;
}
