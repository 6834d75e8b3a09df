/*
 * Renders with as little as possible between the culling and the device. The asset creates the
 * pipeline, whose Render goes through the cameras: it culls, hands the light to the shaders,
 * clears the target and draws. The context is submitted once, after the last camera.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Benchmarks;

/// <summary>Draws the opaque objects straight into the window's picture: the engine's own cost, without a render pipeline.</summary>
internal sealed class PlainPipelineAsset : RenderPipelineAsset
{
    protected override RenderPipeline CreatePipeline() => new PlainPipeline();
}

internal sealed class PlainPipeline : RenderPipeline
{
    private static readonly int Position = Shader.PropertyToId("_MainLightPosition");
    private static readonly int LightColor = Shader.PropertyToId("_MainLightColor");

    protected override void Render(RenderContext context, List<Camera> cameras)
    {
        foreach (Camera camera in cameras)
        {
            // A camera without culling parameters is skipped whole, its clearing included.
            if (!CullingParameters.TryGet(camera, out CullingParameters parameters))
                continue;
            CullingResults results = context.Cull(parameters);
            // The scene needs a visible light, as the first one is taken for the main light.
            VisibleLight light = results.VisibleLights[0];
            // The third row is the light's forward axis, negated to point towards the light; w = 0
            // marks a direction. An unturned light gives (0, 0, -1, 0).
            Shader.SetGlobalVector(Position, new Vector4(-light.LocalToWorld.M31, -light.LocalToWorld.M32, -light.LocalToWorld.M33, 0));
            Shader.SetGlobalVector(LightColor, light.FinalColor.ToVector4());
            context.SetupCamera(camera);
            CommandBuffer commands = CommandBuffer.Get();
            commands.SetRenderTarget(BuiltinRenderTarget.CameraTarget);
            commands.ClearRenderTarget(ClearFlags.All, camera.BackgroundColor);
            context.Execute(commands);
            commands.Release();
            var drawing = new DrawingSettings(new ShaderTagId("Forward"), new SortingSettings(camera, SortingCriteria.CommonOpaque));
            context.DrawRenderers(results, drawing, new FilteringSettings(RenderQueueRange.Opaque));
        }
        context.Submit();
    }
}
