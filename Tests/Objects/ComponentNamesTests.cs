/*
 * Reads the component names from the table in docs/component-names.md and checks that
 * ComImpl.GetType still leads each to a type derived from Component.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Engine;
using Tulk.Impl;
using Xunit;

namespace Tests.Objects;

public sealed partial class ComponentNamesTests
{
    /// <summary>Script libraries register component classes by these names, long after they were built.</summary>
    [Fact]
    public void Published_names_stay()
    {
        string[] names = [.. Row().Matches(File.ReadAllText(ListFile())).Select(match => match.Groups[1].Value)];
        // Assert.All passes on an empty list, so this known name proves that the pattern still
        // finds rows.
        Assert.Contains("Engine.Camera", names);
        Assert.All(names, name => Assert.True(typeof(Component).IsAssignableFrom(ComImpl.GetType(name)), name + " is no component"));
    }

    [GeneratedRegex(@"^\| `([\w.]+)` \|", RegexOptions.Multiline)]
    private static partial Regex Row();

    /// <summary>
    /// The compiler fills in this source file's path, so the list is found from the sources and not
    /// from the build output.
    /// </summary>
    private static string ListFile([CallerFilePath] string file = "") =>
        Path.Combine(Path.GetDirectoryName(file)!, "..", "..", "docs", "component-names.md");
}
