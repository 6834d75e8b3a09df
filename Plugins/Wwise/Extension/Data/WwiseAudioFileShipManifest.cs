namespace Tulk.Audio;

public enum FileType
{
    Bank = 0,
    StreamedFile = 1,
    ExternalSource = 2,
}

/// <summary>An audio file, and whether it comes with the program.</summary>
public sealed class WwiseAudioFileShipInfo
{
    public string FileID { get; set; } = "";

    public string FileName { get; set; } = "";

    public string DisplayName { get; set; } = "";

    public List<string> EventList { get; set; } = [];

    public string Tag { get; set; } = "";

    public bool ShipWithStreamingAssetsPath { get; set; }

    public FileType FileType { get; set; }
}

/// <summary>The list of audio files to ship. Build tools fill and store it; the running game does neither.</summary>
public sealed class WwiseAudioFileShipManifest
{
    public const string s_wwiseAudioFileShipManifestFileName = "WwiseAudioFileShipManifest.json";

    private static WwiseAudioFileShipManifest? s_instance;

    public static WwiseAudioFileShipManifest Instance
    {
        get => s_instance ??= new WwiseAudioFileShipManifest();
        set => s_instance = value;
    }

    public List<WwiseAudioFileShipInfo> WwiseAudioFileShipInfos { get; set; } = [];

    public bool UpdateManifest() => false;

    public bool IsManifestExist() => false;

    public bool LoadManifest() => false;

    public bool SaveManifest() => false;
}
