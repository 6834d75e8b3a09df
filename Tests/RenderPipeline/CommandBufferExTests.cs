/*
 * Checks what CommandBufferEx records for binds, copies, samples and global textures, by reading
 * the lines that its inner command buffer lists. Each test gets a pooled buffer and three small
 * textures, and the constructor calls RenderTargetComparer.Init so that no target counts as bound
 * or used yet. The tests change static state such as the device's capabilities, the dynamic
 * resolution handler and the sampler stack; Dispose puts that back before the buffer returns to
 * the pool.
 */
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class CommandBufferExTests : IDisposable
{
    private readonly CommandBufferEx _cmd = CommandBufferExPool.Get();
    private readonly GraphicsCapabilities _device = GraphicsCapabilities.Current;
    private readonly TextureResource _a = Resource("A");
    private readonly TextureResource _b = Resource("B");
    private readonly TextureResource _depth = Resource("Depth");

    public CommandBufferExTests() => RenderTargetComparer.Init();

    public void Dispose()
    {
        GraphicsCapabilities.Current = _device;
        CustomDynamicResolutionHandler.instance.Reset();
        SamplerStack.DropAll();
        CommandBufferExPool.Release(_cmd);
    }

    /// <summary>
    /// Steps are parted by spaces and expected binds by bars; each word of a bind must occur in its
    /// recorded line. On OpenGLCore "A B A" gives three binds: A and B are new and say DontCare,
    /// while the second A already has contents and says Load.
    /// </summary>
    [Theory]
    [InlineData(GraphicsApi.OpenGLCore, "A A", "A DontCare")] // the second bind is dropped
    [InlineData(GraphicsApi.Vulkan, "A B A", "A Load|B Load|A Load")]
    [InlineData(GraphicsApi.OpenGLCore, "A B A", "A DontCare|B DontCare|A Load")]
    [InlineData(GraphicsApi.OpenGLCore, "A+D A+D A", "A DontCare Depth|A Load")]
    [InlineData(GraphicsApi.OpenGLCore, "A =B A", "A DontCare|B Clear|A Load")] // a bind by identifier counts too
    [InlineData(GraphicsApi.OpenGLCore, "A reset A", "A DontCare|A Load")]
    [InlineData(GraphicsApi.OpenGLCore, "A frame A", "A DontCare|A DontCare")]
    public void Repeated_binds_are_dropped_and_used_targets_are_loaded(GraphicsApi api, string steps, string expected)
    {
        GraphicsCapabilities.Current = _device with { Api = api };
        foreach (string step in steps.Split(' '))
        {
            switch (step)
            {
                case "A+D":
                    _cmd.SetRenderTarget(_a, _depth);
                    break;
                case "=B":
                    _cmd.SetRenderTargetIdentifier(_b, LoadAction.Clear, StoreAction.Store);
                    break;
                case "reset":
                    // Reset forgets which target is bound but not that A was used: the next A is
                    // recorded again, with Load.
                    RenderTargetComparer.Reset();
                    break;
                case "frame":
                    // Init also forgets the use, as between frames, so A starts with DontCare once
                    // more.
                    RenderTargetComparer.Init();
                    break;
                default:
                    _cmd.SetRenderTarget(step == "A" ? _a : _b);
                    break;
            }
        }

        string[] binds = expected.Split('|');
        // The count is compared first because Zip stops at the shorter list and would hide a
        // missing or extra bind.
        Assert.Equal(binds.Length, _cmd.cmd.Count);
        foreach ((string line, string bind) in _cmd.cmd.List().Zip(binds))
            Assert.All(bind.Split(' '), part => Assert.Contains(part, line));
    }

    [Theory]
    [InlineData("kernel")]
    [InlineData("copy")]
    [InlineData("copy of a level")]
    [InlineData("resolve")]
    public void A_target_that_was_filled_without_a_bind_is_loaded(string way)
    {
        // On this API a first bind of an unused target says DontCare, so a Load at the end can
        // come only from the way in which _a was filled.
        GraphicsCapabilities.Current = _device with { Api = GraphicsApi.OpenGLCore };
        if (way == "kernel")
            _cmd.SetComputeTextureParam(ComputeShader.Find("Drovan/TemporalUpscale")!, 1, "SceneColorOutputRW", _a);
        else if (way == "copy")
            _cmd.CopyTexture(_b, _a);
        else if (way == "resolve")
            _cmd.ResolveAntiAliasedSurface(_b, _a);
        else
            _cmd.CopyTexture(_b, 0, 0, _a, 0, 0);
        _cmd.SetRenderTarget(_a);
        Assert.DoesNotContain("DontCare", _cmd.cmd.List().Last());
    }

    [Fact]
    public void A_sample_that_is_not_the_innermost_is_refused_and_early_submission_reopens_all()
    {
        _cmd.BeginSample("outer");
        _cmd.BeginSample("inner");
        // The refused call must leave both samples open, since the early submission below still
        // has to close and reopen them.
        Assert.Equal("Sampler does not match", Assert.Throws<InvalidOperationException>(() => _cmd.EndSample("outer")).Message);
        // Empties the recorded commands but not the stack of open samples, so the list checked
        // below begins with the early submission.
        _cmd.Clear();

        // Closes the open samples from the inside out without forgetting them; the next call opens
        // them again from the outside in, which keeps the nesting right.
        _cmd.EndSampleEarlySubmit();
        _cmd.BeginSampleEarlySubmit();
        _cmd.EndSample("inner");
        _cmd.EndSample("outer");

        Assert.Equal(
            ["EndSample inner", "EndSample outer", "BeginSample outer", "BeginSample inner", "EndSample inner", "EndSample outer"],
            _cmd.cmd.List().Select(line => line.Replace(" { }", "")));
    }

    [Fact]
    public void Textures_without_backing_are_not_bound_and_scales_go_only_to_companions()
    {
        // This resource has an id but no texture, so the call records nothing.
        var culled = new TextureResource { id = new PropertyID(Shader.PropertyToId("_Culled")) };
        _cmd.SetGlobalTexture("_Tested", culled);
        Assert.Equal(0, _cmd.cmd.Count);

        _a.DynamicResScale = 0.75f;
        // For this id one command is recorded, the texture alone. For the name used below, the
        // scale is written as well, as the last command.
        _cmd.SetDynamicTexture(Shader.PropertyToId("_WithoutCompanion"), _a);
        Assert.Equal(1, _cmd.cmd.Count);
        _cmd.SetDynamicTexture("_WithCompanion", _a);
        Assert.Contains("_WithCompanion_dynamicScale", _cmd.cmd.List()[^1]);
        Assert.EndsWith("= 0.75", _cmd.cmd.List()[^1]);
    }

    [Fact]
    public void A_pass_draws_into_the_scaled_part_of_its_targets()
    {
        var settings = new DynamicResolutionSettings { enabled = true, forceResolution = true, forcedPercentage = 50 };
        // Half of 1920 x 1080 is the 960 x 540 expected below. The share takes effect only with
        // isBase set.
        CustomDynamicResolutionHandler.instance.Update(settings, new Vector2Int(1920, 1080), isBase: true);
        var colors = new IndexArray<int>(1);
        var target = new TargetInfo
        {
            renderPassDescriptor = new RenderPassDescriptor(1920, 1080, 1, _depth),
            resources = [_a, _depth],
            colorIndices = colors,
            depthIndex = 1,
        };
        _cmd.SetActiveRenderTargetAndDynamicViewport(target);

        Assert.Contains("Width = 960, Height = 540", _cmd.cmd.List()[^1]);
        // The call also notes the share on colour and depth alike, which is the value that
        // SetDynamicTexture passes on.
        Assert.Equal((0.5f, 0.5f), (_a.DynamicResScale, _depth.DynamicResScale));
    }

    [Fact]
    public void A_buffer_of_the_compute_queue_stays_one_when_it_is_cleared()
    {
        CommandBufferEx buffer = CommandBufferExPool.Get(isAsyncCompute: true);
        buffer.Clear();
        buffer.Clear();
        Assert.Equal(CommandBufferExecutionFlags.AsyncCompute, buffer.cmd.ExecutionFlags);
        // Releasing takes the compute mark off, so that the pool can hand the buffer out for
        // ordinary work.
        CommandBufferExPool.Release(buffer);
        Assert.False(buffer.isAsyncCompute);
    }

    /// <summary>
    /// Builds a resource that already has its texture and is marked as created, since no frame
    /// graph runs here to back it. The texture carries the name too, for the recorded lines.
    /// </summary>
    private static TextureResource Resource(string name)
    {
        var texture = new RenderTexture(new RenderTextureDescriptor(8, 8, GraphicsFormat.Rgba8UNorm)) { Name = name };
        return new TextureResource { texture = texture, created = true, name = name };
    }
}
