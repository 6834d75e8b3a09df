using System.Text;

namespace Engine.UI;

/// <summary>
/// A text with a selection, which reaches from the anchor to the caret. Neither ever stands between the two halves of
/// a character beyond 16 bits.
/// </summary>
internal readonly record struct TextSelection
{
    internal TextSelection(string text, int anchor, int caret)
    {
        Text = text;
        Anchor = Snap(anchor);
        Caret = Snap(caret);
    }

    internal string Text { get; }

    internal int Anchor { get; }

    internal int Caret { get; }

    internal int Start => Math.Min(Anchor, Caret);

    internal int End => Math.Max(Anchor, Caret);

    internal bool IsEmpty => Anchor == Caret;

    internal string Selected => Text[Start..End];

    internal TextSelection All => new(Text, 0, Text.Length);

    internal TextSelection MoveTo(int caret, bool extends = false) => new(Text, extends ? Anchor : caret, caret);

    /// <summary>The caret stands behind what is put in.</summary>
    internal TextSelection Replace(string inserted) =>
        new(string.Concat(Text.AsSpan(0, Start), inserted, Text.AsSpan(End)), Start + inserted.Length, Start + inserted.Length);

    /// <summary>The place one character further on (1) or back (-1).</summary>
    internal int Step(int place, int direction) => direction < 0 ? Snap(place - 1) : Snap(place + 1) > place ? place + 1 : Snap(place + 2);

    /// <summary>The far end of the next word in a direction.</summary>
    internal int StepWord(int place, int direction) => Skip(Skip(place, direction, overWord: false), direction, overWord: true);

    /// <summary>The word at the caret, or the gap between two.</summary>
    internal TextSelection Word()
    {
        bool isWord = IsWordBeside(Caret, 1) || IsWordBeside(Caret, -1);
        return new TextSelection(Text, Skip(Caret, -1, isWord), Skip(Caret, 1, isWord));
    }

    private int Skip(int place, int direction, bool overWord)
    {
        while (Step(place, direction) != place && IsWordBeside(place, direction) == overWord)
            place = Step(place, direction);
        return place;
    }

    private bool IsWordBeside(int place, int direction)
    {
        int index = direction < 0 ? Step(place, -1) : place;
        return Step(place, direction) != place && Rune.TryGetRuneAt(Text, index, out Rune rune) && Rune.IsLetterOrDigit(rune);
    }

    private int Snap(int place)
    {
        place = Math.Clamp(place, 0, Text.Length);
        return place > 0 && char.IsSurrogatePair(Text, place - 1) ? place - 1 : place;
    }
}
