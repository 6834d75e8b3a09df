/*
 * Tests the bookkeeping between projectors and draw calls: clamped settings and their events,
 * versioned handles, chunks sorted by material, culled and packed matrices, allocations in a
 * frame, and how the render features switch one another. Bodies that need the engine go through
 * graphics.Run and use a stage from DecalStage. A test that looks into the shared entity manager
 * takes a Storage before it adds projectors; the using declarations then let go in reverse order,
 * the stage last.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Lighting;
using Tests.Rendering;
using Xunit;
using static Tests.Decals.DecalStage;

namespace Tests.Decals;

/// <summary>What happens between a projector and the draws, without looking at pictures.</summary>
public sealed class DecalStorageTests(GraphicsThread graphics)
{
    [Fact]
    public void Settings_are_clamped_and_announced_while_the_projector_is_enabled() => graphics.Run(() =>
    {
        using LitStage stage = Make(DecalTechnique.Invalid);
        DecalProjector decal = stage.Pipeline.Make<DecalProjector>();
        (decal.drawDistance, decal.fadeScale, decal.fadeFactor) = (-5, 1.5f, -1);
        (decal.startAngleFade, decal.endAngleFade, decal.startAngleFade) = (60, 30, 120);
        // An end of 30 below the start of 60 is lifted to 60, while the later start of 120 leaves
        // the end alone, so the start may lie above the end.
        Assert.Equal((0, 1, 0, 120, 60), (decal.drawDistance, decal.fadeScale, decal.fadeFactor, decal.startAngleFade, decal.endAngleFade));
        Assert.False(decal.IsValid());

        string heard = "";
        DecalProjector.DecalProjectorAction property = _ => heard += "p", material = _ => heard += "m";
        // The events are static, so the handlers would outlive the test if they were not taken off
        // again below.
        DecalProjector.onDecalPropertyChange += property;
        DecalProjector.onDecalMaterialChange += material;
        decal.material = Paint(Red);
        decal.material = decal.material;
        decal.renderingLayerMask = 4;
        decal.Enabled = false;
        decal.material = Paint(Blue);
        decal.Enabled = true;
        Authoring.ValuesEdited(decal);
        DecalProjector.onDecalPropertyChange -= property;
        DecalProjector.onDecalMaterialChange -= material;
        // The first material gives m and the mask gives p. Assigning the same material again is
        // silent, and so is a new one while disabled; enabling and the edit together add one p.
        Assert.Equal("mpp", heard);
        Assert.True(decal.IsValid());
    });

    [Fact]
    public void Freed_handles_come_back_oldest_first_in_a_new_version()
    {
        var indexer = new DecalEntityIndexer();
        DecalEntity[] first = [.. Enumerable.Range(0, 3).Select(i => indexer.CreateDecalEntity(i, 0))];
        indexer.DestroyDecalEntity(first[2]);
        indexer.DestroyDecalEntity(first[0]);
        // Slots 2 and 0 return in the order they were freed, with version 3 where a fresh slot has
        // 1. No freed slot is left for the third call, which opens slot 3.
        Assert.Equal([new(2, 3), new(0, 3), new DecalEntity(3, 1)], Enumerable.Range(0, 3).Select(i => indexer.CreateDecalEntity(i, 0)));
        // Only first[1] was never destroyed. Slots 0 and 2 are in use again, but under version 3,
        // so their old handles fail. The default handle has version 0, and a negative slot must
        // give false, not an exception.
        Assert.Equal([false, true, false, false, false], first.Concat([default, new(-1, 1)]).Select(indexer.IsValid));
    }

    [Fact]
    public void A_handle_counts_only_for_its_own_projector() => graphics.Run(() =>
    {
        using LitStage stage = Make(DecalTechnique.ScreenSpace);
        using var storage = new Storage();
        DecalProjector owner = stage.AddDecal(Paint(Red), Vector3.Zero), thief = stage.AddDecal(owner.material, Vector3.Zero);
        thief.Enabled = false;
        // The copied handle is a live one, but the owner's. Enabling and disabling the thief with
        // it must not free the owner's place.
        thief.decalEntity = owner.decalEntity;
        thief.Enabled = true;
        thief.Enabled = false;
        Assert.True(storage.Entities.Holds(owner));
    });

    /// <summary>Against a plain way: each decal worked out by itself from its projector.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Through_random_changes_the_draws_hold_the_decals_that_the_camera_can_see(bool culls) => graphics.Run(() =>
    {
        using LitStage stage = Make(DecalTechnique.Invalid);
        using var storage = new Storage();
        using var manager = new DecalProjectorManager();
        manager.Initialize(DecalTechnique.DBuffer, 1000, culls);
        // The fixed seed gives both cases the same changes, so a failure can be repeated.
        var random = new Random(7);
        // Each component lies between -reach and reach. Around(1) plus 1.5 thus keeps scales
        // within 0.5 to 2.5, and plus 2 keeps sizes within 1 to 3, so no box is flat or mirrored.
        Vector3 Around(float reach) => (new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * 2 - Vector3.One) * reach;
        // The draw orders all differ, so the sorted list expected below has a single right order.
        Material[] materials = [Paint(Red, 2), Paint(Red, -1), Paint(Red), Paint(Red, 1)];
        materials[3].EnableInstancing = false;
        var decals = new List<DecalProjector>();
        Plane[] view = new Plane[6];
        // Once is enough, as nothing in this test moves the camera.
        Projections.FrustumPlanes(stage.Camera.WorldToCamera * stage.Camera.Projection, view);

        for (int round = 0; round < 150; round++)
        {
            decals.Add(stage.AddDecal(materials[random.Next(4)], Around(15)));
            for (int change = 0; change < 6; change++)
            {
                DecalProjector decal = decals[random.Next(decals.Count)];
                // Random values are drawn inside the lambdas, so only the chosen change uses them
                // up. One move in five asks for a NaN position; a NaN distance fails the
                // comparison in AssertPacked, so such a decal is expected to be missing from the
                // draws.
                Action[] changes =
                [
                    () => decal.Enabled = !decal.Enabled,
                    () => decal.material = materials[random.Next(4)],
                    () => decal.Transform.Position = random.Next(5) > 0 ? Around(15) : new Vector3(float.NaN),
                    () => decal.Transform.Rotation = Rotation.FromEuler(Around(180)),
                    () => decal.Transform.LocalScale = Around(1) + new Vector3(1.5f),
                    () => (decal.scaleMode, decal.pivot, decal.size) = ((DecalScaleMode)random.Next(2), Around(1), Around(1) + new Vector3(2)),
                ];
                changes[random.Next(changes.Length)]();
            }
            // After rounds 39, 79 and 119 one material loses all its enabled decals at once, and
            // its chunk must be gone by the check below.
            if (round % 40 == 39)
                decals.FindAll(decal => decal.material == materials[1]).ForEach(static decal => decal.Enabled = false);
            manager.OnCameraPreCull(new CameraData { camera = stage.Camera }, 18);

            DecalEntityManager entities = storage.Entities;
            Material[] inUse = [.. decals.Where(static decal => decal.Enabled).Select(static decal => decal.material!).Distinct()];
            Assert.Equal(inUse.OrderBy(static m => m.GetInteger(Shader.PropertyToId("_DrawOrder"))), entities.entityChunks.Select(static c => c.material));
            Assert.All(decals, decal => Assert.Equal(decal.Enabled, entities.Holds(decal)));
            for (int i = 0; i < entities.chunkCount; i++)
                AssertPacked(entities.entityChunks[i], entities.drawCallChunks[i]);
        }

        void AssertPacked(DecalEntityChunk chunk, DecalDrawCallChunk draws)
        {
            // The matrices give this corner where Place gives (0.5, 0.5, 0.5): the axes of a
            // decal's matrix are not those of its projector.
            var corner = new Vector3(0.5f, -0.5f, 0.5f);
            int drawn = 0;
            foreach (DecalProjector decal in chunk.decalProjectors.AsSpan(0, chunk.count))
            {
                Vector3 Place(Vector3 local) =>
                    decal.Transform.Position + Vector3.Transform((decal.pivot + local * decal.size) * decal.effectiveScale, decal.Transform.Rotation);
                Vector3 middle = Place(Vector3.Zero), far = Place(new Vector3(0.5f));
                // Half the diagonal, so a sphere around the whole box. A size of 2 at scale 1
                // gives about 1.73, and the decal counts up to 19.73 from the camera.
                float radius = Vector3.Distance(middle, far);
                // The view matters only for instanced materials; the one without instancing is
                // expected to keep decals outside it. A sphere is out once it lies wholly behind
                // one plane.
                bool isCulled = culls && chunk.material.EnableInstancing && view.Any(plane => Plane.DotCoordinate(plane, middle) < -radius);
                // The index advances only for decals that should be drawn, so the matrices must
                // follow the chunk's order without gaps.
                if (!isCulled && Vector3.Distance(middle, stage.Camera.Transform.Position) <= 18 + radius)
                    Assert.InRange(Vector3.Distance(far, Vector3.Transform(corner, draws.decalToWorlds[drawn++])), 0, 0.001f);
            }
            // With everything culled there may be no sub call at all, which counts as zero.
            Assert.Equal(drawn, draws.subCallCount > 0 ? draws.subCalls[0].end : 0);
        }
    });

    [Theory]
    [InlineData(DecalTechnique.DBuffer)]
    [InlineData(DecalTechnique.ScreenSpace)]
    public void Frames_with_moving_decals_allocate_nothing_more_than_those_without(DecalTechnique technique) => graphics.Run(() =>
    {
        using LitStage stage = Make(technique, 16, 16);
        // Measured before any decal exists, since it is the limit for the second measurement.
        long without = Allocated(null);
        Material instanced = Paint(Red), single = Paint(Blue);
        single.EnableInstancing = false;
        // Three decals draw singly and 257 share the instanced material, so both ways of drawing
        // are measured. The one that moves, decals[5], is instanced.
        DecalProjector[] decals = [.. Enumerable.Range(0, 260).Select(i => stage.AddDecal(i < 3 ? single : instanced, Vector3.Zero, 0.1f))];
        Assert.InRange(Allocated(decals[5].Transform), 0, without);

        // The least of some frames: pools fill at first, and the workers' timing decides how far.
        static long Allocated(Transform? moved) => Enumerable.Range(0, 12).Min(frame =>
        {
            // Read inside the lambda, so the cost of LINQ and the closure stays out. Allocations
            // on other threads are not counted.
            long before = GC.GetAllocatedBytesForCurrentThread();
            moved.Alive()?.Position = new Vector3(frame, 0, 0);
            RenderPipelineHost.RenderFrame();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        });
    });

    [Fact]
    public void The_DBuffer_brings_the_prepass_and_the_techniques_exclude_each_other() => graphics.Run(() =>
    {
        using LitStage stage = Make(DecalTechnique.ScreenSpace);
        FrameGraphRendererData renderer = stage.Renderer;
        RenderPipelineHost.RenderFrame();
        // Called on the renderer directly, because Use sets all three features itself and would
        // hide whether one switches another.
        renderer.EnableRenderFeature<DBufferRenderFeature>();
        Assert.Equal((true, false), (renderer.GetFeatureStatus<DepthPrepassFeature>(), renderer.GetFeatureStatus<ScreenSpaceDecalFeature>()));
        renderer.EnableRenderFeature<ScreenSpaceDecalFeature>();
        Assert.False(renderer.GetFeatureStatus<DBufferRenderFeature>());
    });

    /// <summary>
    /// Holds the shared entity manager for the length of a test. Each Get is paired with one
    /// Release of the same instance, so it belongs in a using declaration.
    /// </summary>
    private sealed class Storage : IDisposable
    {
        internal DecalEntityManager Entities { get; } = DecalProjectorManager.sharedDecalEntityManager.Get();

        public void Dispose() => DecalProjectorManager.sharedDecalEntityManager.Release(Entities);
    }
}
