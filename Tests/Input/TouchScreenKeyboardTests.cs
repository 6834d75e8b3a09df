/*
 * Types into the on-screen keyboard by posting input events and checks its text, its status and
 * what the game still sees. Tests write their input as one string, which Type turns into text and
 * key events and ends with a single frame. The current keyboard is static state, so Dispose closes
 * it and runs a frame before the next test.
 */
using Engine;
using Xunit;

namespace Tests.Input;

using Input = Engine.Input;

public sealed class TouchScreenKeyboardTests : IDisposable
{
    public void Dispose()
    {
        TouchScreenKeyboard.Current?.Active = false;
        MainLoop.RunFrame(0);
    }

    /// <summary>Keys in angle brackets, a caret for control; everything else is typed.</summary>
    [Theory]
    [InlineData("ab", "cd", "abcd")]
    [InlineData("ab", "<Left>x", "axb")]
    [InlineData("ab", "<Home><Delete>", "b")]
    [InlineData("a😀", "<Backspace>", "a")]
    [InlineData("a😀b", "<Left><Left><Delete>", "ab")]
    [InlineData("", "<Backspace><Delete><Left><Right>x", "x")]
    [InlineData("old", "<^A>new", "new")]
    [InlineData("ab", "<^A><^X><^V><^V>", "abab")]
    [InlineData("12345678", "9\0\n😀", "123456789")] // no control characters, and no half of a pair at the limit of 10
    public void Typing_edits_the_text(string text, string typed, string expected)
    {
        // The limit counts UTF-16 units: "12345678" and "9" make 9, and the emoji needs two more,
        // which would be 11, so it is left out whole. For the same reason one Left, Backspace or
        // Delete has to pass or remove both halves of a pair.
        TouchScreenKeyboard keyboard = TouchScreenKeyboard.Open(text, characterLimit: 10)!;
        Type(typed);
        Assert.Equal(expected, keyboard.Text);
        Assert.True(keyboard.Active);
    }

    /// <summary>
    /// Enter ends the editing only on a single line; with multiline it is typed as "\n" and the
    /// keyboard stays open.
    /// </summary>
    [Theory]
    [InlineData(false, "<Enter>", TouchKeyboardStatus.Done, "")]
    [InlineData(true, "<Enter>", TouchKeyboardStatus.Visible, "\n")]
    [InlineData(true, "<Escape>", TouchKeyboardStatus.Canceled, "")]
    public void Closing_keys_end_the_editing(bool multiline, string typed, TouchKeyboardStatus status, string text)
    {
        TouchScreenKeyboard keyboard = TouchScreenKeyboard.Open("", multiline: multiline)!;
        Type(typed);
        Assert.Equal((status, text), (keyboard.Status, keyboard.Text));
        Assert.Equal(status == TouchKeyboardStatus.Visible, TouchScreenKeyboard.Visible);
    }

    [Fact]
    public void An_open_keyboard_keeps_its_keys_from_the_game()
    {
        TouchScreenKeyboard first = TouchScreenKeyboard.Open("")!;
        // Opening a second keyboard takes the focus from the first, which ends without any of the
        // typed text.
        TouchScreenKeyboard second = TouchScreenKeyboard.Open("")!;
        Type("w<W>");
        Assert.Equal((TouchKeyboardStatus.LostFocus, ""), (first.Status, first.Text));
        Assert.Equal("w", second.Text);
        Assert.Equal((false, ""), (Input.GetKey(Key.W), Input.InputString));

        second.Active = false;
        Type("w<W>");
        // GetKeyDown is asked because Type posts press and release in the same frame.
        Assert.Equal((true, "w"), (Input.GetKeyDown(Key.W), Input.InputString));
    }

    /// <summary>
    /// "ab&lt;^A&gt;c" becomes "ab|&lt;^A|c" and then the parts "ab", "&lt;^A" and "c"; the bracket
    /// left in front marks a key. The name must be one of Key, or Enum.Parse throws.
    /// </summary>
    private static void Type(string typed)
    {
        foreach (string part in typed.Replace("<", "|<").Replace(">", "|").Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!part.StartsWith('<'))
            {
                Input.Post(InputEvent.Text(part));
                continue;
            }
            var modifiers = part[1] == '^' ? KeyModifiers.Control : KeyModifiers.None;
            var key = Enum.Parse<Key>(part.TrimStart('<', '^'));
            Input.Post(InputEvent.Key(key, pressed: true, modifiers));
            Input.Post(InputEvent.Key(key, pressed: false, modifiers));
        }
        MainLoop.RunFrame(0.1f);
    }
}
