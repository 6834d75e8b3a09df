namespace Device;

/// <summary>
/// How the local device side behaves, from its start on. The defaults suit a run without a person: it waits for nobody
/// and leaves nothing behind.
/// </summary>
public sealed record DeviceSettings
{
    /// <summary>Ids, the guest, the agreement and telemetry are kept in "device" in the user's data folder.</summary>
    public bool KeepsFiles { get; init; }

    /// <summary>Off: no panel is shown, and each answers by itself as a willing user would.</summary>
    public bool ShowsPanels { get; init; }

    /// <summary>So many initialisations fail before one succeeds.</summary>
    public int InitFailures { get; init; }

    /// <summary>The current version of the user agreement. A first start agrees to it without asking.</summary>
    public int AgreementVersion { get; init; } = 1;

    /// <summary>What a page in the web view can send to the program; null for a page that sends nothing.</summary>
    public string? WebPageData { get; init; }

    /// <summary>Null: the level comes from the machine.</summary>
    public int? GraphicLevel { get; init; }

    /// <summary>Null: "Device/zones.json" of the content.</summary>
    public string? ZonesFile { get; init; }
}
