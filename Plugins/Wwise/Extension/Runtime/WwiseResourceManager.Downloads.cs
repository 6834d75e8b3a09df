/*
 * Fetches banks over a request and loads them from bytes, keeping the posts that arrive meanwhile.
 * LoadSoundBankForWebGL starts one routine per bank name and queues posts on its entry. Download
 * fetches the bytes, LoadFromMemory hands them to a loader component and records the bank in the
 * same table that LoadSoundBank uses, and then the queued posts are made. The routines run on the
 * SoundInitializer, so that must exist before anything can be fetched.
 */
using System.Collections;
using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>A post that waits for its bank.</summary>
public sealed record PostEventParameterList(
    string EventName, ulong AkGameObjectID, string? Tag = null, int SeekTime = 0,
    SoundCallbackType CallbackFlag = 0, SoundCallback? Callback = null, object? CallbackCookie = null);

/// <summary>For builds that cannot open banks as files: they are fetched, and loaded from memory.</summary>
public sealed partial class WwiseResourceManager
{
    private readonly Dictionary<string, WebGLRequestSoundBankItem> m_webGLRequestSoundBankItemDict = [];
    private readonly Dictionary<string, AkMemBankLoader> m_loaders = [];
    private SoundInitializer? m_akInitializer;

    public IReadOnlyDictionary<string, AkMemBankLoader> LoadedAkMemBankDict => m_loaders;

    /// <summary>True when the bank is there. Otherwise it is fetched, and the first post of each event is made when it arrives.</summary>
    public bool LoadSoundBankForWebGL(string soundBankName, string? eventName = null, PostEventParameterList? postEventParameterList = null)
    {
        // The post arguments are ignored here: on true, nothing is queued or posted, so the caller
        // has to post for itself.
        if (m_loaded.ContainsKey(soundBankName))
            return true;

        // A routine that is done and still listed has ended with the sound engine that it ran on.
        if (!m_webGLRequestSoundBankItemDict.TryGetValue(soundBankName, out WebGLRequestSoundBankItem? download) || download.Routine.IsDone)
        {
            if (m_akInitializer == null)
                m_akInitializer = WwiseProvider.Current.WwiseGlobalGameObject.Alive()?.GetComponent<SoundInitializer>();
            // Without a host for the routine nothing is fetched and the post is not kept, though
            // the answer is the same false as for a download under way.
            if (m_akInitializer == null)
                return false;
            m_webGLRequestSoundBankItemDict[soundBankName] = download = new(m_akInitializer.StartRoutine(Download(soundBankName)));
        }
        // eventName is only the key. The later post takes its name from the record. TryAdd keeps
        // the first entry: if "Hit" is queued for object 5 and then for object 6, only the post on
        // 5 is made.
        if (!string.IsNullOrEmpty(eventName) && postEventParameterList is not null)
            download.PostEventParameterListDict.TryAdd(eventName, postEventParameterList);
        return false;
    }

    public bool UnloadSoundBankForWebGL(string soundBankName)
    {
        // A bank that was loaded by name has no loader and is answered with false. Its record
        // stays, as it does when the loader fails to unload.
        if (!CheckLoaded(soundBankName) || !m_loaders.TryGetValue(soundBankName, out AkMemBankLoader? loader) || loader == null
            || !loader.UnloadBank())
            return false;
        Forget(soundBankName);
        return true;
    }

    private static string AddressOf(string soundBankName) =>
        $"{AkBasePathGetter.Get().SoundBankBasePath}/{WwiseProvider.Current.BankFile(soundBankName)}";

    private IEnumerator Download(string soundBankName)
    {
        WwiseProvider provider = WwiseProvider.Current;
        string path;
        BankRequest request;
        do
        {
            // The address is kept to compare after the fetch. If it has changed by then, the bytes
            // belong to the old address and the loop fetches again from the new one.
            path = AddressOf(soundBankName);
            yield return request = new BankRequest(path);
        }
        while (path != AddressOf(soundBankName)); // the language has changed meanwhile

        // Taken out before the result is looked at, so that after a failure the next call starts a
        // new download. The posts queued on a failed one go with it.
        m_webGLRequestSoundBankItemDict.Remove(soundBankName, out WebGLRequestSoundBankItem? download);
        if (request.Bytes is null)
        {
            WwiseLogManager.PrintLogError($"{Prefix}下载声音库\"{path}\"失败: \"{request.Error}\".");
            yield break;
        }
        if (!LoadFromMemory(soundBankName, request.Bytes))
            yield break;
        // Set before the queued posts are made, so that they already find the provider marked as
        // initialised.
        if (soundBankName == WwiseDefine.InitBank)
            provider.IsInitBnkLoaded = true;
        foreach (PostEventParameterList post in download!.PostEventParameterListDict.Values)
            provider.PostEventImp(post.EventName, post.AkGameObjectID, post.Tag, post.SeekTime, post.CallbackFlag, post.Callback,
                post.CallbackCookie);
    }

    /// <summary>
    /// Runs only inside Download, whose routine was started on m_akInitializer, hence the field is
    /// set by now.
    /// </summary>
    private bool LoadFromMemory(string soundBankName, byte[] bytes)
    {
        AkMemBankLoader loader = m_akInitializer!.GameObject.AddComponent<AkMemBankLoader>()!;
        if (!loader.LoadBank(soundBankName, bytes))
        {
            EngineObject.Destroy(loader);
            return false;
        }
        // The new loader has its bank before an earlier one of the same name is destroyed, and
        // then takes its place in the table.
        EngineObject.Destroy(m_loaders.GetValueOrDefault(soundBankName));
        m_loaders[soundBankName] = loader;
        Remember(soundBankName, loader.BankID);
        return true;
    }

    private sealed record WebGLRequestSoundBankItem(Routine Routine)
    {
        internal Dictionary<string, PostEventParameterList> PostEventParameterListDict { get; } = [];
    }
}
