namespace Engine;

/// <summary>The platforms that the engine can report.</summary>
public enum RuntimePlatform
{
    MacEditor = 0,
    MacPlayer = 1,
    WindowsPlayer = 2,
    WindowsEditor = 3,
    IPhonePlayer = 8,
    Android = 11,
    LinuxPlayer = 13,
    WebPlayer = 17,
}

/// <summary>
/// Answers every question about the device, apart from what the graphics driver tells. The platform is Android
/// unless something else is set, since the system is configured for it. Tests replace the record to play another device.
/// </summary>
public sealed record DeviceInfo
{
    public static DeviceInfo Current { get; set; } = new();

    public RuntimePlatform Platform { get; init; } = RuntimePlatform.Android;

    public string Model { get; init; } = Environment.MachineName;

    public string Name { get; init; } = Environment.MachineName;

    public string OperatingSystem { get; init; } = System.Runtime.InteropServices.RuntimeInformation.OSDescription;

    public int ProcessorCount { get; init; } = Environment.ProcessorCount;

    /// <summary>0 when the system does not tell.</summary>
    public int ProcessorMegahertz { get; init; } = ProcessorSpeed.Megahertz;

    public int SystemMemoryMegabytes { get; init; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public SystemLanguage Language { get; init; } = DeviceLanguage.Read();
}
