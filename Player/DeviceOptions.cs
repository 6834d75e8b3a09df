/*
 * Folds the --device values, from left to right, into one record. Parse starts from defaults that
 * depend on whether a person is there, and With answers a changed copy for each value. A later
 * value of the same setting therefore replaces the earlier one, while silent targets add up. A
 * value that fits no known form, or a number that cannot be read, ends the parse with an
 * OptionException.
 */
using System.Globalization;
using Device;

namespace Player;

/// <summary>The values of --device, which play another phone.</summary>
internal sealed record DeviceOptions(DeviceSettings Settings, DeviceState State)
{
    /// <summary>The device side neither acts on these nor answers them.</summary>
    internal string[] SilentTargets { get; private init; } = [];

    /// <param name="hasPerson">Without one no panel waits, no browser opens, and nothing is stored unless a folder was named.</param>
    /// <exception cref="OptionException">Says which value is wrong.</exception>
    internal static DeviceOptions Parse(IEnumerable<string> values, bool hasPerson, bool hasOwnDataFolder) => values.Aggregate(
        new DeviceOptions(new DeviceSettings { ShowsPanels = hasPerson, KeepsFiles = hasPerson || hasOwnDataFolder }, new DeviceState()),
        static (options, value) => options.With(value));

    /// <summary>
    /// Only the first '=' splits, so page-data=a=b keeps a=b as its text. A setting without '='
    /// gives a single part and ends in the last arm, as do an empty zones file and an empty silent
    /// target.
    /// </summary>
    private DeviceOptions With(string setting) => setting.Split('=', 2) switch
    {
        ["panels", "shown"] => this with { Settings = Settings with { ShowsPanels = true } },
        ["panels", "self"] => this with { Settings = Settings with { ShowsPanels = false } },
        ["init-failures", var count] => this with { Settings = Settings with { InitFailures = Number(setting, count) } },
        ["agreement", var version] => this with { Settings = Settings with { AgreementVersion = Number(setting, version) } },
        ["graphic-level", var level] => this with { Settings = Settings with { GraphicLevel = Number(setting, level) } },
        ["zones", { Length: > 0 } file] => this with { Settings = Settings with { ZonesFile = Path.GetFullPath(file) } },
        ["page-data", var text] => this with { Settings = Settings with { WebPageData = text } },
        ["silent", { Length: > 0 } target] => this with { SilentTargets = [.. SilentTargets, target] },
        ["country", var code] => this with { State = State with { Location = new DeviceLocation(code) } },
        _ => throw new OptionException($"--device: '{setting}' is not a setting of the device; docs/platform-services.md lists them."),
    };

    /// <summary>
    /// Bare digits only: a sign, a space or a value above 2147483647 is refused like a word, so no
    /// result is negative.
    /// </summary>
    private static int Number(string setting, string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int number)
        ? number
        : throw new OptionException($"--device: '{setting}' needs a whole number.");
}
