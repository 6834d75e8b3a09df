/*
 * Drives the shader warm-up over two in-memory collections of 100 and 40 variants and checks how
 * far it gets in a frame, when interrupted and when run synchronously. The constructor puts
 * _warmup into the shared scalability settings, and Dispose must restore the former value, which
 * may be null, because those settings outlive the test. Tests go through the static ShaderWarmup,
 * step it with RunFrames and compare State. The last test loads the shipped asset instead.
 */
using Drovan;
using Engine;
using Game.Calls;
using Game.Client;
using Tests.Harness;
using Tulk;
using Tulk.Impl;
using Tulk.SDK;
using Xunit;
using static Tests.Services.ServiceSession;

namespace Tests.Services;

public sealed class ShaderWarmupTests : ScriptTest
{
    private const string Worker = "/ProgressiveShaderWarmup";

    private readonly ScalabilitySettings _settings;
    private readonly ShaderWarmupBase? _before;
    private readonly ShaderWarmupSVC _warmup = new();
    private readonly ShaderVariantCollection _large = Collection(100);
    private readonly ShaderVariantCollection _small = Collection(40);

    public ShaderWarmupTests()
    {
        _settings = QualitySettingsImpl._scalability_settings!;
        (_before, _settings.shaderWarmup) = (_settings.shaderWarmup, _warmup);
        // _large stands in both groups, next to a null and an empty collection, so a run has to
        // pass over gaps and over work already done.
        _warmup.shaderVariantCollections = [new() { collections = [_large, null, Collection(0)] }, new() { collections = [_small, _large] }];
    }

    private (int, int, bool) State => (_large.WarmedUpVariantCount, _small.WarmedUpVariantCount, ShaderWarmup.IsRunning);

    public override void Dispose()
    {
        _settings.shaderWarmup = _before;
        base.Dispose();
    }

    [Fact]
    public void A_run_does_a_little_in_each_frame_and_ends()
    {
        ShaderWarmup.Start();
        var states = new List<(int, int, bool)> { State };
        for (int frame = 0; frame < 3; frame++)
        {
            RunFrames(1);
            states.Add(State);
        }

        // Start itself warms the first 50 variants; the next frame completes the 100, the one
        // after adds the 40 small ones, and one more only ends the run.
        Assert.Equal([(50, 0, true), (100, 0, true), (100, 40, true), (100, 40, false)], states);
        // With "progress: " cut out, the percentage and "finished!" both become the third word.
        // The seven words belong to two groups, each reported from 0.0% to its own end.
        Assert.Equal(["0.0%", "50.0%", "100.0%", "finished!", "0.0%", "100.0%", "finished!"], EngineLog.Lines
            .Where(line => line.Message.StartsWith("Shader warmup")).Select(line => line.Message.Replace("progress: ", "").Split(' ')[2]));
        Assert.True(GameObject.Find(Worker) == null);

        ShaderWarmup.Start();
        Assert.False(ShaderWarmup.IsRunning);
    }

    [Theory]
    [InlineData("stopped", 50, 0)]
    [InlineData("worker destroyed", 50, 0)]
    [InlineData("started again", 100, 40)]
    [InlineData("collection fails", 51, 40)]
    [InlineData("collection destroyed", 100, 0)]
    public void A_run_ends_whatever_happens_to_it(string mishap, int large, int small)
    {
        ShaderWarmup.Start();
        // Start has already warmed 50 variants when the mishap strikes, so 50 is the count of a
        // run that stops there. Index 50 is the next entry due: it fails, is still counted (51),
        // and the run goes on to _small.
        Action happen = mishap switch
        {
            "stopped" => ShaderWarmup.Stop,
            "worker destroyed" => () => EngineObject.DestroyImmediate(GameObject.Find(Worker)),
            "started again" => ShaderWarmup.Start,
            "collection fails" => () => _large.Variants[50] = null!,
            _ => () => EngineObject.DestroyImmediate(_small),
        };
        happen();
        RunFrames(6);

        Assert.Equal((large, small, false), State);
        Assert.True(GameObject.Find(Worker) == null);
        Assert.Equal(mishap == "collection fails" ? 1 : 0, TakeErrors().Count(error => error.StartsWith("WarmUpProgressively exception: ")));
    }

    [Fact]
    public void Without_a_warm_up_the_requests_do_nothing()
    {
        _settings.shaderWarmup = null;
        ShaderWarmup.Start();
        Assert.Equal((true, false, "ShaderWarmup is null"), (ShaderWarmup.IsSupported, ShaderWarmup.IsRunning, EngineLog.Lines[^1].Message));
        Call.To(MethodSigCS.SVC_Bridge).With(SVCSig.SetRecordTag).Send();
        Call.To(MethodSigCS.SVC_Bridge).With(SVCSig.Invalid).Send();
        Assert.Equal(["[Tamber] request<Invalid> is not permitted!"], TakeErrors());
    }

    [Fact]
    public void The_synchronous_run_does_everything_at_once()
    {
        _settings.WarmupShaderSync();
        Assert.Equal((100, 40, false), State);
    }

    [Fact]
    public void The_shipped_warm_up_names_only_shaders_that_exist()
    {
        AssetHandle<ShaderWarmupSVC> shipped = AssetSystem.LoadNow<ShaderWarmupSVC>("Settings/ShaderWarmup");
        shipped.Result!.Warmup();
        Assert.All(shipped.Result.shaderVariantCollections.Single().collections, collection => Assert.True(collection!.WarmedUpVariantCount > 0));
        // An unknown shader still counts as warmed, so the counts above cannot expose a wrong
        // name; the warning it logs can.
        Assert.DoesNotContain(EngineLog.Lines, line => line.Level == LogLevel.Warning);
        shipped.Release();
    }

    /// <summary>Variants of no shader: each is a warning and counts as done.</summary>
    private static ShaderVariantCollection Collection(int variants) =>
        new() { Variants = [.. Enumerable.Range(0, variants).Select(_ => new ShaderVariantEntry { Shader = "none" })] };
}
