using System.Text.RegularExpressions;
using Engine;
using Tulk.Impl;
using Xunit;

namespace Tests.Objects;

/// <summary>Script libraries register component classes by name: the published list must be true and whole.</summary>
public sealed partial class ComponentNamesTests
{
    private const string List = "docs/component-names.md";

    [Fact]
    public void The_published_list_names_every_component_class()
    {
        string[] listed = [.. Row().Matches(File.ReadAllText(Path.Combine(RepositoryRoot(), List))).Select(m => m.Groups[1].Value)];
        IEnumerable<string> there = new[] { typeof(Component), typeof(ComImpl) }
            .SelectMany(type => type.Assembly.GetExportedTypes())
            .Where(type => typeof(Component).IsAssignableFrom(type) && !type.IsAbstract && !type.IsNested)
            .Select(type => type.FullName!);
        Assert.True(listed.Order().SequenceEqual(there.Order()),
            $"{List} lacks: {string.Join(", ", there.Except(listed))}; names what is not there: {string.Join(", ", listed.Except(there))}");
    }

    [GeneratedRegex(@"^\| `([\w.]+)` \|", RegexOptions.Multiline)]
    private static partial Regex Row();

    private static string RepositoryRoot([System.Runtime.CompilerServices.CallerFilePath] string file = "") =>
        Path.GetFullPath(Path.Combine(Path.GetDirectoryName(file)!, "..", ".."));
}
