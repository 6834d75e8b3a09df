/*
 * Takes a recorded frame from declarations to commands. Setup lets the passes fill their resource
 * lists, and Compile turns these into dependencies, culling marks and the resources' producer and
 * consumer lists. Synchronize reads those lists to place waits between the graphics and compute
 * queues, and Execute then runs the surviving passes in list order. ExecuteRenderGraph keeps this
 * sequence, since each step works on what the one before has left in the passes and resources.
 */
namespace Drovan.Rendering;

public partial class FrameGraph
{
    private void Setup()
    {
        state = FrameGraphState.Setup;
        foreach (FrameGraphPass pass in passes)
            pass.ExecuteSetupFunction(context);
    }

    /// <summary>Finds the passes that run: those that are never culled, and all whose results one of these needs.</summary>
    private void Compile()
    {
        state = FrameGraphState.Compile;
        foreach (FrameGraphPass pass in passes)
            LinkToProducers(pass);

        stack.Clear();
        foreach (FrameGraphPass pass in passes)
        {
            if (pass.IsNeverCull)
                stack.Push(pass);
        }
        while (stack.TryPop(out FrameGraphPass? pass))
        {
            // The culling mark doubles as "not visited yet". If two live passes read what pass 1
            // writes, pass 1 is pushed twice, and the second pop ends here.
            if (!pass.isCulled)
                continue;
            pass.isCulled = false;
            foreach (FrameGraphPass dependency in pass.dependencies)
                stack.Push(dependency);
        }

        // Readers are entered after culling, so that the last consumer, which returns the memory
        // in ReleaseResources, is a pass that really runs.
        foreach (FrameGraphPass pass in passes)
        {
            if (pass.isCulled)
                continue;
            foreach (FrameGraphResource resource in pass.consumeResources)
                resource.consumers.Add(pass);
        }
    }

    private static void LinkToProducers(FrameGraphPass pass)
    {
        // Dispose does not reset this mark, so a record from the pool may still carry the last
        // frame's value.
        pass.isCulled = true;
        if (pass.IsFeatureControl)
            pass.passFlag |= FGPassFlag.NeverCull;
        // Reads before writes: a pass that does both depends on the writer before it, not on itself.
        foreach (FrameGraphResource resource in pass.consumeResources)
        {
            if (resource.lastProducer is { } producer && !pass.dependencies.Contains(producer))
                pass.dependencies.Add(producer);
        }
        foreach (FrameGraphResource resource in pass.produceResources)
            resource.producers.Add(pass);
    }

    /// <summary>
    /// Puts fences between the two queues. A queue that has waited for a pass does not wait again for it or for
    /// anything before it.
    /// </summary>
    private void Synchronize()
    {
        if (!HasLiveAsyncPass())
            return;
        int lastGraphicsPipeSync = -1;
        int lastComputePipeSync = -1;
        foreach (FrameGraphPass pass in passes)
        {
            if (pass.isCulled)
                continue;
            foreach (FrameGraphResource resource in pass.consumeResources)
            {
                int producer = GetLatestProducerPass(resource, pass.idx);
                if (producer < 0 || passes[producer].IsAsyncCompute == pass.IsAsyncCompute)
                    continue;
                // Picks the latest pass of the other queue that this queue has waited for. Say
                // graphics pass 5 reads from compute pass 2: the mark goes from -1 to 2. If
                // graphics pass 6 then reads from compute pass 1, no wait is added, as 1 <= 2.
                ref int lastSync = ref pass.IsAsyncCompute ? ref lastGraphicsPipeSync : ref lastComputePipeSync;
                if (producer <= lastSync)
                    continue;
                lastSync = producer;
                // Later hits in this loop have a higher index, so the one wait that remains covers
                // them all.
                pass.waitFencePassIndex = producer;
            }
            if (pass.waitFencePassIndex >= 0)
                passes[pass.waitFencePassIndex].needSetFence = true;
        }
    }

    private bool HasLiveAsyncPass()
    {
        foreach (FrameGraphPass pass in passes)
        {
            if (!pass.isCulled && pass.IsAsyncCompute)
                return true;
        }
        return false;
    }

    private static int GetLatestProducerPass(FrameGraphResource resource, int before)
    {
        int latest = -1;
        foreach (FrameGraphPass producer in resource.producers)
        {
            // LinkToProducers adds writers in list order, so no later entry can lie before the
            // reader.
            if (producer.idx >= before)
                break;
            latest = producer.idx;
        }
        return latest;
    }

    private void Execute()
    {
        state = FrameGraphState.Execute;
        Report?.BeginFrame(frame, passes.Count);
        for (int i = 0; i < passes.Count; i++)
        {
            FrameGraphPass pass = passes[i];
            context.SetCurrentPassAsync(pass.IsAsyncCompute);
            if (pass.isCulled)
            {
                pass.rendererPass?.OnPassCulled(context);
                Report?.AddCulled(pass);
                continue;
            }
            // Memory comes first, because the next steps bind and clear the targets.
            pass.CreateResources(context);
            Report?.BeginPass(pass, resources.currentResources);
            // The fence is already set: the awaited pass has a lower index and created it at the
            // end of its own run.
            pass.PreExecuteRenderFunction(context, pass.waitFencePassIndex >= 0 ? passes[pass.waitFencePassIndex].fence : default);
            if (pass is FrameGraphNativePass { IsInRenderPass: true })
                Report?.AddSubPass(context.NativeRenderPassDispatcher.RenderPassNumber, context.NativeRenderPassDispatcher.SubPassNumber);
            pass.ExecuteRenderFunction(context);
            pass.ReleaseResources();
            Report?.EndPass(resources.currentResources);
        }
    }
}
