using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>Works out where banks lie, from the sound engine's settings.</summary>
public sealed class AkBasePathGetter
{
    public const string DecodedBankFolder = "DecodedBanks";

    private static AkBasePathGetter? s_instance;

    private AkBasePathGetter() => EvaluateGamePaths();

    public static string DefaultPlatformName { get; set; } = "Android";

    public static string DefaultBasePath { get; set; } = "Audio";

    public static bool LogWarnings_Internal { get; set; } = true;

    /// <summary>An answer that is not empty takes the place of <see cref="DefaultPlatformName"/>.</summary>
    public static Func<string?>? GetCustomPlatformName { get; set; }

    /// <summary>Of the shipped banks, as the settings give it.</summary>
    public string SoundBankBasePath { get; private set; } = "";

    /// <summary>Of updated banks, absolute; empty when there are none.</summary>
    public string PersistentDataPath { get; private set; } = "";

    public string DecodedBankFullPath { get; private set; } = "";

    public static AkBasePathGetter Get() => s_instance ??= new AkBasePathGetter();

    public static string GetPlatformName() => (GetCustomPlatformName?.Invoke()).Or(DefaultPlatformName);

    public static string GetPlatformBasePath() => GetPlatformBasePathEx();

    public static string GetPersistentDataPath() => App.PersistentDataPath;

    public static string GetDecodedBankPath() => Path.Combine(GetPersistentDataPath(), DecodedBankFolder);

    /// <summary>Not looked into: a phone's packed files cannot be asked for.</summary>
    public static bool InitBankExists(string path) => true;

    public static string AdjustFullBasePathForPlatform(string path) => path;

    public void EvaluateGamePaths() => EvaluateGamePathsEx();

    private static string GetPlatformBasePathEx() => WwiseHelper.FixSlash(SoundController.Settings.Alive()?.BankPath ?? "");

    private void EvaluateGamePathsEx()
    {
        SoundBankBasePath = GetPlatformBasePath();
        if (LogWarnings_Internal)
            Tell($"基础路径(StreamingAssetsPath): \"{WwiseHelper.FullPath(App.StreamingAssetsPath, SoundBankBasePath)}\".");

        string? updates = SoundController.Settings.Alive()?.PersistentBankPath;
        PersistentDataPath = string.IsNullOrEmpty(updates) ? "" : WwiseHelper.FullPath(GetPersistentDataPath(), updates);
        if (PersistentDataPath.Length == 0)
            Tell("热更路径(PersistentDataPath)未设置.");
        else if (LogWarnings_Internal)
            Tell($"热更路径(PersistentDataPath): \"{PersistentDataPath}\".");
        DecodedBankFullPath = "";
    }

    private static void Tell(string message) => WwiseLogManager.PrintLog("[AkBasePathGetter] " + message);
}
