using Game.Calls;
using Game.Client;
using Tulk;

namespace Game;

/// <summary>The quality level that the player has chosen, kept from one start to the next.</summary>
internal static class ChosenLevel
{
    private static string FilePath => Path.Combine(Call.To(MethodSigCS.Application_getPersistentDataPath).Send().ReadText(), "quality-level.txt");

    /// <summary>Null when none was chosen, or it cannot be read.</summary>
    public static int? Read()
    {
        try
        {
            return int.TryParse(File.ReadAllText(FilePath), out int level) ? level : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public static void Change(int level)
    {
        Quality.SetLevel(level);
        try
        {
            File.WriteAllText(FilePath, $"{level}\n");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ScriptLog.Error($"The quality level cannot be kept for the next start: {error.Message}");
        }
    }
}
