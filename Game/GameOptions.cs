using System.Globalization;

namespace Game;

/// <summary>Settings that the player's options pass on, as words "name=value".</summary>
/// <param name="Step">Seconds that each frame lasts in the game; 0 follows the clock.</param>
/// <param name="Demo">Nobody is there to play: the hero fights by himself.</param>
internal sealed record GameOptions(float Step, int Seed, bool Demo, int WaveSize)
{
    public static GameOptions Parse(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static w => w.Split('=', 2))
            .ToDictionary(static w => w[0], static w => w.Length > 1 ? w[1] : "1", StringComparer.Ordinal);
        float Number(string name, float otherwise) =>
            words.TryGetValue(name, out string? value) && float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : otherwise;
        return new GameOptions(
            Number("step", 0),
            (int)Number("seed", Environment.TickCount),
            Number("demo", 0) != 0,
            Math.Max(1, (int)Number("wave", 4)));
    }
}
