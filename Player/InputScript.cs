/*
 * Turns a script into a queue of closures in order of their turns, and runs them against the
 * engine's input or the window. Read parses the whole file first, so a bad line is reported before
 * anything is played. GameLoop then calls Play once a turn, before the window's events are
 * processed. The closures share the mouse place and the held keys, which therefore change in
 * playing order, not in file order.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using SDL;

namespace Player;

/// <summary>
/// Plays input without a person. Each line of its file has the turn of the main loop at which it happens, then what
/// happens; turns also count while the game is paused. Places are pixels from the picture's upper left corner.
/// </summary>
internal sealed class InputScript
{
    private readonly Queue<(int Turn, Action<GameWindow> Act)> _actions;

    /// <summary>Where the last line has moved the mouse, which a locked cursor does not follow.</summary>
    private Vector2? _mouse;

    /// <summary>What the last lines hold down: a modifier counts until both of its keys are up.</summary>
    private readonly HashSet<Key> _heldKeys = [];

    /// <summary>
    /// The file's turns need not be sorted. OrderBy is stable, so lines of the same turn keep their
    /// file order, and a press written before its release is played before it.
    /// </summary>
    private InputScript(string file, string[] lines) => _actions = new(Parse(file, lines).OrderBy(static action => action.Turn));

    /// <exception cref="OptionException">Names the line that is wrong.</exception>
    internal static InputScript Read(string file)
    {
        if (!File.Exists(file))
            throw new OptionException($"--input: there is no file {file}.");
        return new InputScript(file, File.ReadAllLines(file));
    }

    internal void Play(int turn, GameWindow window)
    {
        // Everything that is due runs in one call; a line with a negative turn is played at the
        // first.
        while (_actions.TryPeek(out var next) && next.Turn <= turn)
            _actions.Dequeue().Act(window);
    }

    private List<(int Turn, Action<GameWindow> Act)> Parse(string file, string[] lines)
    {
        var actions = new List<(int, Action<GameWindow>)>();
        for (int i = 0; i < lines.Length; i++)
        {
            // A '#' starts a comment anywhere in the line, even within text to type, and spaces at
            // both ends are lost.
            string line = lines[i].Split('#')[0].Trim();
            if (line.Length == 0)
                continue;
            // At most three parts, so that the value keeps its inner spaces: '120 type good day'
            // gives 120, type and 'good day'.
            string[] words = line.Split(' ', 3, StringSplitOptions.RemoveEmptyEntries);
            try
            {
                int turn = int.Parse(words[0], CultureInfo.InvariantCulture);
                actions.Add((turn, Parse(words[1], words.Length > 2 ? words[2] : "")));
            }
            catch (Exception error) when (error is FormatException or OverflowException or ArgumentException or IndexOutOfRangeException)
            {
                // A line with nothing after its turn ends here too, through the missing words[1].
                throw new OptionException($"--input: {file}, line {i + 1}: {error.Message}");
            }
        }
        return actions;
    }

    /// <summary>
    /// Values are read now and only the returned closure waits for its turn, so a wrong value is
    /// still reported with its line number.
    /// </summary>
    private Action<GameWindow> Parse(string action, string value)
    {
        switch (action)
        {
            case "move":
                Vector2 place = ParsePlace(value);
                return _ =>
                {
                    // The engine's y grows upwards: at a height of 720, y 20 becomes 700, with the
                    // height taken when the line is played. The movement counts from the last
                    // scripted place, or from the engine's mouse position for the first move.
                    var position = new Vector2(place.X, Screen.Height - place.Y);
                    Input.Post(InputEvent.MouseMove(position, position - (_mouse ?? Input.MousePosition)));
                    _mouse = position;
                };
            case "press" or "release":
                int button = value switch
                {
                    "" or "left" => 0,
                    "right" => 1,
                    "middle" => 2,
                    _ => throw new FormatException($"'{value}' is not a mouse button."),
                };
                return _ => Input.Post(InputEvent.MouseButton(button, action == "press"));
            case "wheel":
                var notches = new Vector2(0, float.Parse(value, CultureInfo.InvariantCulture));
                return _ => Input.Post(InputEvent.MouseWheel(notches));
            case "key-down" or "key-up":
                Key key = Input.FindKey(value);
                bool pressed = action == "key-down";
                return _ =>
                {
                    // The set changes before the event is made, so Shift's own key-down carries
                    // Shift, and its key-up does not unless the other Shift is still held.
                    if (pressed)
                        _heldKeys.Add(key);
                    else
                        _heldKeys.Remove(key);
                    Input.Post(InputEvent.Key(key, pressed, _heldKeys.Aggregate(KeyModifiers.None, static (all, held) => all | ModifierOf(held))));
                };
            case "type":
                return _ => Input.Post(InputEvent.Text(value));
            case "minimise":
                return static window => window.Push(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
            case "restore":
                return static window => window.Push(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
            case "close":
                return static window => window.Push(SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED);
            default:
                throw new FormatException($"'{action}' is not an action.");
        }
    }

    private static KeyModifiers ModifierOf(Key key) => key switch
    {
        Key.LeftShift or Key.RightShift => KeyModifiers.Shift,
        Key.LeftControl or Key.RightControl => KeyModifiers.Control,
        Key.LeftAlt or Key.RightAlt => KeyModifiers.Alt,
        Key.LeftCommand or Key.RightCommand => KeyModifiers.Command,
        _ => KeyModifiers.None,
    };

    private static Vector2 ParsePlace(string text)
    {
        // Only spaces separate the numbers: '100,20' is one part and is refused.
        string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length != 2)
            throw new FormatException("a place is two numbers.");
        return new Vector2(float.Parse(parts[0], CultureInfo.InvariantCulture), float.Parse(parts[1], CultureInfo.InvariantCulture));
    }
}
