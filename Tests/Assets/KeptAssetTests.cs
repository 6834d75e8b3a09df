/*
 * Loads a scene beside an object that outlives it, passes something from the scene to that object,
 * unloads the scene and looks at which assets are still there. The constructor prepares this for
 * each test: the scene "lane" is open and the wall, its material and the picture in it are at
 * hand. UnloadLane ends the scene and waits for it. An asset has been destroyed when it compares
 * equal to null, although the field still refers to it.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Assets;

/// <summary>Which assets an object keeps when it outlives its scene.</summary>
public sealed class KeptAssetTests : IDisposable
{
    private static readonly int BaseMap = Shader.PropertyToId("_BaseMap");

    /// <summary>
    /// stone.material names "picture", which is not in this list; the constructor adds it before
    /// the scene is loaded.
    /// </summary>
    private readonly ContentFolder _content = new(
        ("stone.material", """{ "shader": "Drovan/Unlit", "values": { "_BaseMap": "picture" } }"""),
        ("paint.material", """{ "shader": "Drovan/Unlit" }"""),
        ("dusk.asset", """{ "class": "VolumeProfile" }"""),
        ("ball.template", """{ "children": [ { "name": "core" } ] }"""),
        ("lane.scene", """
            { "objects": [
                { "name": "wall", "components": [ { "class": "MeshRenderer", "SharedMaterial": "stone" } ] },
                { "name": "mood", "components": [ { "class": "Volume", "Profile": "dusk" } ] },
                { "name": "thrower", "components": [ { "class": "Thrower", "Ball": "ball" } ] } ] }
            """));

    private readonly GameObject _kept = new("kept");
    private readonly Scene _lane;
    private readonly MeshRenderer _wall;
    private readonly Material _stone;
    private readonly Texture2D _picture;

    public KeptAssetTests()
    {
        _content.AddPicture("picture.png", 1, new Color32(1, 2, 3, 255));
        EngineObject.DontDestroyOnLoad(_kept);
        // Additive, so the scene comes beside what is there already and can be unloaded by itself.
        _lane = SceneManager.Load("lane", LoadSceneMode.Additive);
        _wall = GameObject.Find("/wall")!.GetComponent<MeshRenderer>()!;
        _stone = _wall.SharedMaterial!;
        _picture = (Texture2D)_stone.GetTexture(BaseMap)!;
    }

    public void Dispose()
    {
        // Before the folder closes, so the object's hold on assets ends first. After the theory
        // the object is already gone here.
        EngineObject.DestroyImmediate(_kept);
        _content.Dispose();
    }

    /// <summary>
    /// In each way the kept object reaches the picture by another route. Only "material" hands over
    /// the stone itself; the copy has the same picture but is a material of its own.
    /// </summary>
    [Theory]
    [InlineData("material")]
    [InlineData("copy of the material")]
    [InlineData("property block")]
    [InlineData("new sprite")]
    [InlineData("canvas renderer")]
    public void An_object_keeps_what_it_was_given_of_a_scene(string way)
    {
        if (way == "new sprite")
            _kept.AddComponent<Engine.UI.Image>()!.OverrideSprite = Sprite.Create(_picture, new Rect(0, 0, 1, 1), Vector2.Zero);
        else if (way == "canvas renderer")
            _kept.AddComponent<CanvasRenderer>()!.SetTexture(_picture);
        else if (way == "property block")
        {
            var block = new MaterialPropertyBlock();
            block.SetTexture(BaseMap, _picture);
            _kept.AddComponent<MeshRenderer>()!.SetPropertyBlock(block);
        }
        else
            _kept.AddComponent<MeshRenderer>()!.SharedMaterial = way == "material" ? _stone : new Material(_stone);

        UnloadLane();
        Assert.Equal((true, way == "material"), (_picture != null, _stone != null));
        // The last user of the picture goes, and the picture must go with it.
        EngineObject.DestroyImmediate(_kept);
        Assert.True(_picture == null);
    }

    [Fact]
    public void An_object_keeps_what_it_came_with_but_not_what_a_handle_has_brought()
    {
        AssetHandle<Material> handle = AssetSystem.LoadNow<Material>("paint");
        // The wall came with stone and now shows paint, which only the handle brought. After the
        // unload stone is kept although the renderer no longer uses it, and paint ends with its
        // handle.
        Material paint = _wall.SharedMaterial = handle.Result!;
        // Moves the wall under the kept object, out of the scene that is about to end.
        _wall.Transform.SetParent(_kept.Transform);
        UnloadLane();
        handle.Release();
        Assert.Equal((true, false), (_stone != null, paint != null));
    }

    [Fact]
    public void An_object_keeps_the_template_that_it_names_by_a_component()
    {
        Thrower thrower = GameObject.Find("/thrower")!.GetComponent<Thrower>()!;
        thrower.Transform.SetParent(_kept.Transform);
        UnloadLane();
        // The thrower's field holds the template; stone had only the wall, which went with the
        // scene.
        Assert.Equal((true, false), (thrower.Ball != null, _stone != null));
    }

    [Fact]
    public void A_volume_keeps_the_profile_that_its_scene_gave_it_as_its_own()
    {
        Volume mood = GameObject.Find("/mood")!.GetComponent<Volume>()!;
        VolumeProfile dusk = mood.Profile;
        EngineObject.DontDestroyOnLoad(mood);
        UnloadLane();
        // Noted before the volume is destroyed, since the profile must end with it.
        bool hasStayed = dusk != null;
        EngineObject.DestroyImmediate(mood.GameObject);
        Assert.Equal((true, false), (hasStayed, dusk != null));
    }

    private void UnloadLane()
    {
        SceneOperation unload = SceneManager.UnloadAsync(_lane)!;
        // The unload takes effect over later frames, so a check made at once would come too early.
        ContentFolder.RunUntil(() => unload.IsDone);
    }

    /// <summary>
    /// lane.scene names this class as text, so a new name here must be changed there too.
    /// </summary>
    private sealed class Thrower : SceneComponent
    {
        public Transform? Ball = null;
    }
}
