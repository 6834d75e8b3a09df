using System.Text;

namespace Ferrow;

public static class StringExt
{
    /// <summary>The same text, with U+FFFD in place of half surrogate pairs, which UTF-8 cannot hold.</summary>
    public static string UnicodeToUtf8(this string text) => text.AsSpan().ContainsAnyInRange('\uD800', '\uDFFF')
        ? Encoding.UTF8.GetString(Encoding.UTF8.GetBytes(text))
        : text;
}
