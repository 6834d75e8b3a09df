/*
 * Connects the engine's subsystems to the main loop, the asset readers and a few events when the
 * module is initialised. Start first ties the main-thread queue to the running thread, then
 * registers the per-frame work, then the file readers, and last the handlers for resizing and
 * quitting. It mostly hands over delegates, which the loop, the asset code and the events call
 * later.
 */
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Engine.Jobs;
using Engine.Particles;
using Engine.PhysicsCore;
using Engine.Rendering;
using Engine.UI;

namespace Engine;

/// <summary>Joins the areas to the core, which names none of them, before any other code of the engine runs.</summary>
internal static class Areas
{
    /// <summary>
    /// The runtime calls this itself, so it must stay static, without parameters or result.
    /// </summary>
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "Every program that touches the engine needs all of it, in this order.")]
    internal static void Start()
    {
        MainThreadQueue.BelongToThisThread();
        AddLoopWork();
        AddContent();
        Screen.Resized += CanvasUpdates.FitToScreen;
        App.Quitting += GameEnd.Tell;
        App.Quitting += Bundles.ForgetDownloads;
    }

    /// <summary>Within a phase the work is done in the order of these lines.</summary>
    private static void AddLoopWork()
    {
        // A lambda, so that the elapsed time is read at each run and not once at registration.
        MainLoop.Add(LoopPhase.Events, static () => Input.NextFrame(MainLoop.Elapsed));

        MainLoop.Add(LoopPhase.EarlyUpdate, LoadSlices.RunSlice);
        // Comes after RunSlice: a scene whose file finishes reading in this frame's slice can then
        // be ready at once, and its objects appear before the physics step below.
        MainLoop.Add(LoopPhase.EarlyUpdate, SceneManager.RunOperations);
        MainLoop.Add(LoopPhase.EarlyUpdate, static () => PhysicsWorld.StepIn(SimulationMode.Update, Time.DeltaTime));

        MainLoop.Add(LoopPhase.PhysicsStep, static () => PhysicsWorld.StepIn(SimulationMode.FixedUpdate, Time.FixedDeltaTime));

        MainLoop.Add(LoopPhase.Animation, Navigation.Crowd.Update);

        MainLoop.Add(LoopPhase.Animation, ClipPlayer.RunAll);
        MainLoop.Add(LoopPhase.Animation, ColorFades.Advance);

        MainLoop.Add(LoopPhase.PreRender, Effects.Advance);
        MainLoop.Add(LoopPhase.PreRender, CanvasUpdates.Run);
        MainLoop.Add(LoopPhase.PreRender, TextMesh.RebuildDirty);
        MainLoop.Add(LoopPhase.PreRender, static () => Camera.TrackMotion(Time.DeltaTime));

        MainLoop.Add(LoopPhase.Render, Graphics.DrawFrame);
        // An event handler, not loop work: it runs when FrameFinished is raised, whatever its
        // place among these lines.
        RenderPipelineHost.FrameFinished += OverlayDrawing.Draw;

        MainLoop.Add(LoopPhase.EndOfFrame, FrameMemory.Reset);
    }

    private static void AddContent()
    {
        // SceneManager.FinishLoad casts the main asset of such a file to SceneContent, so this
        // reader has to deliver one.
        AssetReaders.Add(ObjectFiles.ReadScene, SceneManager.FileExtension);
        AssetReaders.Add(ObjectFiles.ReadTemplate, ".template");
        AssetReaders.Add(ObjectFiles.ReadSettings, ".asset");
        AssetReaders.Add(AssetReaders.ReadText, ".txt", ".bytes", ".json", ".csv");
        AssetReaders.Add(ShaderFiles.Read, ".shader");
        AssetReaders.Add(TextureFiles.ReadPicture, ".png", ".jpg");
        AssetReaders.Add(TextureFiles.ReadSettings, ".texture");
        AssetReaders.Add(MaterialFiles.Read, ".material");
        AssetReaders.Add(ModelFiles.Read, ".glb", ".gltf");
        AssetReaders.Add(FontFiles.Read, ".ttf", ".otf", ".ttc");
        AssetReaders.Add(VideoClip.Read, ".webp");

        AssetReaders.AddNamed(Shader.Find);
        AssetReaders.AddNamed(ComputeShader.Find);
        StoredMembers.AddingMembers += VolumeComponent.AddParameters;
        LightingPlan.Describe(typeof(SceneLighting));
    }
}
