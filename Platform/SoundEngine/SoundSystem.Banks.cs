namespace SoundEngine;

public static partial class SoundSystem
{
    public static string Language => _player?.Banks.Folders.Language ?? "";

    /// <summary>The folder that is searched last. A relative one lies under the streaming assets.</summary>
    public static SoundResult SetBasePath(string folder)
    {
        SoundResult result = Check(!string.IsNullOrEmpty(folder));
        if (result == SoundResult.Success)
            _player!.Banks.Folders.Base = folder;
        return result;
    }

    /// <summary>A folder that is searched before all that are known. It need not exist yet.</summary>
    public static SoundResult AddBasePath(string folder)
    {
        SoundResult result = Check(!string.IsNullOrEmpty(folder));
        if (result == SoundResult.Success)
            _player!.Banks.Folders.Add(folder);
        return result;
    }

    /// <summary>The name of the folder in which localised banks and media lie. Banks that are loaded stay as they are.</summary>
    public static SoundResult SetLanguage(string language)
    {
        SoundResult result = Check(BankFolders.IsPlainName(language));
        if (result == SoundResult.Success)
            _player!.Banks.Folders.Language = language;
        return result;
    }

    /// <summary>Media that are missing or damaged are reported and stay silent; the bank is loaded all the same.</summary>
    public static SoundResult LoadBank(string name, out uint bankId)
    {
        SoundResult result = Check(BankFolders.IsPlainName(name));
        bankId = result == SoundResult.Success ? SoundIds.Of(name) : 0;
        return result == SoundResult.Success ? _player!.Banks.Load(name, bankId) : result;
    }

    /// <summary>The memory is not needed after the call. The bank's media are files, as those of any other.</summary>
    public static unsafe SoundResult LoadBank(nint address, uint size, out uint bankId)
    {
        bankId = 0;
        SoundResult result = Check(address != 0 && size <= int.MaxValue);
        return result == SoundResult.Success ? _player!.Banks.Load(new ReadOnlySpan<byte>((void*)address, (int)size), out bankId) : result;
    }

    public static SoundResult UnloadBank(string name) => UnloadBank(SoundIds.Of(name));

    /// <summary>What plays goes on.</summary>
    public static SoundResult UnloadBank(uint bankId) => _player?.Banks.Unload(bankId) ?? SoundResult.NotInitialized;

    public static void ClearBanks() => _player?.Banks.Clear();

    private static SoundResult Check(bool argumentsAreValid) =>
        _player is null ? SoundResult.NotInitialized : argumentsAreValid ? SoundResult.Success : SoundResult.InvalidParameter;
}
