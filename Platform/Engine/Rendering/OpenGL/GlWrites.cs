using System.Text.RegularExpressions;

namespace Engine.Rendering.OpenGL;

/// <summary>
/// The names of the storage blocks and images that some code declares without "readonly". The driver does not tell, and a
/// program that may write has to be kept apart from what comes before and after it.
/// </summary>
internal static partial class GlWrites
{
    internal static IEnumerable<string> WritableNames(string code) =>
        Declaration().Matches(Remark().Replace(code, ""))
            .Where(static match => !match.Groups["qualifiers"].Value.Contains("readonly", StringComparison.Ordinal))
            .Select(static match => match.Groups["name"].Value);

    [GeneratedRegex(@"//.*|/\*[\s\S]*?\*/|^[ \t]*#.*", RegexOptions.Multiline)]
    private static partial Regex Remark();

    [GeneratedRegex(@"(?<=^|[;}])(?<qualifiers>[^;{}]*?\b(buffer|[iu]?image\w+)\s+((readonly|writeonly|restrict|coherent|volatile)\s+)*)(?<name>\w+)")]
    private static partial Regex Declaration();
}
