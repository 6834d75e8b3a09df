using Benchmarks;

// One entry for each file. Arguments name those to run; without any, all run.
var benchmarks = new Dictionary<string, Action>
{
    ["physics"] = PhysicsBenchmark.Run,
};

foreach ((string name, Action run) in benchmarks)
{
    if (args.Length == 0 || args.Contains(name))
        run();
}
