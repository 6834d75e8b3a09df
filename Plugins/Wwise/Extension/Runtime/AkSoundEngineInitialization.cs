/*
 * Brings the sound engine up in a fixed order and takes it down again. InitializeSoundEngine
 * starts the core, spatial audio and communication, then sets the bank paths and the language, and
 * calls initializationDelegate last. A failed core start or an empty base path ends in Fail, which
 * terminates the engine. TerminateSoundEngine calls terminationDelegate first, while the engine is
 * still up. ResetSoundEngine(bool) keeps the engine running and renews only its banks and
 * callbacks.
 */
using Engine;
using Engine.Native;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>Starts and ends the sound engine, when its controller asks for it.</summary>
public class AkSoundEngineInitialization : ISoundStartup
{
    private const string Prefix = "[AkSoundEngineInitialization] ";

    public Action? initializationDelegate;
    public Action? reInitializationDelegate;
    public Action? terminationDelegate;

    public static AkSoundEngineInitialization Instance { get; } = new();

    public bool InitializeSoundEngine()
    {
        WwiseLogManager.PrintLog($"{Prefix}Wwise SDK版本: \"{SoundSystem.Version}\".");
        PassActivity();

        SoundSettings? settings = SoundController.Settings;
        // Missing settings become InvalidParameter, so they leave through the same branch as a
        // failed Init. Past that branch settings cannot be null, which each later "settings!"
        // relies on.
        SoundResult result = settings == null ? SoundResult.InvalidParameter : SoundSystem.Init(settings);
        if (result != SoundResult.Success)
            return Fail($"声音引擎初始化失败: \"{result}\".");
        // Only a warning: the start goes on without spatial audio.
        if (SoundSystem.InitSpatialAudio() != SoundResult.Success)
            WwiseLogManager.PrintLogWarning(Prefix + "空间音频初始化失败.");
        SoundSystem.InitCommunication();

        AkBasePathGetter paths = AkBasePathGetter.Get();
        if (string.IsNullOrEmpty(paths.SoundBankBasePath))
            return Fail("未设置基础路径, 初始化终止.");
        // When both paths are equal this is skipped, and the folder comes in through AddBasePath
        // below instead.
        if (paths.SoundBankBasePath != paths.PersistentDataPath)
            SoundSystem.SetBasePath(paths.SoundBankBasePath);
        if (paths.PersistentDataPath.Length > 0)
            SoundSystem.AddBasePath(paths.PersistentDataPath);
        if (paths.DecodedBankFullPath.Length > 0 && settings!.UsesDecodedBanks)
            SoundSystem.AddBasePath(paths.DecodedBankFullPath);

        SoundSystem.SetLanguage(settings!.InitialLanguage);
        WwiseLogManager.PrintLog($"{Prefix}初始本地化语言: \"{settings.InitialLanguage}\".");
        SoundCallbacks.Reset();
        WwiseLogManager.PrintLog(Prefix + "声音引擎初始化成功.");
        initializationDelegate?.Invoke();
        return true;
    }

    public void TerminateSoundEngine() => TerminateSoundEngine(forceReset: false);

    /// <param name="forceReset">Makes no difference: the engine is never kept.</param>
    public void TerminateSoundEngine(bool forceReset)
    {
        // A second call ends here, so terminationDelegate runs once for each running engine.
        if (!SoundSystem.IsInitialized)
            return;
        terminationDelegate?.Invoke();
        SoundSystem.IsOffline = false;
        SoundSystem.StopAll();
        SoundSystem.UnregisterAllObjects();
        SoundSystem.Terminate();
        SoundCallbacks.Deliver();
        SoundCallbacks.Reset();
        ResetBanks();
        WwiseLogManager.PrintLog(Prefix + "声音引擎终止成功.");
    }

    /// <summary>
    /// Ends the engine and does not start it again, unlike the overload with isInPlayMode.
    /// </summary>
    public void ResetSoundEngine() => TerminateSoundEngine(forceReset: true);

    /// <summary>Starts over without ending the engine.</summary>
    public bool ResetSoundEngine(bool isInPlayMode)
    {
        if (isInPlayMode)
        {
            // The init bank goes with the others, so it has to be loaded again right after.
            ClearBanks();
            LoadInitBank();
        }
        SoundCallbacks.Reset();
        reInitializationDelegate?.Invoke();
        return true;
    }

    public bool ShouldKeepSoundEngineEnabled() => false;

    protected virtual void LoadInitBank() => SoundSystem.LoadBank(WwiseDefine.InitBank, out _);

    protected virtual void ClearBanks() => SoundSystem.ClearBanks();

    /// <summary>
    /// Runs after Terminate, while ClearBanks runs on a live engine: an override must not count on
    /// the engine here.
    /// </summary>
    protected virtual void ResetBanks() => SoundSystem.ClearBanks();

    private static void PassActivity()
    {
        // A failure here is logged and goes no further, so the start continues without the
        // activity.
        try
        {
            SoundSystem.Activity = new DeviceClass(DeviceClasses.Player).CallStatic<DeviceObject>("currentActivity");
        }
        catch (Exception error)
        {
            Log.Error("Failed to pass activity to native code: " + error.Message);
        }
    }

    private static bool Fail(string message)
    {
        WwiseLogManager.PrintLogError(Prefix + message);
        // Also called when Init itself failed, so every failed start takes the same way out.
        SoundSystem.Terminate();
        return false;
    }
}
