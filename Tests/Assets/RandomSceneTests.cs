/*
 * Drives scene loads, unloads, template copies, new parents and destruction in random order, and
 * holds the engine against a plain model. Act makes at most one change per step, and its helpers
 * record the outcome in _scenes, _templates and _copies as if it had finished at once, though the
 * engine may need many frames. During the steps the looks of the objects are checked; the scene
 * list and the pictures in memory are compared after Settle has let the pending work end.
 * StartAnew comes before each seed, so that nothing of the last run counts in the next.
 */
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Assets;

/// <summary>
/// A script that waits for nothing, against a model in which each call is done at once. Each object of the content is
/// named after its material, which tells what has to be in memory.
/// </summary>
public sealed class RandomSceneTests : ScriptTest
{
    private const string Empty = "empty";

    /// <summary>The materials of a parent and its child, by the key of their scene or template.</summary>
    private static readonly Dictionary<string, string[]> Uses = new()
    {
        ["lane"] = ["grass", "stone"],
        ["arena"] = ["sand", "stone"],
        ["cave"] = ["rock", "ice"],
        ["hero"] = ["skin", "steel"],
        ["tower"] = ["stone", "flag"],
    };

    private static readonly string[] SceneKeys = ["lane", "arena", "cave"];
    private static readonly string[] TemplateKeys = ["hero", "tower"];
    /// <summary>
    /// Static fields are set in the order of the text, so this has to stay below Uses. "stone" is
    /// shared by lane, arena and tower, so ten names give eight materials, and its picture may go
    /// only with its last user.
    /// </summary>
    private static readonly string[] Materials = [.. Uses.Values.SelectMany(names => names).Distinct()];

    private readonly ContentFolder _content = new([
        .. SceneKeys.Select(key => (key + ".scene", $$"""{ "objects": [ {{Tree(key)}}, { "name": "{{Empty}}" } ] }""")),
        .. TemplateKeys.Select(key => (key + ".template", Tree(key))),
        .. Materials.Select(name => (name + ".material", $$"""{ "shader": "Drovan/Unlit", "values": { "_BaseMap": "{{name}}-picture" } }"""))]);

    /// <summary>
    /// The model's scenes in the order the engine should list them; ByKey tells which ones the
    /// Addressable call may unload.
    /// </summary>
    private readonly List<(Scene Scene, string Name, bool ByKey)> _scenes = [];
    private readonly Dictionary<string, AssetHandle<GameObject>> _templates = [];
    private readonly List<(GameObject Root, string Key)> _copies = [];

    public RandomSceneTests()
    {
        foreach (string name in Materials)
            _content.AddPicture(name + "-picture.png", 1, new Color32(1, 2, 3, 255));
    }

    public override void Dispose()
    {
        base.Dispose();
        _content.Dispose();
    }

    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    public void Scenes_end_as_if_each_call_was_awaited_and_assets_live_as_long_as_their_users(int framesPerSecond)
    {
        for (int seed = 0; seed < 15; seed++)
        {
            // The seed makes a failing run repeatable and differs between the two frame rates:
            // seed 3 gives 3020 at 20 frames and 3200 at 200.
            var random = new Random(seed * 1000 + framesPerSecond);
            StartAnew();
            for (int step = 0; step < 40; step++)
            {
                Act(random);
                // At 20 frames per second the draw runs from -6 to 4, so 7 of 11 draws run no
                // frame and calls pile up on unfinished ones; at 200 it reaches 49. Before each
                // frame there is also a chance of one in twelve to stop.
                for (int frames = random.Next(-6, framesPerSecond / 4); frames > 0 && random.Next(12) > 0; frames--)
                {
                    MainLoop.RunFrame(1f / framesPerSecond);
                    Thread.Sleep(0);
                }
                Assert.All(Objects().Where(o => o.Name != Empty), o => Assert.True(
                    o.GetComponent<MeshRenderer>()!.SharedMaterial.Alive()?.GetTexture(Shader.PropertyToId("_BaseMap")) != null, $"seed {seed}: {o.Name} has lost its looks"));
            }

            Settle();
            Assert.Equal(_scenes.Select(s => s.Scene), Enumerable.Range(0, SceneManager.Count).Select(SceneManager.SceneAt));
            AssertOnlyUsedAssetsLive();
            ReplaceAllScenes();
            AssertOnlyUsedAssetsLive();
        }
        StartAnew();
    }

    private void Act(Random random)
    {
        T Any<T>(IReadOnlyList<T> items) => items[random.Next(items.Count)];
        GameObject[] objects = [.. Objects()];
        LoadSceneMode mode = random.Next(3) == 0 ? LoadSceneMode.Single : LoadSceneMode.Additive;
        switch (random.Next(16))
        {
            case 0 or 1:
                Load(MethodSigCS.SceneManager_LoadSceneAsync, Any(SceneKeys), mode);
                break;
            case 2 or 3:
                Load(MethodSigCS.Addressable_LoadSceneAsync, Any(SceneKeys), mode);
                break;
            case 4:
                Load(MethodSigCS.SceneManager_LoadScene, Any(SceneKeys), mode);
                break;
            case 5 or 6:
                Unload(Any(_scenes), byKey: random.Next(2) == 0);
                break;
            case 7:
                Copy(Any(TemplateKeys));
                break;
            case 8:
                if (_templates.Remove(Any(TemplateKeys), out AssetHandle<GameObject> handle))
                    handle.Release();
                break;
            case 9:
                EngineObject.DontDestroyOnLoad(new GameObject(Empty));
                break;
            case 10 when objects.Length > 0:
                EngineObject.DontDestroyOnLoad(Any(objects));
                break;
            case 11 or 12 or 13 when objects.Length > 0:
                (Transform child, Transform parent) = (Any(objects).Transform, Any(objects).Transform);
                // An object can't hang below its own descendant, so in that case the child becomes
                // a root instead.
                child.SetParent(parent.IsChildOf(child) ? null : parent);
                break;
            case 14 when objects.Length > 0:
                int doomed = HandleOf(Any(objects));
                Call.To(MethodSigCS.GO_Destroy).With(doomed).Send();
                break;
            case 15:
                Call.To(MethodSigCS.SceneManager_setActiveScene).With(Any(_scenes).Scene).Send();
                break;
        }
    }

