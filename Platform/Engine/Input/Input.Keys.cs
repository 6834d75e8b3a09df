using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

public static partial class Input
{
    private static readonly ButtonStates Keys = new(512);
    private static readonly List<KeyStroke> Strokes = [];

    /// <summary>Keys that went down on an on-screen keyboard: their repeats do not reach the game once that has closed.</summary>
    private static readonly HashSet<int> TakenKeys = [];

    /// <summary>What was typed in this frame, without what an on-screen keyboard took.</summary>
    public static string InputString { get; private set; } = "";

    /// <summary>All presses and characters of this frame, for fields that edit text.</summary>
    public static ReadOnlySpan<KeyStroke> KeyStrokes => CollectionsMarshal.AsSpan(Strokes);

    /// <summary>The word that the desktop's input method is putting together.</summary>
    public static string CompositionString { get; private set; } = "";

    /// <summary>Where the input method shows its choices, in pixels of the picture.</summary>
    public static Vector2 CompositionCursorPosition { get; set; }

    public static ImeCompositionMode ImeCompositionMode { get; set; }

    /// <summary>Set by a field while it edits text in place.</summary>
    public static bool IsEditingText { get; set; }

    /// <summary>Keys or mouse buttons.</summary>
    public static bool AnyKey => Keys.AnyHeld || MouseButtons.AnyHeld;

    public static bool AnyKeyDown => Keys.AnyDown || MouseButtons.AnyDown;

    /// <summary>Only stored: a desktop has no back button.</summary>
    public static bool BackButtonLeavesApp { get; set; }

    /// <summary>As of the last key that went down or up, also while an on-screen keyboard takes the keys.</summary>
    internal static KeyModifiers Modifiers { get; private set; }

    /// <summary>Whether the desktop should hand typing through its input method.</summary>
    internal static bool WantsText => ImeCompositionMode switch
    {
        ImeCompositionMode.On => true,
        ImeCompositionMode.Off => false,
        _ => IsEditingText || TouchScreenKeyboard.Current is not null,
    };

    public static bool GetKey(Key key) => Keys.IsHeld((int)key);

    /// <summary>Whether the key went down in this frame.</summary>
    public static bool GetKeyDown(Key key) => Keys.WentDown((int)key);

    public static bool GetKeyUp(Key key) => Keys.WentUp((int)key);

    /// <summary>A key by its name, in any case and with or without spaces: "a", "1", "left shift".</summary>
    /// <exception cref="ArgumentException">There is no key of this name.</exception>
    public static Key FindKey(string name)
    {
        string plain = name.Replace(" ", "");
        if (plain.Length == 1 && char.IsAsciiDigit(plain[0]))
            plain = "Digit" + plain;
        return plain.Length > 0 && char.IsAsciiLetter(plain[0]) && Enum.TryParse(plain, ignoreCase: true, out Key key) && key != Key.None
            ? key
            : throw new ArgumentException($"There is no key named '{name}'.", nameof(name));
    }

    private static void ApplyKey(in InputEvent change)
    {
        Modifiers = change.Modifiers;
        if (change.Pressed)
            Strokes.Add(new KeyStroke(change.PrintedKey, change.Modifiers, null));

        // The on-screen keyboard lies over the game: typing there does not steer it.
        if (!change.Pressed)
            TakenKeys.Remove(change.Code);
        else if (TouchScreenKeyboard.Current is not null)
            TakenKeys.Add(change.Code);
        if (!TakenKeys.Contains(change.Code))
            Keys.Set(change.Code, change.Pressed);
    }
}
