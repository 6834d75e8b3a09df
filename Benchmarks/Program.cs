using Benchmarks;

var benchmarks = new SortedDictionary<string, Action>
{
    ["kova"] = MessageBridgeBenchmark.Run,
    ["load"] = SceneLoadBenchmark.Run,
    ["physics"] = PhysicsBenchmark.Run,
};

if (args is [var name] && benchmarks.TryGetValue(name, out Action? run))
{
    run();
    return 0;
}
Console.Error.WriteLine("Benchmarks NAME, one of: " + string.Join(", ", benchmarks.Keys));
return 1;
