/*
 * Filters text on its way into a field, one whole character at a time. For each one, Filter has
 * Adapt change it where the validation asks for that, then Allows judge it by its neighbours. A
 * refused character is skipped and the rest still gets its chance, but the first one that exceeds
 * the limit ends the run.
 */
using System.Text;

namespace Engine.UI;

/// <summary>What a text field lets in, whether it is typed, pasted or set.</summary>
/// <param name="Limit">In units of 16 bits; 0 for none.</param>
internal readonly record struct TextRules(CharacterValidation Validation, bool IsMultiLine, int Limit)
{
    private const string AddressSigns = "!#$%&'*+-/=?^_`{|}~";
    private const string NameGaps = " -'";

    /// <summary>As much of an offered text as may stand between two others.</summary>
    internal string Filter(ReadOnlySpan<char> before, string offered, ReadOnlySpan<char> after)
    {
        var accepted = new StringBuilder();
        // With limit 10, 4 units before and 3 after, 3 may come in. A negative room lets in
        // nothing.
        int room = Limit > 0 ? Limit - before.Length - after.Length : int.MaxValue;
        char previous = before.IsEmpty ? '\0' : before[^1], next = after.IsEmpty ? '\0' : after[0];

        // A number has one point, an address one @.
        char single = Validation == CharacterValidation.Decimal ? '.' : '@';
        bool hasSingle = before.Contains(single) || after.Contains(single);
        Span<char> units = stackalloc char[2];
        foreach (Rune rune in offered.EnumerateRunes())
        {
            // Adapting comes first, so a comma is judged as the point it becomes: for decimals
            // "1,5,2" gives "1.52", the second point being refused.
            Rune taken = Adapt(rune, previous);
            if (!Allows(taken, previous, next, hasSingle))
                continue;
            int length = taken.EncodeToUtf16(units);
            if (accepted.Length + length > room)
                break;
            accepted.Append(units[..length]);
            // Only accepted characters count as the previous one. After a surrogate pair it is the
            // low half.
            previous = units[length - 1];
            hasSingle |= previous == single;
        }
        return accepted.ToString();
    }

    /// <summary>
    /// For names, "mary-ann" becomes "Mary-Ann", but "o'neil" becomes "O'neil", as an apostrophe
    /// does not lead to a capital.
    /// </summary>
    private Rune Adapt(Rune rune, char previous) => Validation switch
    {
        CharacterValidation.Decimal when rune.Value == ',' => new Rune('.'),
        CharacterValidation.Name when previous is '\0' or ' ' or '-' => Rune.ToUpperInvariant(rune),
        _ => rune,
    };

    /// <param name="previous">0 at the start of the text.</param>
    private bool Allows(Rune rune, char previous, char next, bool hasSingle)
    {
        // Anything beyond ASCII becomes 0, which matches none of the ASCII tests below.
        char ascii = rune.IsAscii ? (char)rune.Value : '\0';
        return Validation switch
        {
            CharacterValidation.Integer or CharacterValidation.Decimal => next != '-' && (char.IsAsciiDigit(ascii)
                || ascii == '-' && previous == '\0'
                || ascii == '.' && Validation == CharacterValidation.Decimal && !hasSingle),
            CharacterValidation.Alphanumeric => char.IsAsciiLetterOrDigit(ascii),
            CharacterValidation.Name => Rune.IsLetter(rune)
                || NameGaps.Contains(ascii) && previous != '\0' && !NameGaps.Contains(previous) && !NameGaps.Contains(next),
            CharacterValidation.EmailAddress => char.IsAsciiLetterOrDigit(ascii) || AddressSigns.Contains(ascii)
                || ascii == '@' && !hasSingle
                || ascii == '.' && previous != '.' && next != '.',
            _ => !Rune.IsControl(rune) || IsMultiLine && ascii is '\n' or '\t',
        };
    }
}
