using Engine;
using Engine.Rendering;

namespace Device;

/// <summary>Rates a machine from 2 to 7. Level 1 would mean that the game cannot run on it at all.</summary>
internal static class GraphicLevels
{
    private const int Lowest = 2;

    /// <summary>What each level above the lowest needs. A machine tells of a little less memory than it was sold with.</summary>
    private static readonly (int Megabytes, int Cores)[] Steps = [(3500, 2), (5500, 4), (7500, 6), (11000, 8), (15000, 12)];

    internal static int OfThisMachine() => Of(DeviceInfo.Current, GraphicsCapabilities.Current.DeviceName);

    internal static int Of(DeviceInfo machine, string driver) =>
        GraphicsCapabilities.IsSoftwareDriver(driver)
            ? Lowest
            : Lowest + Steps.Count(step => machine.SystemMemoryMegabytes >= step.Megabytes && machine.ProcessorCount >= step.Cores);
}
