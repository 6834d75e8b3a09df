/*
 * Sends the facts about the device as global info: five keys go without a value, for the library
 * to fill in, and three graphics values are read from the engine.
 */
using Engine.Rendering;

namespace Ferrow;

public static class VigilGlobalInfo
{
    /// <summary>Tells the monitor what device it runs on.</summary>
    public static void Init()
    {
        foreach (string key in (string[])["memory_ram", "cpu_core", "cpu_frequency", "cpu_model", "memory_rom"])
            VigilMonitor.LogGlobalInfo(key);
        GraphicsCapabilities graphics = GraphicsCapabilities.Current;
        VigilMonitor.LogGlobalInfo("gpu_model", graphics.DeviceName);
        VigilMonitor.LogGlobalInfo("gpu_vendor", graphics.Vendor);
        VigilMonitor.LogGlobalInfo("gl_version", graphics.Version);
    }
}
