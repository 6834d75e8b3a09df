/*
 * Runs the one benchmark named by the first argument and returns 0, or prints the known names and
 * returns 1.
 */
using Benchmarks;

// Sorted, so the printed list of names is in order. The entries that take arguments are lambdas
// because args[1..] throws on an empty array; it is evaluated only when the benchmark runs, and by
// then there is a first argument.
var benchmarks = new SortedDictionary<string, Action>
{
    ["animation"] = AnimationBenchmark.Run,
    ["clusters"] = LampsBenchmark.RunClustering,
    ["crowd"] = CrowdBenchmark.Run,
    ["cubes"] = () => CubesBenchmark.Run(args[1..]),
    ["decals"] = DecalBenchmark.Run,
    ["effects"] = () => EffectsBenchmark.Run(args[1..]),
    ["frame-graph"] = FrameGraphBenchmark.Run,
    ["game"] = () => GameBenchmark.Run(args[1..]),
    ["game-soak"] = () => SoakBenchmark.Run(args[1..]),
    ["kova"] = MessageBridgeBenchmark.Run,
    ["lamps"] = LampsBenchmark.RunFrames,
    ["load"] = SceneLoadBenchmark.Run,
    ["navigation"] = NavigationBenchmark.Run,
    ["objects"] = ObjectBenchmark.Run,
    ["particles"] = ParticleBenchmark.Run,
    ["physics"] = PhysicsBenchmark.Run,
    ["quality"] = () => QualityBenchmark.Run(args[1..]),
    ["script-call"] = ScriptCallBenchmark.Run,
    ["scroll-view"] = ScrollViewBenchmark.Run,
    ["sound"] = SoundBenchmark.Run,
    ["ui"] = UserInterfaceBenchmark.Run,
    ["variants"] = () => VariantsBenchmark.Run(args[1..]),
    ["voice"] = VoiceBenchmark.Run,
};

// Fails for no arguments as well as for an unknown name, and both lead to the list below.
if (args is [var name, ..] && benchmarks.TryGetValue(name, out Action? run))
{
    run();
    return 0;
}
Console.Error.WriteLine("Benchmarks NAME, one of: " + string.Join(", ", benchmarks.Keys));
return 1;
