/*
 * Renders a small scene through the whole path of a camera and checks single pixels for the right
 * side up and for plausible light. The scene is a ground plane and a row of five objects, each
 * with a shader of its own. Culling gives the results, the context records clear, opaque objects
 * and sky in that order, and only after the submit is the picture read. The trait has it run on
 * the layered device too.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Rendering;

[Trait(LayeredDevice.Trait, LayeredDevice.Too)]
public sealed class LitPictureTests(GraphicsThread graphics)
{
    [Fact]
    public void Draws_a_lit_scene_upright() => graphics.Run(() =>
    {
        var root = new GameObject("scene");
        Camera camera = new GameObject("camera").AddComponent<Camera>()!;
        camera.Transform.SetParent(root.Transform);
        camera.Transform.Position = new Vector3(0, 2, -6);
        camera.Transform.LookAt(new Vector3(0, 0.6f, 0), Vector3.UnitY);
        RenderTexture target = Pictures.Target(640, 360);
        camera.TargetTexture = target;
        Shader.SetGlobalTexture(Shader.PropertyToId("_GlossyEnvironmentCubeMap"), null);
        SceneLighting.Skybox = new Material(Shader.Find("Sky/Gradient")!);

        Add(PrimitiveKind.Plane, "Drovan/Lit", new Vector3(0, 0, 0), new Color(0.4f, 0.5f, 0.3f));
        string[] shaders = ["Drovan/Lit", "Drovan/SimpleLit", "Drovan/Foliage", "Drovan/ClearCoat", "Drovan/Unlit"];
        // The objects stand 1.4 apart, from x = -2.8 to 2.8. Kinds repeat after four, so the first
        // and the last have the same shape, and these are the two cubes looked at below.
        for (int i = 0; i < shaders.Length; i++)
            Add((PrimitiveKind)(i % 4), shaders[i], new Vector3((i - 2) * 1.4f, i % 4 is 2 or 3 ? 1 : 0.5f, 0), new Color(0.8f, 0.2f + i * 0.15f, 0.2f));

        // The vector points towards the light: left, up and to the camera's side. Its w of 0 marks
        // a direction, not a place.
        Shader.SetGlobalVector(Shader.PropertyToId("_MainLightPosition"), new Vector4(Vector3.Normalize(new(-0.5f, 1, -0.6f)), 0));
        Shader.SetGlobalVector(Shader.PropertyToId("_MainLightColor"), new Vector4(1, 0.95f, 0.85f, 1));

        var context = new RenderContext();
        Assert.True(CullingParameters.TryGet(camera, out CullingParameters parameters));
        CullingResults results = context.Cull(parameters);
        context.SetupCamera(camera);
        CommandBuffer commands = CommandBuffer.Get();
        commands.SetRenderTarget(target);
        // Red is neither sky nor ground, so a pixel that nothing covers fails the checks at the
        // top and the bottom.
        commands.ClearRenderTarget(ClearFlags.All, new Color(1, 0, 0));
        context.Execute(commands);
        commands.Release();
        var drawing = new DrawingSettings(new ShaderTagId("Forward"), new SortingSettings(camera, SortingCriteria.CommonOpaque));
        drawing.SetShaderPassName(1, new ShaderTagId("ForwardOnly"));
        context.DrawRenderers(results, drawing, new FilteringSettings(RenderQueueRange.Opaque));
        context.DrawSky(camera);
        context.Submit();

        Color32[] pixels = Pictures.Read(target);
        // Rows are stored from the bottom up while y counts from the top, so y = 10 reads row 350.
        // It must be from 1 to the height; 0 would lie past the end.
        Color32 At(int x, int y) => pixels[(target.Height - y) * target.Width + x];
        Assert.True(At(320, 10) is { B: > 100, R: < 100 }, "sky at the top");
        Assert.True(At(320, 350) is { G: > 20, B: < 20 }, "ground at the bottom");
        Assert.True(At(170, 160).R > At(170, 200).R, "the cube's upper side gets more light than its front");
        Assert.True(At(170, 200).R > At(205, 200).R, "and its front more than the side away from the light");
        Assert.True(At(450, 170) == At(450, 200) && At(450, 200).R > 150, "the unlit cube is the same all over");
        EngineObject.DestroyImmediate(root);
        SceneLighting.Skybox = null;

        void Add(PrimitiveKind kind, string shader, Vector3 position, Color color)
        {
            GameObject made = Primitives.Create(kind);
            made.Transform.SetParent(root.Transform);
            made.Transform.Position = position;
            var material = new Material(Shader.Find(shader)!) { Color = color };
            made.GetComponent<MeshRenderer>()!.SharedMaterial = material;
        }
    });
}
