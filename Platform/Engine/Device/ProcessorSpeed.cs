using System.Globalization;

namespace Engine;

/// <summary>The clock rate of the first processor: its highest where the system knows it, else its present one.</summary>
internal static class ProcessorSpeed
{
    internal static int Megahertz { get; } = (int)(
        ReadNumber("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq", "") / 1000 ?? ReadNumber("/proc/cpuinfo", "cpu MHz") ?? 0);

    private static double? ReadNumber(string file, string label)
    {
        try
        {
            string? line = File.Exists(file) ? File.ReadLines(file).FirstOrDefault(l => l.StartsWith(label, StringComparison.Ordinal)) : null;
            return double.TryParse(line?.Split(':')[^1], CultureInfo.InvariantCulture, out double number) ? number : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
