using System.Globalization;

namespace Game;

/// <summary>Settings that the player's options pass on, as words "name=value".</summary>
/// <param name="Step">Seconds that each frame lasts in the game; 0 follows the clock.</param>
/// <param name="Demo">Nobody is there to play: the hero fights by himself.</param>
/// <param name="Level">The quality level; none leaves it to the player's last choice, or to the device.</param>
/// <param name="Seconds">The game ends when a battle has lasted so long; 0 for never.</param>
/// <param name="MustBegin">A machine judges the run by its exit code: one that ends before the first battle has failed.</param>
internal sealed record GameOptions(float Step, int Seed, bool Demo, int WaveSize, int? Level, float Seconds, bool MustBegin)
{
    public static GameOptions Parse(string text)
    {
        var words = new Dictionary<string, string>(StringComparer.Ordinal);
        foreach (string[] word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static w => w.Split('=', 2)))
            words[word[0]] = word.Length > 1 ? word[1] : "1";
        float Number(string name, float otherwise) =>
            words.TryGetValue(name, out string? value) && float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : otherwise;
        return new GameOptions(
            Number("step", 0),
            (int)Number("seed", Environment.TickCount),
            Number("demo", 0) != 0,
            Math.Max(1, (int)Number("wave", 4)),
            words.ContainsKey("level") ? (int)Number("level", 0) : null,
            Number("seconds", 0),
            Number("must-begin", 0) != 0);
    }
}
