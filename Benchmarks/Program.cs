using Benchmarks;

var benchmarks = new SortedDictionary<string, Action<string[]>>
{
    ["cubes"] = CubesBenchmark.Run,
    ["kova"] = static _ => MessageBridgeBenchmark.Run(),
    ["physics"] = static _ => PhysicsBenchmark.Run(),
    ["script-call"] = static _ => ScriptCallBenchmark.Run(),
};

if (args is [var name, ..] && benchmarks.TryGetValue(name, out Action<string[]>? run))
{
    run(args[1..]);
    return 0;
}
Console.Error.WriteLine("Benchmarks NAME, one of: " + string.Join(", ", benchmarks.Keys));
return 1;
