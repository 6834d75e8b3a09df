/*
 * Brings up the sound engine once the engine is ready and both the manifest and the settings have
 * arrived, in whatever order that happens. OnEngineStart requests the two assets, and
 * OnEngineReady and each finished load call Checkout, which runs Init when the last condition is
 * met. OnEngineStart has to come before OnEngineReady, because its Forget clears the ready flag
 * again. OnEngineStop shuts the manager down, releases the handles and makes loads that are still
 * running stale.
 */
using System.Diagnostics.CodeAnalysis;
using Engine;
using SoundEngine;
using Tulk.Audio;
using Tulk.Impl;
using static Tulk.Audio.WwiseBanksManifest;

namespace Tulk;

/// <summary>
/// Starts the audio beside the script, as soon as the engine is ready and manifest and settings are loaded, and tells the
/// script what there is to hear. A server has no sound.
/// </summary>
public static class AudioBridge
{
    /// <summary>
    /// Set just before Init runs, so it says that the start was attempted, not that it succeeded.
    /// </summary>
    private static bool _setup;
    private static bool _engine_ready;
    private static WwiseBanksManifest? manifest;
    private static SoundSettings? settings;
    private static AssetHandle<EngineObject> _h_manifest;
    private static AssetHandle<EngineObject> _h_settings;

    /// <summary>Counts starts and stops, so that a load knows when it has come too late.</summary>
    private static int _run;

    public static WwiseAudioManager inst => WwiseAudioManager.Instance;

    /// <summary>
    /// Stays false when a load has failed or has brought another type, as the casts in
    /// OnEngineStart then give null; Checkout keeps waiting.
    /// </summary>
    [MemberNotNullWhen(true, nameof(manifest))]
    internal static bool HasAssets => manifest != null && settings != null;

    public static void OnEngineStart()
    {
        if (EngineConfig.network_as_server)
            return;
        Forget(); // a start that has failed was never stopped
        // The handle is kept even if its result is null, so that Forget can release it.
        Load(EngineConfig.audio_manifest, static handle => (_h_manifest, manifest) = (handle, handle.Result as WwiseBanksManifest));
        Load(EngineConfig.audio_settings, static handle => (_h_settings, settings) = (handle, handle.Result as SoundSettings));
    }

    public static void OnEngineReady()
    {
        if (EngineConfig.network_as_server)
            return;
        _engine_ready = true;
        Checkout();
    }

    public static void Tick()
    {
        if (!EngineConfig.network_as_server && _setup)
            inst.Tick();
    }

    public static void OnEngineStop()
    {
        if (EngineConfig.network_as_server)
            return;
        // The manager goes down first, while the manifest and settings it was given are still
        // held.
        inst.UnInit();
        WwiseAudioManager.IsGameRunning = false;
        Forget();
    }

    private static void Load(string key, Action<AssetHandle<EngineObject>> keep)
    {
        // Example: the first start raises _run to 1 and its loads remember 1; a stop raises it to
        // 2, so a load that ends afterwards finds 1 != 2.
        int run = _run;
        AssetManager.Load(key, handle =>
        {
            if (run != _run)
            {
                // The callback owns the handle, so a late one must be released here; no field will
                // ever hold it.
                handle.Release();
                return;
            }
            keep(handle);
            Checkout();
        });
    }

    private static void Forget()
    {
        _run++;
        // Release comes before the fields are reset, which would lose the handles.
        _h_manifest.Release();
        _h_settings.Release();
        (manifest, settings, _h_manifest, _h_settings) = (null, null, default, default);
        _setup = _engine_ready = false;
    }

    private static void Checkout()
    {
        if (_setup || !_engine_ready || !HasAssets)
            return;
        // Raised before the call, so an Init that throws is not tried again until Forget clears
        // the flag.
        _setup = true;
        Init(manifest);
    }

    /// <summary>The script hears of it also when the sound engine has not started, with zeros for what is missing.</summary>
    private static void Init(WwiseBanksManifest banks)
    {
        Log.Info("Wwise audio system init.");
        if (!inst.Init(settings, banks))
            Log.Error("Failed to init Wwise audio manager!");
        WwiseAudioManager.IsGameRunning = true;

        // An event listed in several banks is sent once, with the record of the first bank that
        // has it.
        WwiseAkEvent[] events = [.. banks.SoundBankList.SelectMany(static bank => bank.EventList).DistinctBy(static record => record.Name)];
        GameObject?[] objects = [inst.DefaultListener, inst.DefaultSoundEmitter, inst.DefaultVoiceEmitter, inst.DefaultMusicEmitter];
        LongPtr[] twins = Array.ConvertAll(objects, static gameObject => gameObject.ToNativePointer());
        uint musicPlayingID = inst.MusicPlayingID;
        if (!inst.WwisePlayingIDManager.PlayingInfoDictionary.TryGetValue(musicPlayingID, out PlayingIDInfo? music))
            Log.Error("Wwise music playing id info is null.");

        // The order is the format: five ids, four twins in the order of objects, then the count
        // and the events. Nothing is tagged, so the reading side has to change together with this.
        InvokerForScript.WwiseAudioManagerInit(store =>
        {
            store.Write(inst.AkGameObjectManager.DefaultListenerID);
            store.Write(inst.UIListenerID);
            store.Write(music?.EventID ?? 0);
            store.Write(music?.AkGameObjectID ?? 0);
            store.Write(musicPlayingID);
            foreach (LongPtr twin in twins)
                store.Write(twin);
            store.Write(events.Length);
            foreach (WwiseAkEvent record in events)
                Write(store, record);
        });
    }

    private static void Write(MemoryStore store, WwiseAkEvent record)
    {
        store.Write(record.Name);
        store.Write(record.ID);
        store.Write((int)record.DurationType);
        store.Write(record.Duration);
        store.Write(record.MaxAttenuation);
        Write(store, record.SoundBankList);
        Write(store, record.StreamedFileRelativePathSet);
    }

    private static void Write(MemoryStore store, HashSet<string> names)
    {
        // The count goes first, since the reader has no other way to find the end of the names.
        store.Write(names.Count);
        foreach (string name in names)
            store.Write(name);
    }
}
