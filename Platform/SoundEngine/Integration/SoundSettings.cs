using Engine;

namespace SoundEngine;

/// <summary>What the sound engine starts with. One set serves all platforms.</summary>
public sealed class SoundSettings : SettingsAsset
{
    /// <summary>The folder of the shipped banks; a relative one lies under the streaming assets.</summary>
    public string BankPath = "Audio";

    /// <summary>The folder of updated banks under the program's stored data; empty for none.</summary>
    public string PersistentBankPath = "";

    public string InitialLanguage = "English";

    /// <summary>Sounds beyond so many are left out. 1 to 512.</summary>
    public int MaxVoices = 256;

    /// <summary>Only stored: media are decoded into memory, never into files.</summary>
    public bool UsesDecodedBanks;
}
