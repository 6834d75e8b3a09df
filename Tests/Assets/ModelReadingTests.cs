using System.Numerics;
using Engine;
using SkiaSharp;
using Xunit;
using static Tests.Animations.Puppet;
using static Tests.Assets.ModelSketch;

namespace Tests.Assets;

public sealed class ModelReadingTests : IDisposable
{
    private const string Slide = "'samplers':[{'input':@times,'output':@ends}],'channels':[{'sampler':0,'target':{'path':'translation','node':";

    private readonly ContentFolder _content = new(("stone.material", "{ \"shader\": \"Drovan/Unlit\" }"));
    private readonly LogCapture _log = new();
    private GameObject? _copy;

    public void Dispose()
    {
        EngineObject.DestroyImmediate(_copy);
        _log.Dispose();
        _content.Dispose();
    }

    [Theory]
    [InlineData("", null)]
    [InlineData("scenes=; nodes/0/children=[]; animations=[]", null)]
    [InlineData("extensionsUsed=['KHR_texture_transform']; extensionsRequired=['KHR_texture_transform']", null)]
    [InlineData("piece/mode=1; meshes/0/primitives/1={'attributes':{'POSITION':@square},'mode':0}", "points and lines")]
    [InlineData("piece/targets=[{'POSITION':@square}]; piece/attributes/_HEAT=@once", "morph targets; the attribute _HEAT")]
    [InlineData("scenes/1={}; cameras=[{'type':'perspective','perspective':{'yfov':1,'znear':1}}]", "all scenes but one; cameras")]
    [InlineData("extensionsUsed=['KHR_materials_sheen']", "the extension KHR_materials_sheen")]
    [InlineData("materials/0/occlusionTexture={'index':0,'texCoord':1}", "pictures with other coordinates than the first of their material")]
    [InlineData("piece/attributes/TEXCOORD_0=", "the pictures of pieces without coordinates for them")]
    [InlineData("textures/0/source=", "textures without a picture in PNG, JPEG or WebP")]
    [InlineData(Skinned + "nodes/6/scale=[1,0,1]", "the skins of nodes with a scale of 0")]
    [InlineData("nodes/0/matrix=[1,0,0,0, 0.5,1,0,0, 0,0,1,0, 0,0,0,1]", "the skew of nodes")]
    public void What_is_left_out_is_said_in_one_line(string changes, string? leftOut)
    {
        Assert.NotNull(new ModelSketch().Change(changes).Load(_content).GetComponentInChildren<Renderer>(includeInactive: true));
        Assert.Equal(leftOut is null ? [] : [(LogLevel.Warning, $"sketch.gltf: left out: {leftOut}.")], _log.Lines);
    }

    [Theory]
    [InlineData("asset/version='1.0'; nodes={'a':{}}", "is of version 1.0")]
    [InlineData("extensionsUsed=['KHR_materials_sheen']; extensionsRequired=['KHR_materials_sheen']", "requires what is not read: KHR_materials_sheen")]
    [InlineData("accessors/@once/bufferView=; accessors/@once/count=150000000", "counts 150000000 values and has no data")]
    [InlineData("accessors/@square/count=357913942", "counts 357913942 values and has no data")] // times 12 it wraps around to 8
    [InlineData("nodes/1={'children':[2]}; nodes/2={'children':[1]}", "go round in a circle")]
    [InlineData("piece/attributes/TEXCOORD_0=@square", "no values of the type VEC2 for its TEXCOORD_0")]
    [InlineData($"animations=[{{{Slide}0}}}}]}}]; animations/0/channels/0/target/path='rotation'", "no values of the type VEC4 for a rotation")]
    [InlineData(Skinned + "nodes/0/children=[6]", "the skin of 'Body' has a joint that is not in the scene")]
    [InlineData("images/0/uri='lost.png'", "there is no file 'lost.png' beside it")]
    [InlineData("piece/material=7", "this is no valid glTF file: MeshPrimitive[0] Material")]
    public void What_cannot_be_read_is_refused_with_its_reason(string changes, string reason)
    {
        string message = Assert.Throws<AssetLoadException>(() => new ModelSketch().Change(changes).Load(_content)).Message;
        Assert.StartsWith("sketch.gltf: ", message);
        Assert.Contains(reason, message);
    }

