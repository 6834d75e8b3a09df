using Benchmarks;

var benchmarks = new SortedDictionary<string, Action>
{
    ["frame-graph"] = FrameGraphBenchmark.Run,
    ["kova"] = MessageBridgeBenchmark.Run,
    ["physics"] = PhysicsBenchmark.Run,
    ["script-call"] = ScriptCallBenchmark.Run,
};

if (args is ["cubes", ..])
    return CubesBenchmark.Run(args[1..]);
if (args is [var name] && benchmarks.TryGetValue(name, out Action? run))
{
    run();
    return 0;
}
Console.Error.WriteLine("Benchmarks NAME, one of: cubes, " + string.Join(", ", benchmarks.Keys));
return 1;
