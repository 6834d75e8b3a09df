using System.Text;
using Engine;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bridge;

/// <summary>
/// docs/unserved-calls.md lists the calls without a handler. It may be behind, so that a new handler needs no change to
/// it; docs/update-lists takes over the list that this test writes.
/// </summary>
public sealed class ServedCallsTests : ScriptTest
{
    [Fact]
    public void No_call_loses_its_handler()
    {
        MethodSigCS[] unserved = [.. Enum.GetValues<MethodSigCS>().Distinct().Where(id => id != MethodSigCS.Count && !IsServed(id))];
        File.WriteAllText(Path.Combine(AppContext.BaseDirectory, "unserved-calls.md"), Describe(unserved));

        string known = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "docs", "unserved-calls.md"));
        Assert.Empty(unserved.Except(Parse(known)));
    }

    private static bool IsServed(MethodSigCS id) =>
        CallRoutes.IsServedByEngine((int)id) ? EngineCalls.IsServed(id) : ManagedInvokeBridge.IsBound(id);

    private static string Describe(MethodSigCS[] unserved)
    {
        var text = new StringBuilder();
        int engine = unserved.Count(id => CallRoutes.IsServedByEngine((int)id));
        text.Append("# Calls that nobody serves yet\n\n");
        text.Append($"Of the host's 2016 calls {unserved.Length - engine}, of the engine's own 547 {engine}. Such a call is logged by name and gets no answer.\n\n");
        text.Append("| calls | side | numbers |\n|---|---|---|\n");
        foreach (var group in unserved.GroupBy(id => (Prefix: PrefixOf(id), Engine: CallRoutes.IsServedByEngine((int)id))))
            text.Append($"| `{group.Key.Prefix}` | {(group.Key.Engine ? "engine" : "host")} | {Runs([.. group.Select(id => (int)id)])} |\n");
        return text.ToString();
    }

    private static string PrefixOf(MethodSigCS id)
    {
        string name = id.ToString();
        int end = name.IndexOf('_', name.StartsWith("Asset_") ? "Asset_".Length : 0);
        return end < 0 ? name : name[..(end + 1)];
    }

    private static string Runs(int[] numbers)
    {
        List<string> runs = [];
        for (int i = 0; i < numbers.Length; i++)
        {
            int first = numbers[i];
            while (i + 1 < numbers.Length && numbers[i + 1] == numbers[i] + 1)
                i++;
            runs.Add(first == numbers[i] ? $"{first}" : $"{first}-{numbers[i]}");
        }

        return string.Join(", ", runs);
    }

    private static IEnumerable<MethodSigCS> Parse(string table) =>
        from line in table.Split('\n')
        where line.StartsWith("| `")
        from run in line.Split('|')[3].Split(',')
        let ends = run.Split('-').Select(int.Parse).ToArray()
        from id in Enumerable.Range(ends[0], ends[^1] - ends[0] + 1)
        select (MethodSigCS)id;
}