    private void Load(MethodSigCS call, string key, LoadSceneMode mode)
    {
        Call.To(call).With(key).With(mode).With(LocalPhysicsMode.None).Send();
        if (mode == LoadSceneMode.Single)
            _scenes.Clear();
        // A load puts its scene at the end of the list even before it has been read, so the last
        // one is the one just asked for.
        _scenes.Add((SceneManager.SceneAt(SceneManager.Count - 1), key, call == MethodSigCS.Addressable_LoadSceneAsync));
    }

    private void Unload((Scene Scene, string Name, bool ByKey) scene, bool byKey)
    {
        // The last scene can't go, and the Addressable call takes only scenes that came by key,
        // while the plain call takes both kinds. A refusal gives false and one error, and the
        // model stays as it is.
        bool begins = _scenes.Count > 1 && (scene.ByKey || !byKey);
        MethodSigCS call = byKey ? MethodSigCS.Addressable_UnLoadSceneAsync : MethodSigCS.SceneManager_UnloadSceneAsync;
        Assert.Equal(begins, Call.To(call).With(scene.Scene).With(UnloadSceneOptions.None).Send().Read<bool>());
        Assert.Equal(begins ? 0 : 1, TakeErrors().Length);
        if (begins)
            _scenes.Remove(scene);
    }

    private void Copy(string key)
    {
        if (!_templates.ContainsKey(key))
            _templates.Add(key, AssetSystem.LoadNow<GameObject>(key));
        GameObject copy = EngineObject.Instantiate(_templates[key].Result!);
        // Objects() finds its objects by name, so the copy's root takes the name of its material,
        // "skin" for a hero.
        copy.Name = Uses[key][0];
        _copies.Add((copy, key));
    }

    /// <summary>Ends when all that was asked for is done, since the load that is asked for here comes last.</summary>
    private void Settle()
    {
        SceneOperation last = SceneManager.LoadAsync(SceneKeys[0], LoadSceneMode.Additive)!;
        last.Abandon();
        ContentFolder.RunUntil(() => last.IsDone);
    }

    private void ReplaceAllScenes()
    {
        Scene fresh = SceneManager.Create("after " + SceneManager.SceneAt(SceneManager.Count - 1).Handle);
        for (int i = 0; i < SceneManager.Count - 1; i++)
            SceneManager.UnloadAsync(SceneManager.SceneAt(i));
        ContentFolder.RunUntil(() => SceneManager.Count == 1);
        _scenes.Clear();
        _scenes.Add((fresh, fresh.Name, false));
    }

    private void StartAnew()
    {
        ReplaceAllScenes();
        // What was kept outside the scenes survives their end. The array is needed since
        // destroying changes what Objects() walks through.
        foreach (GameObject left in Objects().ToArray())
            EngineObject.DestroyImmediate(left);
        foreach (AssetHandle<GameObject> handle in _templates.Values)
            handle.Release();
        _templates.Clear();
        _copies.Clear();
        AssertOnlyUsedAssetsLive();
    }

    private void AssertOnlyUsedAssetsLive()
    {
        // A scene, a held template and a living copy need both of their materials, whatever became
        // of their parts; any other surviving object needs only its own. If the hero's handle is
        // released and its one copy loses its root after "steel" was moved away, "steel-picture"
        // has to stay and "skin-picture" has to go.
        IEnumerable<string> whole = [.. _scenes.Select(s => s.Name), .. _templates.Keys, .. _copies.Where(c => c.Root != null).Select(c => c.Key)];
        IEnumerable<string> used = whole.SelectMany(key => Uses.GetValueOrDefault(key, [])).Concat(Objects().Select(o => o.Name));
        // Only the expected names are made distinct, so a picture that is in memory twice fails as
        // well.
        Assert.Equal(
            used.Distinct().Where(name => name != Empty).Select(name => name + "-picture").Order(),
            ObjectRegistry.All<Texture2D>().Select(t => t.Name).Where(name => Materials.Any(m => name == m + "-picture")).Order());
    }

    private static IEnumerable<GameObject> Objects() => SceneManager.ActiveObjects().Where(o => o.Name == Empty || Materials.Contains(o.Name));

    private static string Tree(string key) => Object(Uses[key][0], children: Object(Uses[key][1], children: $$"""{ "name": "{{Empty}}" }"""));

    private static string Object(string material, string children) =>
        $$"""{ "name": "{{material}}", "components": [ { "class": "MeshRenderer", "SharedMaterial": "{{material}}" } ], "children": [ {{children}} ] }""";
}
