/*
 * Finds the user's language from the locale variables of the environment. Read picks the first
 * variable that is set and passes its text to Parse, which strips the encoding, settles the
 * special cases and looks up the rest in a fixed table by language code.
 */
using System.Collections.Frozen;

namespace Engine;

/// <summary>Reads the user's language from the locale that the desktop has set.</summary>
internal static class DeviceLanguage
{
    /// <summary>
    /// Keys are lower-case language codes and are compared with case. Several codes may share a
    /// language, as nb, nn and no do; "zh" serves Chinese whose region Parse does not single out.
    /// </summary>
    private static readonly FrozenDictionary<string, SystemLanguage> ByCode = new Dictionary<string, SystemLanguage>
    {
        ["af"] = SystemLanguage.Afrikaans, ["ar"] = SystemLanguage.Arabic, ["eu"] = SystemLanguage.Basque,
        ["be"] = SystemLanguage.Belarusian, ["bg"] = SystemLanguage.Bulgarian, ["ca"] = SystemLanguage.Catalan,
        ["zh"] = SystemLanguage.Chinese, ["cs"] = SystemLanguage.Czech, ["da"] = SystemLanguage.Danish,
        ["nl"] = SystemLanguage.Dutch, ["en"] = SystemLanguage.English, ["et"] = SystemLanguage.Estonian,
        ["fo"] = SystemLanguage.Faroese, ["fi"] = SystemLanguage.Finnish, ["fr"] = SystemLanguage.French,
        ["de"] = SystemLanguage.German, ["el"] = SystemLanguage.Greek, ["he"] = SystemLanguage.Hebrew,
        ["hu"] = SystemLanguage.Hungarian, ["is"] = SystemLanguage.Icelandic, ["id"] = SystemLanguage.Indonesian,
        ["it"] = SystemLanguage.Italian, ["ja"] = SystemLanguage.Japanese, ["ko"] = SystemLanguage.Korean,
        ["lv"] = SystemLanguage.Latvian, ["lt"] = SystemLanguage.Lithuanian, ["nb"] = SystemLanguage.Norwegian,
        ["nn"] = SystemLanguage.Norwegian, ["no"] = SystemLanguage.Norwegian, ["pl"] = SystemLanguage.Polish,
        ["pt"] = SystemLanguage.Portuguese, ["ro"] = SystemLanguage.Romanian, ["ru"] = SystemLanguage.Russian,
        ["sr"] = SystemLanguage.SerboCroatian, ["hr"] = SystemLanguage.SerboCroatian, ["sk"] = SystemLanguage.Slovak,
        ["sl"] = SystemLanguage.Slovenian, ["es"] = SystemLanguage.Spanish, ["sv"] = SystemLanguage.Swedish,
        ["th"] = SystemLanguage.Thai, ["tr"] = SystemLanguage.Turkish, ["uk"] = SystemLanguage.Ukrainian,
        ["vi"] = SystemLanguage.Vietnamese, ["hi"] = SystemLanguage.Hindi,
    }.ToFrozenDictionary();

    internal static SystemLanguage Read()
    {
        // The order is that of POSIX: LC_ALL overrides LC_MESSAGES, which overrides LANG. An empty
        // variable counts as not set, so the search goes on.
        string? locale = new[] { "LC_ALL", "LC_MESSAGES", "LANG" }
            .Select(Environment.GetEnvironmentVariable)
            .FirstOrDefault(static value => !string.IsNullOrEmpty(value));
        // With none set, the empty text makes Parse answer English.
        return Parse(locale ?? "");
    }

    /// <summary>Such as "de_AT.UTF-8". No language at all ("C", "POSIX") counts as English.</summary>
    internal static SystemLanguage Parse(string locale)
    {
        // Cuts off encoding and modifier and evens out the separator: "pt-BR.UTF-8" becomes
        // "pt_BR", "C.UTF-8" becomes "C".
        string name = locale.Split('.', '@')[0].Replace('-', '_');
        if (name is "" or "C" or "POSIX")
            return SystemLanguage.English;
        // Chinese is told apart by region or script, so both tests must come before the lookup
        // below, which drops that part.
        if (name is "zh_CN" or "zh_SG" or "zh_Hans")
            return SystemLanguage.ChineseSimplified;
        if (name is "zh_TW" or "zh_HK" or "zh_MO" or "zh_Hant")
            return SystemLanguage.ChineseTraditional;
        // Only the language part counts: "de_AT" is looked up as "de" and gives German. A code
        // that is not in the table gives Unknown, not English.
        return ByCode.GetValueOrDefault(name.Split('_')[0], SystemLanguage.Unknown);
    }
}
