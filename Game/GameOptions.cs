using System.Globalization;
using Game.Calls;
using Game.Client;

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
        return new GameOptions(
            (float)(Number("step") ?? 0),
            Whole("seed", int.MinValue, int.MaxValue) ?? Environment.TickCount,
            (Number("demo") ?? 0) != 0,
            Whole("wave", 1, int.MaxValue) ?? 4,
            Whole("level", 0, Quality.HighestLevel),
            (float)(Number("seconds") ?? 0),
            (Number("must-begin") ?? 0) != 0);

        double? Number(string name)
        {
            if (!words.TryGetValue(name, out string? value))
                return null;
            if (double.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out double number) && float.IsFinite((float)number))
                return number;
            ScriptLog.Warning($"{name}={value} is no number and is left out.");
            return null;
        }

        int? Whole(string name, int least, int most)
        {
            if (Number(name) is not { } number)
                return null;
            int taken = Math.Clamp((int)number, least, most);
            if (taken != number)
                ScriptLog.Warning($"There is no {name}={words[name]}: {taken} is taken.");
            return taken;
        }
    }
}
