/*
 * Checks shadows with a small scene of a ground, a cube, a light and a camera above them. One test
 * takes the whole way: cull, draw the casters into a map, hand the map and its matrix to the lit
 * shader, draw the scene and compare pixels. The others check the depth of a caster before the
 * near plane, and the view and projection of spot and point lights without drawing. Scene objects
 * hang under one root, and Dispose removes it and puts back global settings that outlive a test.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Rendering;

[Trait(LayeredDevice.Trait, LayeredDevice.Too)]
public sealed class ShadowTests(GraphicsThread graphics) : IDisposable
{
    private readonly GameObject _root = new("scene");
    /// <summary>
    /// Read when the test object is made, before a test can change the mode, so that Dispose can
    /// restore it.
    /// </summary>
    private readonly AmbientMode _ambientMode = SceneLighting.AmbientMode;

    public void Dispose()
    {
        EngineObject.DestroyImmediate(_root);
        // A command buffer turns this keyword on for all shaders, so without this step later draws
        // would look for a shadow map.
        Shader.DisableKeyword("_MAIN_LIGHT_SHADOWS");
        SceneLighting.AmbientMode = _ambientMode;
    }

    /// <summary>A ground with a cube over it, seen from straight above; the light comes from above too.</summary>
    private Camera MakeScene(LightType type)
    {
        Camera camera = Child("camera").AddComponent<Camera>()!;
        // Looking down with Z as the upward direction puts X to the right and Z up in the picture,
        // which the pixel lookup below relies on.
        camera.Transform.SetPose(new Vector3(0, 8, 0), Rotation.LookAlong(-Vector3.UnitY, Vector3.UnitZ));
        camera.Orthographic = true;
        camera.OrthographicSize = 4;
        camera.TargetTexture = Pictures.Target(64, 64);
        Light light = Child("light").AddComponent<Light>()!;
        light.Type = type;
        light.SpotAngle = 100;
        light.Range = 20;
        // The light looks down at 45 degrees towards positive X, so a point at height h throws its
        // shadow h units further along X. The cube's centre at 1.5 lands at x = 1.5.
        light.Transform.SetPose(new Vector3(-3, 3, 0), Rotation.LookAlong(new Vector3(1, -1, 0), Vector3.UnitZ));
        Add(PrimitiveKind.Plane, Vector3.Zero);
        Add(PrimitiveKind.Cube, new Vector3(0, 1.5f, 0));
        return camera;
    }

    private GameObject Child(string name)
    {
        var made = new GameObject(name);
        made.Transform.SetParent(_root.Transform);
        return made;
    }

    private void Add(PrimitiveKind kind, Vector3 position)
    {
        GameObject made = Primitives.Create(kind);
        made.Transform.SetParent(_root.Transform);
        made.Transform.Position = position;
        made.GetComponent<MeshRenderer>()!.SharedMaterial = new Material(Shader.Find("Drovan/SimpleLit")!);
    }

    [Fact]
    public void A_cube_throws_its_shadow_away_from_the_light() => graphics.Run(() =>
    {
        Camera camera = MakeScene(LightType.Directional);
        // Without ambient light the shadowed ground stays dark. Otherwise it might not fall below
        // half of the lit ground.
        SceneLighting.AmbientMode = AmbientMode.Custom;
        SceneLighting.AmbientProbe = default;
        var context = new RenderContext();
        Assert.True(CullingParameters.TryGet(camera, out CullingParameters parameters));
        parameters.ShadowDistance = 20;
        CullingResults results = context.Cull(parameters);
        Assert.True(results.TryGetShadowCasterBounds(0, out _));

        var map = new RenderTexture(new RenderTextureDescriptor(256, 256, RenderTextureFormat.Shadowmap, 32));
        Assert.True(results.ComputeDirectionalShadow(
            0, 0, 1, new Vector3(1, 0, 0), 256, 0, out Matrix4x4 view, out Matrix4x4 projection, out ShadowSplitData split));
        CommandBuffer commands = CommandBuffer.Get();
        commands.SetRenderTarget(map);
        commands.ClearRenderTarget(ClearFlags.DepthStencil, default);
        commands.SetViewProjectionMatrices(view, projection);
        commands.SetGlobalDepthBias(1, 2.5f);
        commands.SetGlobalVector(Shader.PropertyToId("_ShadowBias"), Vector4.Zero); // not that of an earlier frame
        // The target, matrices and bias must be handed to the context before DrawShadows, which
        // draws with them.
        context.Execute(commands);
        context.DrawShadows(new ShadowDrawingSettings(results, 0) { Split = split });

        // Takes clip coordinates from -1..1 to the 0..1 of a texture: -1 becomes 0 and 1 becomes
        // 1. Vectors are rows here, so the offset stands in the last row and this matrix is
        // multiplied last.
        Matrix4x4 toTexture = new(0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 0.5f, 0, 0.5f, 0.5f, 0.5f, 1);
        commands.Clear();
        // The bias was meant for the shadow map alone and must not shift the depths of the scene
        // drawn next.
        commands.SetGlobalDepthBias(0, 0);
        commands.EnableShaderKeyword("_MAIN_LIGHT_SHADOWS");
        commands.DisableShaderKeyword("_MAIN_LIGHT_SHADOWS_CASCADE"); // a pipeline's last frame leaves it on
        commands.SetGlobalTexture(Shader.PropertyToId("_MainLightShadowmapTexture"), map);
        commands.SetGlobalMatrixArray(Shader.PropertyToId("_MainLightWorldToShadow"), [view * projection * toTexture]);
        commands.SetGlobalVector(Shader.PropertyToId("_MainLightShadowParams"), new Vector4(1, 0, 0, 0));
        // Points towards the light, so it is the reverse of the direction in which the light
        // looks.
        commands.SetGlobalVector(Shader.PropertyToId("_MainLightPosition"), new Vector4(Vector3.Normalize(new(-1, 1, 0)), 0));
        commands.SetGlobalVector(Shader.PropertyToId("_MainLightColor"), Vector4.One);
        commands.SetRenderTarget(camera.TargetTexture);
        commands.ClearRenderTarget(ClearFlags.All, default);
        context.SetupCamera(camera);
        context.Execute(commands);
        commands.Release();
        context.DrawRenderers(
            results, new DrawingSettings(new ShaderTagId("Forward"), new SortingSettings(camera, SortingCriteria.CommonOpaque)),
            new FilteringSettings(RenderQueueRange.Opaque));
        // The pixels may be read only after this, when the recorded work has been handed over.
        context.Submit();

        // Eight pixels a unit. The shadow of the cube at height 1 to 2 falls on 1 to 2 beside it on the side away from the light.
        Color32[] pixels = Pictures.Read(camera.TargetTexture!);
        // For x = 1.6 and z = 0 the column is 32 + 12.8, cut to 44, and the row 32, which gives
        // index 32 * 64 + 44 = 2092. Rows count from the bottom.
        int At(float x, float z) => pixels[(int)(32 + z * 8) * 64 + (int)(32 + x * 8)].R;
        // Measured against lit ground on the other side of the cube, so the exact brightness of
        // the lighting does not matter.
        Assert.True(At(1.6f, 0) < At(-1.6f, 0) / 2, $"{At(1.6f, 0)} in the shadow, {At(-1.6f, 0)} in the light");
        Assert.True(At(1.6f, 2.5f) > At(-1.6f, 0) / 2, "beside the shadow");
        Assert.True(At(0, 0) > At(-1.6f, 0) / 2, "the cube's upper side does not shade itself");
    });

    [Fact]
    public void A_caster_before_the_near_plane_of_the_sun_is_pressed_onto_it() => graphics.Run(() =>
    {
        Camera camera = MakeScene(LightType.Directional);
        var context = new RenderContext();
        Assert.True(CullingParameters.TryGet(camera, out CullingParameters parameters));
        CullingResults results = context.Cull(parameters);
        var map = new RenderTexture(new RenderTextureDescriptor(1, 1, RenderTextureFormat.Shadowmap, 32));
        CommandBuffer commands = CommandBuffer.Get();
        commands.SetRenderTarget(map);
        commands.ClearRenderTarget(ClearFlags.DepthStencil, default);
        // The camera is at height 8, so a near plane at 7.5 lies at height 0.5, below the cube,
        // which spans 1 to 2. If the cube were cut away, the ground at distance 8 would show with
        // depth (8 - 7.5) / 2.5 = 0.2.
        commands.SetViewProjectionMatrices(camera.WorldToCamera, Projections.Orthographic(1, 1, 7.5f, 10));
        commands.SetKeyword(new GlobalKeyword("_CASTING_PUNCTUAL_LIGHT_SHADOW"), false);
        commands.SetGlobalVector(Shader.PropertyToId("_ShadowBias"), Vector4.Zero); // not that of an earlier frame
        context.Execute(commands);
        commands.Release();
        context.DrawShadows(new ShadowDrawingSettings(results, 0));
        context.Submit();
        // Depth 0 is the near plane itself, so the caster was kept and flattened onto it.
        Assert.Equal(0, Pictures.Read<float>(map)[0], 0.001f);
    });

    [Theory]
    [InlineData(LightType.Spot, CubemapFace.Unknown, 1, -1, 0)]
    [InlineData(LightType.Point, CubemapFace.PositiveX, 1, 0, 0)]
    [InlineData(LightType.Point, CubemapFace.NegativeY, 0, -1, 0)]
    [InlineData(LightType.Point, CubemapFace.NegativeZ, 0, 0, -1)]
    public void Lamps_see_what_lies_before_them_in_the_middle(LightType type, CubemapFace face, float x, float y, float z)
    {
        // Only culling and matrices are needed here, so nothing is submitted or drawn.
        Camera camera = MakeScene(type);
        Assert.True(CullingParameters.TryGet(camera, out CullingParameters parameters));
        CullingResults results = new RenderContext().Cull(parameters);
        Matrix4x4 view;
        Matrix4x4 projection;
        Assert.True(type == LightType.Spot
            ? results.ComputeSpotShadow(0, out view, out projection, out _)
            : results.ComputePointShadow(0, face, 0, out view, out projection, out _));

        // A point five units from the light along the expected direction, well within its range of
        // 20. If the view looks that way, the point must land in the middle of the map.
        Vector3 place = results.VisibleLights[0].LocalToWorld.Translation + Vector3.Normalize(new Vector3(x, y, z)) * 5;
        Vector4 clip = Vector4.Transform(Vector3.Transform(place, view), projection);
        // Depth runs from -1 to 1 in clip space here, so this says that the point lies between the
        // near and far planes.
        Assert.InRange(clip.Z / clip.W, -1, 1);
        Assert.True(MathF.Abs(clip.X / clip.W) < 0.001f && MathF.Abs(clip.Y / clip.W) < 0.001f, clip.ToString());
    }
}
