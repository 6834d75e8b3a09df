/*
 * Holds a list of audio files with their names, events, tag and kind, and whether each ships with
 * the program. WwiseAudioFileShipManifest.Instance is the shared list, made empty on first use.
 * Its update, load and save methods leave the list alone and report false, so the entries are
 * those that callers put in.
 */
namespace Tulk.Audio;

public enum FileType
{
    /// <summary>
    /// The default of a new WwiseAudioFileShipInfo, as 0 is what an unset field holds.
    /// </summary>
    Bank = 0,
    StreamedFile = 1,
    ExternalSource = 2,
}

/// <summary>An audio file, and whether it comes with the program.</summary>
public sealed class WwiseAudioFileShipInfo
{
    private string m_fileID = "";
    private string m_fileName = "";
    private string m_displayName = "";
    private List<string> m_eventList = [];
    private string m_tag = "";
    private bool m_shipWithStreamingAssetsPath;
    private FileType m_fileType;

    public string FileID
    {
        get => m_fileID;
        set => m_fileID = value;
    }

    public string FileName
    {
        get => m_fileName;
        set => m_fileName = value;
    }

    public string DisplayName
    {
        get => m_displayName;
        set => m_displayName = value;
    }

    public List<string> EventList
    {
        // The list itself, not a copy: what a caller adds to it is added to this entry.
        get => m_eventList;
        set => m_eventList = value;
    }

    public string Tag
    {
        get => m_tag;
        set => m_tag = value;
    }

    public bool ShipWithStreamingAssetsPath
    {
        get => m_shipWithStreamingAssetsPath;
        set => m_shipWithStreamingAssetsPath = value;
    }

    public FileType FileType
    {
        get => m_fileType;
        set => m_fileType = value;
    }
}

/// <summary>The list of audio files to ship. Build tools fill and store it; the running game does neither.</summary>
public sealed class WwiseAudioFileShipManifest
{
    public const string s_wwiseAudioFileShipManifestFileName = "WwiseAudioFileShipManifest.json";

    private static WwiseAudioFileShipManifest? s_instance;

    private List<WwiseAudioFileShipInfo> m_wwiseAudioFileShipInfos = [];

    public static WwiseAudioFileShipManifest Instance
    {
        // After null has been set, the next read makes a new, empty manifest.
        get => s_instance ??= new WwiseAudioFileShipManifest();
        set => s_instance = value;
    }

    public List<WwiseAudioFileShipInfo> WwiseAudioFileShipInfos
    {
        get => m_wwiseAudioFileShipInfos;
        set => m_wwiseAudioFileShipInfos = value;
    }

    public bool UpdateManifest() => false;

    /// <summary>
    /// False even when the list has entries, as neither the list nor the disk is looked at.
    /// </summary>
    public bool IsManifestExist() => false;

    public bool LoadManifest() => false;

    public bool SaveManifest() => false;
}