    [Fact]
    public void A_small_file_cannot_take_much_memory_by_using_its_data_again_and_again()
    {
        string nodes = string.Join(',', Enumerable.Repeat("{'mesh':0}", 1000)), pieces = string.Join(',', Enumerable.Repeat("{'attributes':{'POSITION':@square},'mode':6}", 1000));
        ModelSketch sketch = new ModelSketch().Change($"scenes=; nodes=[{nodes}]; meshes/0/primitives=[{pieces}]");
        Assert.Contains("it would take more than the 13", Assert.Throws<AssetLoadException>(() => sketch.Load(_content)).Message);
    }

    /// <summary>Each way of sampling needs a texture: with three uses there are 54, where 128 MB hold 24 of 1024 pixels.</summary>
    [Theory]
    [InlineData(1024, 512, "the full size of pictures of 1024 x 1024 pixels, which have 512 x 512")]
    [InlineData(4096, 1024, "pictures of 4096 x 4096 pixels, for which there is no room; the full size of pictures of 4096 x 4096 pixels, which have 1024 x 1024")]
    public void Materials_share_equal_pictures_and_these_shrink_before_any_is_left_out(int width, int expectedWidth, string leftOut)
    {
        ModelSketch sketch = new ModelSketch().AddPicture("large", width, SKColors.Red).AddPicture("twin", width, SKColors.Red);
        for (int i = 0; i < 40; i++)
            sketch.Change($"materials/{i}={{'pbrMetallicRoughness':{{'baseColorTexture':{{'index':@{(i % 2 == 0 ? "large" : "twin")}}}}}}}");

        int[] wraps = [10497, 33071, 33648];
        int count = 0;
        foreach (string sampler in from s in wraps from t in wraps from filter in (int[])[9728, 9729] select $"{{'wrapS':{s},'wrapT':{t},'magFilter':{filter}}}")
        {
            string use = $"{{'index':{3 + count}}}";
            sketch.Change($"samplers/{count}={sampler}; textures/{3 + count}={{'source':1,'sampler':{count}}}");
            sketch.Change($"materials/{40 + count++}={{'emissiveTexture':{use},'normalTexture':{use},'occlusionTexture':{use}}}");
        }
        sketch.Load(_content);
        Texture? shared = Assert.Single(Enumerable.Range(0, 40).Select(i => _content.Load<Material>($"sketch#material/{i}").MainTexture).Distinct());
        Assert.Equal(expectedWidth, shared!.Width);
        Assert.Equal($"sketch.gltf: left out: {leftOut}.", Assert.Single(_log.Lines).Message);
    }

