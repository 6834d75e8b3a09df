using Engine;

namespace Tulk.Audio;

/// <summary>What the banks hold, as the audio build has listed it. The driver makes its tables from this.</summary>
public sealed class WwiseBanksManifest : SettingsAsset
{
    public List<WwiseAkBank> SoundBankList = [];
    public List<WwiseStreamedFileInfo> StreamedFileInfos = [];
    public List<WwiseAkSwitch> SwitchGroups = [];
    public List<WwiseAkState> StateGroups = [];
    public List<string> RTPCs = [];
    public List<WwiseExternalSource> ExternalSources = [];
    public List<string> AudioDevices = [];

    public enum DurationTypeEnum
    {
        OneShot = 0,
        Infinite = 1,
    }

    /// <summary>For authoring tools; the running game loads the manifest by its key and gets null here.</summary>
    public static WwiseBanksManifest? LoadAsset() => null;

    /// <summary>For authoring tools; null in the running game.</summary>
    public static List<string>? GetEventRelatedSoundBank(string eventName) => null;

    [Serializable]
    public sealed class WwiseAkBank
    {
        public ulong ID;
        public string SoundBankName = "";
        public bool isLocalized;
        public List<WwiseAkEvent> EventList = [];
    }

    [Serializable]
    public sealed class WwiseAkEvent
    {
        public uint ID;
        public string Name = "";
        public DurationTypeEnum DurationType;

        /// <summary>Seconds.</summary>
        public float Duration;

        /// <summary>The distance from which on the event is not heard; 0 for one without a place.</summary>
        public float MaxAttenuation;

        /// <summary>This and the next are filled by the driver.</summary>
        public HashSet<string> SoundBankList { get; } = [];

        public HashSet<string> StreamedFileRelativePathSet { get; } = [];
    }

    [Serializable]
    public sealed class WwiseStreamedFileInfo
    {
        public string FileID = "";
        public string Language = WwiseDefine.NoLanguage;
        public string AudioSampleFileName = "";
        public List<string> EventList = [];
    }

    [Serializable]
    public sealed class WwiseAkSwitch
    {
        public string GroupName = "";
        public List<string> ValueNames = [];
    }

    [Serializable]
    public sealed class WwiseAkState
    {
        public string GroupName = "";
        public List<string> ValueNames = [];
    }

    [Serializable]
    public sealed class WwiseExternalSource
    {
        public string Name = "";
        public string Path = "";
    }
}
