/*
 * Compares the calls that have a server with the full list of ids and with the table in the docs.
 * A call is served by the engine or bound on the host, and the docs must list those routed to the
 * engine that it does not serve.
 */
using Engine;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bridge;

public sealed class ServedCallsTests : ScriptTest
{
    /// <summary>
    /// Count shares its number with another name, so Distinct leaves one of them and the filter
    /// drops it.
    /// </summary>
    private static readonly MethodSigCS[] All = [.. Enum.GetValues<MethodSigCS>().Distinct().Where(static id => id != MethodSigCS.Count)];

    [Fact]
    public void The_host_serves_all_its_calls() =>
        Assert.DoesNotContain(All, static id => !CallRoutes.IsServedByEngine((int)id) && !ManagedInvokeBridge.IsBound(id));

    [Fact]
    public void The_docs_list_exactly_the_calls_that_the_engine_does_not_serve()
    {
        string table = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "docs", "unserved-calls.md"));
        Assert.Equal(Parse(table).Order(), All.Where(static id => CallRoutes.IsServedByEngine((int)id) && !EngineCalls.IsServed(id)).Order());
    }

    /// <summary>
    /// Takes the third column, where 7-9 yields 7, 8 and 9 and a lone 7 is both ends of its own
    /// range.
    /// </summary>
    private static IEnumerable<MethodSigCS> Parse(string table) =>
        from line in table.Split('\n')
        where line.StartsWith("| `")
        from run in line.Split('|')[3].Split(',')
        let ends = run.Split('-').Select(int.Parse).ToArray()
        from id in Enumerable.Range(ends[0], ends[^1] - ends[0] + 1)
        select (MethodSigCS)id;
}
