/*
 * Checks how scene objects are culled, sorted, filtered, batched and drawn, by reading pixels and
 * by counting draws or instances. Each test fills the scene below a common root with Add, then
 * calls Draw, which culls, clears, records and submits, or Cull alone where the list of visible
 * objects is enough. Tests that look at pixels run inside the graphics thread, as they need the
 * real device; the others run on the test's own thread with the null device, whose statistics
 * count as well. The root, the camera with its target and the context are shared by the helpers of
 * one test.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Rendering;

/// <summary>Quads before a camera that looks along z and sees 4 by 4 units, 4 pixels each.</summary>
public sealed class ObjectDrawingTests : IDisposable
{
    private readonly GraphicsThread _graphics;
    private readonly GameObject _root = new("scene");
    private readonly Camera _camera;
    private readonly RenderContext _context = new();

    public ObjectDrawingTests(GraphicsThread graphics)
    {
        _graphics = graphics;
        var child = new GameObject("camera");
        child.Transform.SetParent(_root.Transform);
        _camera = child.AddComponent<Camera>()!;
        _camera.Transform.Position = new Vector3(0, 0, -10);
        _camera.Orthographic = true;
        // The size is half the height, so y runs from -2 to 2, and x does too because the target
        // is square.
        _camera.OrthographicSize = 2;
        _camera.TargetTexture = Pictures.Target(16, 16);
    }

    /// <summary>
    /// The colour space is static and some tests change it, so it is set back here for those that
    /// follow. Destroying the root takes the camera and the objects below it along, which would
    /// otherwise show up in the scene of the next test.
    /// </summary>
    public void Dispose()
    {
        GraphicsSettings.ColorSpace = ColorSpace.Linear;
        EngineObject.DestroyImmediate(_root);
    }

    private static Material MakeMaterial(Color color, bool transparent = false)
    {
        var material = new Material(Shader.Find("Drovan/Unlit")!) { Color = color };
        if (!transparent)
            return material;
        // A shader variant alone does not make a material transparent: the blend factors mix it
        // with what is behind, depth is not written so that it hides nothing, and the queue moves
        // it out of the opaque range, on which sorting and filters depend.
        material.EnableKeyword("_SURFACE_TYPE_TRANSPARENT");
        material.SetFloat("_SrcBlend", (float)BlendFactor.SrcAlpha);
        material.SetFloat("_DstBlend", (float)BlendFactor.OneMinusSrcAlpha);
        material.SetFloat("_ZWrite", 0);
        material.RenderQueue = RenderQueue.Transparent;
        return material;
    }

    /// <summary>
    /// Places a quad of 1 by 1 unit with its centre at the given point, so it reaches half a unit
    /// to each side. The renderer is returned for tests that change it later.
    /// </summary>
    private MeshRenderer Add(Material material, float x, float y, float z, int layer = 0)
    {
        var made = new GameObject("quad") { Layer = layer };
        made.Transform.SetParent(_root.Transform);
        made.Transform.Position = new Vector3(x, y, z);
        made.AddComponent<MeshFilter>()!.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Quad);
        MeshRenderer renderer = made.AddComponent<MeshRenderer>()!;
        renderer.SharedMaterial = material;
        return renderer;
    }

    private CullingResults Cull()
    {
        Assert.True(CullingParameters.TryGet(_camera, out CullingParameters parameters));
        return _context.Cull(parameters);
    }

    /// <summary>Draws what the camera sees and gives the number of draws.</summary>
    private int Draw(SortingCriteria criteria = SortingCriteria.CommonOpaque, FilteringSettings? filtering = null, Func<DrawingSettings, DrawingSettings>? change = null)
    {
        CullingResults results = Cull();
        _context.SetupCamera(_camera);
        CommandBuffer commands = CommandBuffer.Get();
        commands.SetRenderTarget(_camera.TargetTexture);
        commands.ClearRenderTarget(ClearFlags.All, Color.Black);
        _context.Execute(commands);
        commands.Release();
        var drawing = new DrawingSettings(new ShaderTagId("Forward"), new SortingSettings(_camera, criteria));
        _context.DrawRenderers(results, change is null ? drawing : change(drawing), filtering ?? new FilteringSettings(RenderQueueRange.All));
        // Draws are counted when the context is submitted, not when they are recorded. The counter
        // is therefore read right before, and the difference leaves out whatever the device has
        // drawn earlier.
        int before = GraphicsDevice.Current.Statistics.Draws;
        _context.Submit();
        return GraphicsDevice.Current.Statistics.Draws - before;
    }

    /// <summary>
    /// Turns a place in the world into a pixel, with the origin at column 8 of row 8 and rows from
    /// the bottom up. At(-1.2f, 0) gives column 3 (8 - 4.8 = 3.2, cut off) of row 8, index 131.
    /// Both values must be at least -2 and below 2. Each call reads the picture anew, so it shows
    /// the latest submit.
    /// </summary>
    private Color32 At(float x, float y) => Pictures.Read(_camera.TargetTexture!)[(int)(8 + y * 4) * 16 + (int)(8 + x * 4)];

    [Fact]
    public void Objects_of_one_material_are_one_draw_with_colours_of_their_own() => _graphics.Run(() =>
    {
        // In gamma space the numbers reach the picture as they are, so 0.5 is read back as 128.
        GraphicsSettings.ColorSpace = ColorSpace.Gamma;
        Material shared = MakeMaterial(new Color(0, 0, 1));
        var own = new MaterialPropertyBlock();
        // The quads get green values of 0, 0.5 and 1. One block is rewritten for all of them, so
        // the test also relies on each renderer keeping the values from the time of its call.
        for (int i = -1; i <= 1; i++)
        {
            own.SetColor(Shader.PropertyToId("_BaseColor"), new Color(0.5f, (i + 1) / 2f, 0));
            Add(shared, i * 1.2f, 0, i).SetPropertyBlock(own);
        }
        // This one has no block and must show the blue of the material, though it shares the draw
        // with the others.
        Add(shared, 0, 1.4f, 0);
        Assert.Equal(1, Draw());
        Assert.Equal([new Color32(128, 0, 0), new Color32(128, 128, 0), new Color32(128, 255, 0)], [At(-1.2f, 0), At(0, 0), At(1.2f, 0)]);
        Assert.Equal(new Color32(0, 0, 255), At(0, 1.4f));

        // A value that cannot differ within a draw takes its object out of it.
        own.SetFloat(Shader.PropertyToId("_Cutoff"), 0.1f);
        own.SetColor(Shader.PropertyToId("_BaseColor"), Color.White);
        Add(shared, 0, -1.4f, 0).SetPropertyBlock(own);
        // The four earlier quads are still one draw and the new one is the second. Without
        // instancing, below, each of the five is a draw.
        Assert.Equal(2, Draw());
        Assert.Equal(new Color32(255, 255, 255), At(0, -1.4f));
        Assert.Equal(5, Draw(change: static d => d with { EnableInstancing = false }));
    });

    [Fact]
    public void A_mesh_with_a_shader_for_whole_pictures_covers_nothing() => _graphics.Run(() =>
    {
        using var log = new LogCapture();
        Add(MakeMaterial(Color.White), 0, 0, 0);
        Draw();
        Material cover = TestShaders.FullScreenMaterial("", "", "color = vec4(1, 0, 0, 1);");
        TestShaders.Run(commands =>
        {
            commands.SetRenderTarget(_camera.TargetTexture);
            // The mesh is drawn twice but a single line is expected in the log, so the message
            // must not be repeated for each draw. The white quad from before has to stay as it
            // was.
            for (int i = 0; i < 2; i++)
                commands.DrawMesh(PrimitiveMeshes.Get(PrimitiveKind.Quad), Matrix4x4.Identity, cover);
        });
        Assert.Equal(new Color32(255, 255, 255), At(0, 0));
        Assert.Single(log.Lines);
    });

    [Fact]
    public void Transparent_objects_are_drawn_from_the_back_whatever_their_materials() => _graphics.Run(() =>
    {
        GraphicsSettings.ColorSpace = ColorSpace.Gamma;
        Material red = MakeMaterial(new Color(1, 0, 0, 0.5f), transparent: true);
        Material green = MakeMaterial(new Color(0, 1, 0, 0.5f), transparent: true);
        // The camera looks along z, so the quad with the greatest z is the farthest and they are
        // added from front to back, against the order of drawing. The two reds enclose the green,
        // so grouping them by material would give another mixture.
        Add(red, 0, 0, 0);
        Add(green, 0, 0, 1);
        Add(red, 0, 0, 2);
        Draw(SortingCriteria.CommonTransparent);
        Color32 mixed = At(0, 0);
        // From the back, red goes 0.5, then 0.25 under the green, then 0.25 + 0.5 * 0.75 = 0.625,
        // which is 159. Green goes 0, 0.5, 0.25, which is 64. The ranges allow for rounding.
        Assert.InRange(mixed.R, 158, 160); // a half, and an eighth from the back
        Assert.InRange(mixed.G, 63, 65);
    });

    [Fact]
    public void Filters_choose_by_queue_layer_and_rendering_layer() => _graphics.Run(() =>
    {
        Add(MakeMaterial(Color.White), -1, 0, 0);
        Add(MakeMaterial(Color.White), 0, 0, 0, layer: 5);
        Add(MakeMaterial(Color.White), 1, 0, 0).RenderingLayerMask = 4;
        Add(MakeMaterial(Color.White, transparent: true), 0, 1.3f, 0);
        // One digit for each quad in the order they were added, 1 where it was drawn. This works
        // because all are white and Draw clears to black first.
        string Visible() => string.Concat(new[] { At(-1, 0), At(0, 0), At(1, 0), At(0, 1.3f) }.Select(static c => c.R > 0 ? '1' : '0'));

        Draw();
        Assert.Equal("1111", Visible());
        // The second argument is a mask of object layers, so only the quad on layer 5 passes.
        Draw(filtering: new FilteringSettings(RenderQueueRange.Opaque, 1 << 5));
        Assert.Equal("0100", Visible());
        // Here -1 lets all object layers through, and the 4 is compared with the rendering layer
        // mask, a separate set of bits on the renderer.
        Draw(filtering: new FilteringSettings(RenderQueueRange.Opaque, -1, 4));
        Assert.Equal("0010", Visible());
        Draw(filtering: new FilteringSettings(RenderQueueRange.Transparent));
        Assert.Equal("0001", Visible());
        // The override replaces the material's look but not its place in the filters, so the
        // transparent quad is still drawn, now in the magenta of the error shader.
        Draw(change: static d => d with { OverrideMaterial = new Material(Shader.Find("Hidden/Error")!) });
        Assert.Equal(new Color32(255, 0, 255), At(0, 1.3f));
    });

    [Fact]
    public void Only_what_the_camera_can_see_is_visible()
    {
        MeshRenderer middle = Add(MakeMaterial(Color.White), 0, 0, 0);
        // The view ends at x = 2. This quad begins at 1.9 and counts, the next begins at 2.1 and
        // does not, and the one after it lies behind the camera, which is at z = -10.
        MeshRenderer edge = Add(MakeMaterial(Color.White), 2.4f, 0, 0);
        Add(MakeMaterial(Color.White), 2.6f, 0, 0);
        Add(MakeMaterial(Color.White), 0, 0, -11);
        MeshRenderer layered = Add(MakeMaterial(Color.White), 0, 1, 0, layer: 3);
        int VisibleCount() => Cull().VisibleObjectCount;
        Assert.Equal(3, VisibleCount());
        // Leaves out layer 3 alone. Moving the object to layer 4 then brings it back, so a layer
        // changed after an earlier culling must be noticed by the next.
        _camera.CullingMask = ~(1 << 3);
        Assert.Equal(2, VisibleCount());
        layered.GameObject.Layer = 4;
        Assert.Equal(3, VisibleCount());
        // The edge quad now begins at 2.9, outside the view, and the layered one is switched off,
        // which leaves the middle.
        edge.Transform.Position += Vector3.UnitX;
        layered.ForceRenderingOff = true;
        Assert.Equal(1, VisibleCount());
        middle.Enabled = false;
        Assert.Equal(0, VisibleCount());
        middle.Enabled = true;
        EngineObject.DestroyImmediate(edge.GameObject);
        Assert.Equal(1, VisibleCount());
    }

    [Fact]
    public void Groups_show_the_level_that_fits_their_size_in_the_picture()
    {
        MeshRenderer near = Add(MakeMaterial(Color.White), 0, 0, 0);
        MeshRenderer far = Add(MakeMaterial(Color.White), 0, 0, 0);
        LODGroup group = _root.AddComponent<LODGroup>()!;
        // Levels go from fine to coarse, each with the least share of the picture's height at
        // which it is shown. Below the last share nothing is shown.
        group.SetLevels([new LevelOfDetail(0.5f, [near]), new LevelOfDetail(0.1f, [far])]);
        string Shown()
        {
            CullingResults results = Cull();
            // The visible objects are indices into the scene's records. The letters are sorted so
            // that the order of culling does not matter; both together give "nf".
            return string.Concat(results.VisibleObjects.ToArray().Select(i => ReferenceEquals(SceneRenderers.Records[i].Renderer, near) ? 'n' : 'f').OrderDescending());
        }

        // The view is twice the size high, so a quad of 1 unit fills 1 / 1.8 = 0.56 of it, above
        // 0.5. A size of 2 gives 0.25, between the levels, and 20 gives 0.025, below both.
        _camera.OrthographicSize = 0.9f;
        Assert.Equal("n", Shown());
        _camera.OrthographicSize = 2;
        Assert.Equal("f", Shown());
        _camera.OrthographicSize = 20;
        Assert.Equal("", Shown());
        LODGroup.MaximumLevel = -1; // no limit
        _camera.OrthographicSize = 0.9f;
        Assert.Equal("n", Shown());
        // A forced level wins over the size, which would still choose the near one. A disabled
        // group no longer chooses, so both of its renderers are visible.
        group.ForceLevel(1);
        Assert.Equal("f", Shown());
        group.Enabled = false;
        Assert.Equal("nf", Shown());
    }

    [Fact]
    public void A_rendering_layer_counts_that_was_changed_after_the_culling()
    {
        MeshRenderer moved = Add(MakeMaterial(Color.White), 0, 0, 0);
        CullingResults results = Cull();
        // The results are older than this change, so the draw counts below show that the filter
        // reads the mask when drawing and not the one from the culling.
        moved.RenderingLayerMask = 4;
        int DrawsOfLayer(uint layer)
        {
            int before = GraphicsDevice.Current.Statistics.Draws;
            var drawing = new DrawingSettings(new ShaderTagId("Forward"), new SortingSettings(_camera));
            _context.DrawRenderers(results, drawing, new FilteringSettings(RenderQueueRange.All, -1, layer));
            _context.Submit();
            return GraphicsDevice.Current.Statistics.Draws - before;
        }
        Assert.Equal((0, 1), (DrawsOfLayer(1), DrawsOfLayer(4)));
    }

    [Fact]
    public void Shadows_have_the_level_of_detail_of_their_own_camera()
    {
        Material material = MakeMaterial(Color.White);
        // The first level has two quads and the second one, so the number of instances tells which
        // was used. Whether the height of 1 or the width of 2 is measured, the group fills 0.25 or
        // 0.5 of the test camera's view, the first level, and 0.025 or 0.05 of the distant one's,
        // the second.
        _root.AddComponent<LODGroup>()!.SetLevels(
            [new LevelOfDetail(0.2f, [Add(material, 0, 0, 0), Add(material, 1, 0, 0)]), new LevelOfDetail(0.01f, [Add(material, 0, 0, 0)])]);
        _root.AddComponent<Light>()!.Type = LightType.Directional;
        Camera distant = _root.AddComponent<Camera>()!;
        distant.Orthographic = true;
        distant.OrthographicSize = 20;

        CullingResults results = Cull();
        Assert.True(CullingParameters.TryGet(distant, out CullingParameters parameters));
        // This later culling would choose the second level. The shadows are drawn from the earlier
        // results and must keep the two instances of the first.
        _context.Cull(parameters);
        _context.SetupCamera(_camera);
        _context.DrawShadows(new ShadowDrawingSettings(results, 0));
        int before = GraphicsDevice.Current.Statistics.Instances;
        _context.Submit();
        Assert.Equal(2, GraphicsDevice.Current.Statistics.Instances - before);
    }

    [Fact]
    public void Shaders_get_the_last_place_of_objects_that_have_moved() => _graphics.Run(() =>
    {
        // The shader writes the movement since the last frame as red and green, and the flag for
        // hidden motion as blue. Negative values would be cut to 0, so the objects move only to
        // the right and up.
        var material = new Material(TestShaders.Make("""
            @shader Test
            @pass One Forward
            @shared
            #include "Engine/motion.glsl"
            VARYING vec3 way;
            @vertex
            void main()
            {
                way = vec3((objectToWorld(position) - lastObjectToWorld(position)).xy, hidesMotion());
                gl_Position = eng_MatrixVP * vec4(objectToWorld(position), 1.0);
            }
            @fragment
            layout(location = 0) out vec4 color;
            void main() { color = vec4(way, 1.0); }
            """));
        MeshRenderer right = Add(material, -1.6f, 1, 0), up = Add(material, 0, 0.8f, 1), hiding = Add(material, 1.2f, 1, 0);
        hiding.MotionVectorGenerationMode = MotionVectorGenerationMode.ForceNoMotion;
        Add(material, -1.2f, -1, 0);
        var skinned = _root.AddComponent<SkinnedMeshRenderer>()!;
        Transform bone = Add(material, 0, 0, 0).Transform;
        // The bone is a quad itself. In this mode its own movement is not drawn, so it does not
        // add to the count or cover the skinned mesh at the same place.
        bone.GameObject.GetComponent<MeshRenderer>()!.MotionVectorGenerationMode = MotionVectorGenerationMode.Camera;
        Mesh skin = EngineObject.Instantiate(PrimitiveMeshes.Get(PrimitiveKind.Quad));
        skin.SetBindPoses([Matrix4x4.Identity]);
        // Each vertex hangs wholly on bone 0, and the bind pose is the identity, so the mesh
        // follows the bone like a rigid body.
        skin.SetBoneWeights([.. Enumerable.Repeat(new BoneWeight(0, 0, 0, 0, Vector4.UnitX), skin.VertexCount)]);
        (skinned.SharedMesh, skinned.SharedMaterial, skinned.Bones, skinned.RootBone) = (skin, material, [bone], bone);
        bone.Position = new Vector3(0.4f, -1, 0);
        int DrawMotion()
        {
            // A new frame has to begin before each draw, so that the places drawn last become
            // those to compare with.
            SceneCulling.BeginFrame();
            int before = GraphicsDevice.Current.Statistics.Instances;
            Draw(change: static d => d with { PerObjectData = PerObjectData.MotionVectors });
            return GraphicsDevice.Current.Statistics.Instances - before;
        }

        SceneCulling.BeginFrame();
        // No object has an earlier place yet, so only the one that forces no motion is drawn.
        Assert.Equal(1, DrawMotion());
        right.Transform.Position += new Vector3(0.4f, 0, 0);
        up.Transform.Position += new Vector3(0, 0.2f, 0);
        bone.Position += new Vector3(0.8f, 0, 0);
        // The two moved quads, the skinned mesh and the one that forces no motion; the still quad
        // is left out. The colours below are the distances: 0.4 * 255 = 102, 0.2 * 255 = 51 and
        // 0.8 * 255 = 204.
        Assert.Equal(4, DrawMotion());
        Assert.Equal([new(102, 0, 0), new(0, 51, 0), new(0, 0, 255), new Color32(204, 0, 0)], [At(-1.2f, 1), At(0, 1), At(1.2f, 1), At(1.2f, -1)]);
        Assert.Equal(1, DrawMotion());

        // A frame that does not ask leaves nothing to compare with.
        SceneCulling.BeginFrame();
        right.Transform.Position += new Vector3(0.4f, 0, 0);
        Assert.Equal(1, DrawMotion());
    });

    [Fact]
    public void Queued_instances_are_one_draw_in_their_turn_unless_only_some_are_mirrored() => _graphics.Run(() =>
    {
        Mesh quad = PrimitiveMeshes.Get(PrimitiveKind.Quad);
        Material older = MakeMaterial(Color.White), newer = MakeMaterial(Color.White);
        var values = new MaterialPropertyBlock();
        // The one block is reused for all calls, so each batch must keep the colour it was queued
        // with.
        void Queue(Material material, Color color, params Matrix4x4[] worlds)
        {
            values.SetColor(Shader.PropertyToId("_BaseColor"), color);
            Graphics.DrawMeshInstanced(quad, worlds, material, properties: values);
        }

        static Matrix4x4 Place(float x, float y, float width = 1) => Matrix4x4.CreateScale(width, 1, 1) with { Translation = new Vector3(x, y, 0) };
        // Only the last two places are in view; the far one and the one that is not a number must
        // neither show nor spoil the rest of the batch.
        Queue(newer, new Color(1, 0, 0), Place(50, 0), Place(float.NaN, 0), Place(-1, 1), Place(1, 1));
        Queue(older, new Color(0, 1, 0), Place(1, 1), Place(50, 0));
        // Both batches cover (1, 1) at the same depth. Green is expected there, so the batch
        // queued later is drawn later, although its material is the older one.
        int draws = Draw(SortingCriteria.None);
        // Queued instances are taken out by hand, so that the next Draw has only those queued
        // after this.
        SceneRenderers.DropQueued();
        Assert.Equal((2, new Color32(255, 0, 0), new Color32(0, 255, 0)), (draws, At(-1, 1), At(1, 1)));

        // A width of -1 turns the winding of the second quad round. With one facing for both,
        // culling of back faces would lose one of them, so both places must be white.
        Queue(older, Color.White, Place(-1, -1), Place(1, -1, width: -1));
        Draw();
        SceneRenderers.DropQueued();
        Assert.Equal((new Color32(255, 255, 255), new Color32(255, 255, 255)), (At(-1, -1), At(1, -1)));
    });

    [Fact]
    public void States_can_depend_on_a_tag_of_the_shader() => _graphics.Run(() =>
    {
        Add(MakeMaterial(Color.White), 0, 0, 0);
        CullingResults results = Cull();
        _context.SetupCamera(_camera);
        CommandBuffer commands = CommandBuffer.Get();
        commands.SetRenderTarget(_camera.TargetTexture);
        commands.ClearRenderTarget(ClearFlags.All, Color.Black);
        _context.Execute(commands);
        commands.Release();
        // Each state lets a single colour channel through, so the colour of the white quad tells
        // which one was applied.
        var red = new RenderStateBlock(RenderStateMask.Blend) { Blend = BlendState.Default with { WriteMask = ColorWriteMask.Red } };
        var green = new RenderStateBlock(RenderStateMask.Blend) { Blend = BlendState.Default with { WriteMask = ColorWriteMask.Green } };
        // Tag values and states belong together by their index. The quad's shader must match
        // "Unlit", the second value, and so gets the second state, which leaves only green of its
        // white.
        _context.DrawRenderers(
            results, new DrawingSettings(new ShaderTagId("Forward"), new SortingSettings(_camera)), new FilteringSettings(RenderQueueRange.All),
            new ShaderTagId("MaterialType"), [new ShaderTagId("Lit"), new ShaderTagId("Unlit")], [red, green]);
        _context.Submit();
        Assert.Equal(new Color32(0, 255, 0), At(0, 0));
    });
}