    [Fact]
    public void A_picture_that_is_made_smaller_holds_the_means_of_its_pixels()
    {
        using var picture = new SKBitmap(3, 4, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        picture.Pixels = [.. Enumerable.Range(0, 12).Select(static i => new SKColor((byte)(20 * i), 0, 9))];
        using SKData file = picture.Encode(SKEncodedImageFormat.Png, 100);
        Assert.Equal<byte>([170, 0, 9, 255, 50, 0, 9, 255], TextureFiles.Decode(file.Span, mipmaps: false, halvings: 1)!.Bytes.ToArray());
    }

    [Fact]
    public void A_damaged_picture_costs_the_model_only_that_picture()
    {
        using var picture = new SKBitmap(64, 64);
        using SKData file = picture.Encode(SKEncodedImageFormat.Png, 100);
        _content.AddFile("cut.png", file.Span[..^24]);
        new ModelSketch().Change("images/1={'uri':'cut.png'}; textures/1={'source':1}; materials/0/normalTexture/index=1").Load(_content);
        Assert.NotNull(_content.Load<Material>("sketch#material/0").MainTexture);
        Assert.Equal("sketch.gltf: left out: picture 1, which is damaged.", Assert.Single(_log.Lines).Message);
    }

    [Fact]
    public void The_text_of_a_binary_file_may_be_filled_up_with_zeros()
    {
        ReadOnlySpan<byte> text = """{"asset":{"version":"2.0"},"nodes":[{"name":"A"}]}"""u8;
        _content.AddFile("padded.glb", [.. "glTF"u8, 2, 0, 0, 0, 72, 0, 0, 0, 52, 0, 0, 0, .. "JSON"u8, .. text, 0, 0]);
        Assert.Equal("A", _content.Load<GameObject>("padded").Transform.GetChild(0).Name);
    }

    [Fact]
    public void Parts_of_one_name_or_of_none_stay_apart()
    {
        GameObject model = new ModelSketch().Change($$$"""
            materials=[{'name':'sketch'},{'name':'sketch'},{},{},{'name':'stone'}]; meshes/0/name='Body';
            meshes/1={'name':'Body','primitives':[{{{string.Join(',', Enumerable.Range(0, 5).Select(static i => $"{{'attributes':{{'POSITION':@square}},'mode':6,'material':{i}}}"))}}}]};
            nodes/0={'name':'','mesh':1}; animations=[{'name':'1',{{{Slide}}}0}}]},{ {{{Slide}}}0}}]}]
            """).Load(_content);

        Material?[] expected = [.. ((string[])["sketch#material/sketch", "sketch#material/1", "sketch#material/2", "sketch#material/3", "stone"]).Select(_content.Load<Material>)];
        Transform square = model.Transform.GetChild(0);
        Assert.Equal(expected, square.GetComponent<MeshRenderer>()!.SharedMaterials);
        Assert.Same(_content.Load<Mesh>("sketch#mesh/1"), square.GetComponent<MeshFilter>()!.SharedMesh);
        Assert.NotSame(_content.Load<AnimationClip>("sketch#animation/1"), _content.Load<AnimationClip>("sketch#animation/1_"));
        Assert.Equal(new Vector3(-8, 0, 0), PoseAtEnd(model, "1_").Transform.GetChild(0).LocalPosition);
    }

    [Fact]
    public void A_piece_keeps_its_attributes_beside_one_that_lacks_them_and_is_flat()
    {
        // A roof: two triangles that share its ridge, in a list with a vertex that nobody uses.
        new ModelSketch().AddData("roof", "VEC3", [0f, 1, 0, 9, 9, 9, 0, 1, 1, 1, 0, 0, -1, 0, 0]).AddData<byte>("slopes", "SCALAR", [0, 2, 3, 2, 0, 4])
            .AddData("green", "VEC3", ForEachCorner(0f, 1, 0)).AddData("up", "VEC3", ForEachCorner(0f, 1, 0))
            .Change("piece/attributes/COLOR_0=@green; piece/attributes/NORMAL=@up; meshes/0/primitives/1={'attributes':{'POSITION':@roof},'indices':@slopes}").Load(_content);

        var mesh = _content.Load<Mesh>("sketch#mesh/0");
        Assert.Equal((4 + 6, new Vector3(2, 1, 1)), (mesh.VertexCount, mesh.Bounds.Size));
        Assert.Equal((Vector3.UnitY, new Vector2(1, 1), new Color32(0, 255, 0)), (mesh.Normals[2], mesh.GetTexCoords<Vector2>(0)[2], mesh.Colors[2]));
        Assert.Equal(new Color32(255, 255, 255), mesh.Colors[4]);
        for (int corner = 0; corner < 6; corner++)
            Assert.Equal(0, Vector3.Distance(Vector3.Normalize(new(corner < 3 ? -1 : 1, 1, 0)), mesh.Normals[4 + mesh.GetIndices(1)[corner]]), 1e-6f);
    }

    [Fact]
    public void Tiny_matrices_and_instances_stand_where_the_file_has_them()
    {
        GameObject model = new ModelSketch().Change("""
            nodes=[{'scale':[1e5,1e5,1e5],'children':[1]},{'mesh':0,'matrix':[0,1e-5,0,0, 2e-5,0,0,0, 0,0,1e-5,0, 0,0,0,1]}];
            nodes/1/extensions/EXT_mesh_gpu_instancing/attributes/TRANSLATION=@ends; extensionsUsed=['EXT_mesh_gpu_instancing']
            """).Load(_content);
        Transform holder = model.Transform.GetChild(0).GetChild(0);
        Assert.Equal(2, holder.ChildCount);
        Assert.Equal(0, Vector3.Distance(new Vector3(-1, 8.5f, 0), holder.GetChild(1).GetComponent<MeshRenderer>()!.Bounds.Center), 1e-4f);
    }

    [Fact]
    public void A_vertex_keeps_its_four_heaviest_bones()
    {
        new ModelSketch().AddData("light", "VEC4", ForEachCorner(0.1f, 0.2f, 0.05f, 0.25f)).AddData("fifth", "VEC4", ForEachCorner<byte>(4, 0, 0, 0))
            .AddData("heavy", "VEC4", ForEachCorner(0.4f, 0, 0, 0))
            .Change(Skinned + "piece/attributes/WEIGHTS_0=@light; piece/attributes/JOINTS_1=@fifth; piece/attributes/WEIGHTS_1=@heavy").Load(_content);
        BoneWeight kept = _content.Load<Mesh>("sketch#mesh/0").BoneWeights[0];
        Assert.Equal((4, 3, 1, 0), (kept.Bone0, kept.Bone1, kept.Bone2, kept.Bone3));
        Assert.Equal(0, Vector4.Distance(new Vector4(0.4f, 0.25f, 0.2f, 0.1f) / 0.95f, kept.Weights), 1e-6f);
        Assert.Equal("sketch.gltf: left out: all but the four heaviest bones of a vertex.", Assert.Single(_log.Lines).Message);
    }

    [Fact]
    public void Two_skins_of_one_mesh_have_their_own_poses_and_their_boxes_follow_any_bone()
    {
        float[] lift = [1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 5, 0, 1];
        GameObject model = new ModelSketch().AddData<float>("lifted", "MAT4", [.. ForEachCorner(lift), .. lift]).Change($$$"""
            {{{Skinned}}} nodes/7={'name':'Twin','mesh':0,'skin':1}; nodes/0/children/2=7; skins/1={'joints':[1,2,3,4,5],'inverseBindMatrices':@lifted};
            animations=[{ {{{Slide}}}4}}]}]
            """).Load(_content);
        Transform figure = PoseAtEnd(model, "0").Transform;

        var posed = new Mesh();
        foreach ((string name, float height) in (ReadOnlySpan<(string, float)>)[("Top/Body", 0), ("Top/Twin", 5)])
        {
            var skin = figure.Find(name)!.GetComponent<SkinnedMeshRenderer>()!;
            skin.BakeMesh(posed);
            Assert.Equal(new Vector3(-4, height, 0), posed.Vertices[0]);
            Assert.All(posed.Vertices.ToArray(), vertex => Assert.True(skin.Bounds.Contains(vertex) && skin.LocalBounds.Contains(vertex)));
        }
        EngineObject.DestroyImmediate(posed);
    }

    [Fact]
    public void Keys_of_rotations_may_be_sparse()
    {
        GameObject model = new ModelSketch().AddData("turns", "VEC4", [0f, 0, 0, 1, 0, 0, 0, 1]).AddData<byte>("second", "SCALAR", [1]).AddData("half", "VEC4", [0f, 1, 0, 0]).Change("""
            accessors/@turns/sparse={'count':1,'indices':{'bufferView':@second,'componentType':5121},'values':{'bufferView':@half}};
            animations=[{'samplers':[{'input':@times,'output':@turns}],'channels':[{'sampler':0,'target':{'path':'rotation','node':0}}]}]
            """).Load(_content);
        Assert.Equal(-Vector3.UnitZ, PoseAtEnd(model, "0").Transform.GetChild(0).Forward);
    }

    [Fact]
    public void Nothing_is_left_out_of_the_games_own_models()
    {
        foreach (string file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Assets", "Models"), "*.glb"))
        {
            _content.AddFile(Path.GetFileName(file), File.ReadAllBytes(file));
            _content.Load<GameObject>(Path.GetFileNameWithoutExtension(file));
        }
        Assert.Empty(_log.Lines);
    }

    private GameObject PoseAtEnd(GameObject model, string clip)
    {
        _copy = EngineObject.Instantiate(model);
        Animator animator = _copy.AddComponent<Animator>()!;
        animator.Controller = Controller(State("A", _content.Load<AnimationClip>("sketch#animation/" + clip)));
        animator.Update(2);
        return _copy;
    }
}
