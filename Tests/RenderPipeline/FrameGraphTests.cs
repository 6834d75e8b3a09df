/*
 * Checks the frame graph's culling, texture lifetimes, fences between queues and recovery after
 * failures. Each pass is added with a callback that declares what it creates, produces and
 * consumes, and may have another that runs with the pass. Resources travel between the
 * declarations in captured variables, so the declarations must run in the order in which they are
 * added. Results are read from the harness's text report, from the passes themselves or from the
 * texture pool.
 */
using Drovan.Rendering;
using Engine.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class FrameGraphTests : IDisposable
{
    private readonly GraphHarness _graph = new();

    public void Dispose() => _graph.Dispose();

    [Fact]
    public void Only_what_a_kept_pass_needs_runs_and_textures_live_from_creator_to_last_reader()
    {
        TextureResource shared = null!;
        TextureResource picture = null!;
        TextureResource unread = null!;
        // The flag keeps this pass although it writes nothing, so _Shared is taken here already
        // and not at its first writer.
        _graph.Add("make", b => shared = b.CreateTexture(GraphHarness.Texture(), "_Shared", optimized: false), flag: FGPassFlag.NeverCull);
        _graph.Add("P1", b => b.ProduceResource(shared));
        // P2 writes _Shared without reading it, so nothing of P1's result is left to need and P1
        // is culled.
        _graph.Add("P2", b =>
        {
            b.ProduceResource(shared);
            picture = b.CreateTexture(GraphHarness.Texture(), "_Picture", optimized: false);
            b.ProduceResource(picture);
            unread = b.CreateTexture(GraphHarness.Texture(), "_Unread", optimized: true);
        });
        // ConsumeResource returns its argument, so this declares the same read twice; the texture
        // must still be returned just once.
        _graph.Add("reader", b => b.ConsumeResource(b.ConsumeResource(shared)), flag: FGPassFlag.NeverCull);
        // FeatureControl keeps a pass that writes nothing, as NeverCull does. The pass "unneeded"
        // has neither flag and is culled, so _Picture lives until "last use".
        _graph.Add("first use", b => b.ConsumeResource(picture), flag: FGPassFlag.FeatureControl);
        _graph.Add("unneeded", b => b.ConsumeResource(picture));
        _graph.Add("last use", b => b.ConsumeResource(picture), flag: FGPassFlag.NeverCull);

        Assert.Equal(
            """
            frame 0, 7 passes
               0  make: runs
                   takes _Shared (64x32 Rgba8UNorm)
               1  P1: culled
               2  P2: runs
                   takes _Picture (64x32 Rgba8UNorm)
               3  reader: runs
                   returns _Shared (64x32 Rgba8UNorm)
               4  first use: runs
               5  unneeded: culled
               6  last use: runs
                   returns _Picture (64x32 Rgba8UNorm)

            """,
            _graph.Run());
        Assert.False(unread.created);
    }

    [Fact]
    public void A_writer_that_also_reads_keeps_the_writer_before_it()
    {
        TextureResource target = null!;
        _graph.Add("create", b => target = b.CreateTexture(GraphHarness.Texture(), "_Target", optimized: false));
        _graph.Add("P1", b => b.ProduceResource(target));
        // P2 reads what it writes over, so here P1's result is needed, unlike in the test above.
        _graph.Add("P2", b => b.ProduceResource(b.ConsumeResource(target)));
        _graph.Add("end", b => b.ConsumeResource(target), flag: FGPassFlag.NeverCull);

        string report = _graph.Run();

        Assert.Contains("P1: runs", report);
        Assert.Contains("create: culled", report); // it writes nothing: the texture is never backed
    }

    [Fact]
    public void Each_queue_waits_once_for_the_latest_pass_of_the_other()
    {
        FrameGraphPass[] passes = [];
        TextureResource a = null!;
        TextureResource b = null!;
        TextureResource computed = null!;
        _graph.Add("draw a", g => a = g.ProduceResource(g.CreateTexture(GraphHarness.Texture(), "_A", false)));
        _graph.Add("draw b", g => b = g.ProduceResource(g.CreateTexture(GraphHarness.Texture(), "_B", false)));
        _graph.Add("compute", g =>
        {
            g.ConsumeResource(a);
            g.ConsumeResource(b);
            computed = g.ProduceResource(g.CreateTexture(GraphHarness.Texture(), "_C", false));
        }, flag: FGPassFlag.NeverCull | FGPassFlag.AsyncCompute);
        _graph.Add("compute more", g => g.ConsumeResource(a), flag: FGPassFlag.NeverCull | FGPassFlag.AsyncCompute);
        _graph.Add("use", g => g.ConsumeResource(computed), _ => passes = [.. _graph.Graph.Passes], FGPassFlag.NeverCull);
        _graph.Graph.ExecuteRenderGraph();

        // Pass 2 reads from passes 0 and 1 and waits for the later, 1. Pass 3 reads from pass 0,
        // which that wait already covers, so it has -1. Pass 4 is back on the other queue and
        // waits for 2. Only the passes waited for, 1 and 2, set a fence.
        Assert.Equal([-1, -1, 1, -1, 2], passes.Select(p => p.waitFencePassIndex));
        Assert.Equal([false, true, true, false, false], passes.Select(p => p.needSetFence));
        _graph.Graph.Clear();
    }

    [Fact]
    public void A_pass_that_throws_loses_no_textures_and_the_next_good_frame_is_whole()
    {
        // Many failures in a row, so that even one texture lost per frame would show in the pool's
        // count.
        for (int frame = 0; frame < 100; frame++)
        {
            RecordFrame(fails: true);
            Assert.Throws<InvalidOperationException>(_graph.Graph.ExecuteRenderGraph);
            _graph.Begin();
        }
        int afterFailures = FrameGraph.texturePool.Count;
        RecordFrame(fails: false);
        string report = _graph.Run();

        Assert.Equal(2, afterFailures);
        // The good frame took the two pooled textures and gave them back; a third would mean that
        // one was not reused.
        Assert.Equal(2, FrameGraph.texturePool.Count);
        Assert.Contains("user: runs\n       returns _First (64x32 Rgba8UNorm)\n       returns _Second", report);
        Assert.True(SamplerStack.IsEmpty());
    }

    [Fact]
    public void A_frame_that_broke_while_cameras_were_recorded_leaves_nothing_behind()
    {
        _graph.Add("left over", flag: FGPassFlag.NeverCull);
        SamplerStack.Push("left open");
        // Begin has to drop both the recorded pass and the open sample. The frame number goes on
        // to 1, while passes count from 0 again.
        _graph.Begin();
        _graph.Add("new", flag: FGPassFlag.NeverCull);

        Assert.Equal("frame 1, 1 passes\n   0  new: runs\n", _graph.Run());
    }

    private void RecordFrame(bool fails)
    {
        TextureResource first = null!;
        TextureResource second = null!;
        _graph.Add("maker", b =>
        {
            first = b.ProduceResource(b.CreateTexture(GraphHarness.Texture(), "_First", false));
            second = b.ProduceResource(b.CreateTexture(GraphHarness.Texture(), "_Second", false));
        });
        // It reads and rewrites _First, which "user" needs, so it is not culled. When it throws,
        // both textures are in use, as their last reader has yet to run.
        _graph.Add("breaker", b => b.ProduceResource(b.ConsumeResource(first)), _ =>
        {
            if (fails)
                throw new InvalidOperationException("This pass fails.");
        });
        _graph.Add("user", b =>
        {
            b.ConsumeResource(first);
            b.ConsumeResource(second);
        }, flag: FGPassFlag.NeverCull);
    }
}
