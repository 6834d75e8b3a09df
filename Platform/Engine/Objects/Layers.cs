/*
 * Maps layer numbers to names and back through one table of 32 entries, and joins named layers
 * into a bit mask.
 */
namespace Engine;

/// <summary>The names of the 32 layers. Numbers without a name have an empty one.</summary>
public static class Layers
{
    public const int Default = 0;
    public const int TransparentEffects = 1;
    public const int IgnoreRaycast = 2;
    public const int Water = 4;
    public const int UI = 5;

    private static readonly string[] Names = MakeNames();

    /// <summary>The layer of a name, or -1.</summary>
    public static int FromName(string name) => string.IsNullOrEmpty(name) ? -1 : Array.IndexOf(Names, name);

    /// <summary>
    /// The cast turns a negative number into a huge one, so one comparison refuses both ends of the
    /// range.
    /// </summary>
    public static string ToName(int layer) => (uint)layer < 32 ? Names[layer] : "";

    /// <summary>
    /// Names that no layer has add no bit: "Water" and "UI" give 16 | 32 = 48, and an unknown third
    /// name leaves it at 48.
    /// </summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        int mask = 0;
        foreach (string name in names)
        {
            int layer = FromName(name);
            if (layer >= 0)
                mask |= 1 << layer;
        }
        return mask;
    }

    private static string[] MakeNames()
    {
        var names = new string[32];
        Array.Fill(names, "");
        names[Default] = "Default";
        names[TransparentEffects] = "TransparentFX";
        names[IgnoreRaycast] = "Ignore Raycast";
        names[Water] = "Water";
        names[UI] = "UI";
        return names;
    }
}
