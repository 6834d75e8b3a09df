/*
 * Checks what a script gets from the scene calls: the answer at once, the reports in later frames,
 * and the errors when a call is refused. A test sends a call through Call.To, mostly runs frames
 * until a report or a state appears, and then compares the scenes of SceneManager, which all tests
 * share. TakeCalls, TakeReceived and TakeErrors empty what they hand out, so a test that needs
 * earlier entries has to keep them itself. LoadByKey and WaitForProgress carry a load to its end,
 * and Dispose leaves one empty scene for the next test.
 */
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Assets;

public sealed class SceneBindingTests : ScriptTest
{
    private readonly Scene _home = SceneManager.ActiveScene;
    /// <summary>
    /// In "broken" the field is "nam", which an object does not have: the file is found, so the
    /// load begins, and it fails only when it is read.
    /// </summary>
    private readonly ContentFolder _content = new(
        ("lane.scene", "{ \"lighting\": { \"fog\": true, \"fogColor\": \"#FF0000\" }, \"objects\": [ { \"name\": \"tower\" }, { \"name\": \"river\", \"children\": [ { \"name\": \"bridge\" } ] } ] }"),
        ("arena.scene", "{ \"objects\": [ { \"name\": \"ring\" } ] }"),
        ("broken.scene", "{ \"objects\": [ { \"nam\": \"x\" } ] }"));

    public override void Dispose()
    {
        Time.TimeScale = 1;
        base.Dispose();
        SceneManager.SetActive(SceneManager.Create("after " + _home.Handle)); // the next test begins in an empty scene
        // An unload ends in a later frame, so each round asks for the first scene and runs one.
        // The new active scene was added last and remains.
        while (SceneManager.LoadedCount > 1)
        {
            SceneManager.UnloadAsync(SceneManager.SceneAt(0));
            MainLoop.RunFrame(0.01f);
        }
        _content.Dispose();
    }

    [Theory]
    [InlineData(MethodSigCS.SceneManager_LoadSceneAsync)]
    [InlineData(MethodSigCS.Addressable_LoadSceneAsync)]
    public void A_scene_is_loaded_in_the_background_also_while_the_game_is_paused(MethodSigCS load)
    {
        Time.TimeScale = 0;
        var old = new GameObject("old");
        HandleOf(old);
        TakeCalls();
        Assert.True(Call.To(load).With("lane").With(LoadSceneMode.Single).With(LocalPhysicsMode.None).Send().Read<bool>());
        // The call clears the active scene before it returns, while the new scene is read in the
        // frames after it.
        Assert.True(old == null);
        Assert.Equal("GODoEvent t1 2", TakeCalls()[0]); // told before the object ends

        float[] progress = WaitForProgress("lane");
        // The reports never fall, and 1 comes once and last, so a script may take it as the end of
        // the load.
        Assert.Equal(progress.Order(), progress);
        Assert.Equal(1f, progress[^1]);
        Assert.Single(progress, 1f);

        Scene lane = Call.To(MethodSigCS.SceneManager_getActiveScene).Send().Read<Scene>();
        Assert.Equal("lane", Call.To(MethodSigCS.Scene_getName).With(lane).Send().ReadText());
        Assert.False(_home.IsValid);
        Twin[] roots = Call.To(MethodSigCS.Scene_GetRootGameObjects).With(lane).Send().ReadArray<Twin>()!;
        Assert.Equal(["tower", "river"], roots.Select(r => Call.To(MethodSigCS.GO_GetName).With(HandleOf(r)).Send().ReadText()));
    }

    [Fact]
    public void A_scene_that_cannot_be_loaded_leaves_everything_as_it_is()
    {
        var kept = new GameObject("kept");
        foreach (MethodSigCS load in new[] { MethodSigCS.SceneManager_LoadSceneAsync, MethodSigCS.Addressable_LoadSceneAsync })
        {
            Assert.False(Call.To(load).With("moon").With(LoadSceneMode.Single).With(LocalPhysicsMode.None).Send().Read<bool>());
            Assert.StartsWith("[sceneManager] LoadSceneAsync failed ", Assert.Single(TakeErrors()));
        }
        // The call that loads at once answers with a scene, and gives 0 for one it can't find.
        Assert.Equal(0, Call.To(MethodSigCS.SceneManager_LoadScene).With("moon").With(LoadSceneMode.Single).With(LocalPhysicsMode.None).Send().Read<int>());
        Assert.Single(TakeErrors());
        Assert.True(kept != null);

        foreach (MethodSigCS load in new[] { MethodSigCS.SceneManager_LoadSceneAsync, MethodSigCS.Addressable_LoadSceneAsync })
        {
            Assert.True(Call.To(load).With("broken").With(LoadSceneMode.Additive).With(LocalPhysicsMode.None).Send().Read<bool>());
            var calls = new List<string>();
            ContentFolder.RunUntil(() =>
            {
                // Each look at the calls empties them, so they are gathered here; otherwise a
                // success told along with the failure would be missed below.
                calls.AddRange(TakeCalls());
                return calls.Exists(c => c.StartsWith("AssetOnLoadFailed \"broken\" \"broken.scene(1): objects[0].nam: "));
            });
            // Half a second of game time, in which a success that is told late would still show
            // up.
            for (int frame = 0; frame < 50; frame++)
                MainLoop.RunFrame(0.01f);
            Assert.DoesNotContain("SceneManagerAsyncLoadInvoke \"broken\" 1", calls.Concat(TakeCalls()));
            Assert.NotEmpty(TakeErrors());
        }
        Assert.Equal(1, SceneManager.Count);
    }

    [Fact]
    public void A_scene_is_loaded_within_the_call()
    {
        var kept = new GameObject("kept");
        EngineObject.DontDestroyOnLoad(kept);
        Scene lane = Call.To(MethodSigCS.SceneManager_LoadScene).With("lane").With(LoadSceneMode.Single).With(LocalPhysicsMode.Physics3D).Send().Read<Scene>();
        // No frame runs between the call and this line. The two roots are tower and river; bridge
        // is a child and doesn't count.
        Assert.Equal((lane, 2, LocalPhysicsMode.Physics3D), (SceneManager.ActiveScene, lane.RootCount, lane.LocalPhysics));
        Assert.Equal((0, "lane.scene", true), (lane.BuildIndex, lane.Path, lane.IsLoaded));
        Assert.NotNull(GameObject.Find("/river/bridge"));
        Assert.Same(kept, GameObject.Find("kept"));
        Assert.Equal(1, SceneManager.Count);
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public void What_the_script_takes_out_of_a_scene_as_that_ends_comes_along(bool isHungElsewhere, bool isUnloaded)
    {
        GameObject bag = new("bag"), level = new("level"), hero = new("hero");
        // The last scene can't be unloaded, so another has to exist before _home can go. The three
        // objects were made earlier and stay in _home.
        if (isUnloaded)
            SceneManager.SetActive(SceneManager.Create("next"));
        EngineObject.DontDestroyOnLoad(bag);
        HandleOf(level);
        int saved = HandleOf(hero), keeper = HandleOf(bag);
        // This answer runs inside the call that tells the script of an object's end, so the script
        // changes the scene while the engine is clearing it. Hero would go with the same scene,
        // and has to survive both under a parent outside it and as a kept object of its own.
        Answer = call =>
        {
            if (call.ToString() == "GODoEvent t1 2" && isHungElsewhere)
                Call.To(MethodSigCS.Transform_SetParent).With(saved).With(keeper).With(true).Send();
            else if (call.ToString() == "GODoEvent t1 2")
                Call.To(MethodSigCS.GO_DontDestroyOnLoad).With(saved).Send();
            return null;
        };
        if (isUnloaded)
            SceneManager.UnloadAsync(_home);
        else
            Call.To(MethodSigCS.SceneManager_LoadScene).With("lane").With(LoadSceneMode.Single).With(LocalPhysicsMode.None).Send();
        MainLoop.RunFrame(0.01f);
        Assert.True(level == null && hero != null && hero.ActiveInHierarchy);
        Assert.Equal("hero", Call.To(MethodSigCS.GO_GetName).With(saved).Send().ReadText());
    }

    [Fact]
    public void Scenes_loaded_by_key_are_unloaded_before_the_next_one_that_replaces_them()
    {
        LoadByKey("lane", LoadSceneMode.Single);
        LoadByKey("arena", LoadSceneMode.Additive);
        Assert.Equal(["lane", "arena"], SceneNames());
        // Fog and colour come from lane's file and stay when arena is added, which brings no
        // lighting.
        Assert.Equal((true, new Color(1, 0, 0)), (SceneLighting.Fog, SceneLighting.FogColor));
        EngineLog.Clear();
        LoadByKey("arena", LoadSceneMode.Single);
        Assert.Equal(["arena"], SceneNames());
        Assert.False(SceneLighting.Fog); // its file says nothing about light
        string[] expected = ["UnloadAllScenes Begin: lane", "UnloadAllScenes Begin: arena", "UnloadAllScenes Completed: lane", "UnloadAllScenes Completed: arena"];
        // Both sides are sorted, as the test asks for the four messages and not for their order.
        Assert.Equal(expected.Order(), EngineLog.Lines.Select(l => l.Message.Replace("[sceneManager] ", "")).Where(m => m.StartsWith("UnloadAll")).Order());
        Assert.Equal(1, SceneManager.FindByName("arena").RootCount);
    }

    [Fact]
    public void A_scene_that_is_still_loading_by_key_goes_with_them_also_when_the_next_one_fails()
    {
        Call.To(MethodSigCS.Addressable_LoadSceneAsync).With("lane").With(LoadSceneMode.Additive).With(LocalPhysicsMode.None).Send();
        Call.To(MethodSigCS.Addressable_LoadSceneAsync).With("broken").With(LoadSceneMode.Single).With(LocalPhysicsMode.None).Send();
        // The single load by key first has to unload lane, and that waits until lane has finished
        // loading; so lane's success is told although its scene goes afterwards. Broken then
        // fails, which leaves _home as the only scene.
        ContentFolder.RunUntil(() => TakeCalls().Contains("SceneManagerAsyncLoadInvoke \"lane\" 1"));
        ContentFolder.RunUntil(() => !SceneManager.FindByName("broken").IsValid);
        Assert.Single(TakeErrors());
        Assert.Equal([_home.Name], SceneNames());
    }

    [Fact]
    public void A_scene_is_unloaded_by_the_way_it_came()
    {
        LoadByKey("lane", LoadSceneMode.Additive);
        Scene lane = SceneManager.FindByName("lane");
        // _home was not loaded by key, so the Addressable call finds no record of it and refuses.
        Assert.False(Call.To(MethodSigCS.Addressable_UnLoadSceneAsync).With(_home).With(0).Send().Read<bool>());
        Assert.Equal(["Scene Instance has not found: " + _home.Name], TakeErrors());
        TakeCalls();
        Assert.True(Call.To(MethodSigCS.Addressable_UnLoadSceneAsync).With(lane).With(0).Send().Read<bool>());
        ContentFolder.RunUntil(() => TakeCalls().Contains($"SceneManagerAsyncUnloadInvoke {lane.Handle} 1"));
        // For a scene that is gone the answer is -1 in place of an array.
        Assert.Equal(-1, Call.To(MethodSigCS.Scene_GetRootGameObjects).With(lane).Send().ReadCompact());

        Assert.False(Call.To(MethodSigCS.SceneManager_UnloadSceneAsync).With(_home).With(0).Send().Read<bool>()); // the last one
        Assert.StartsWith("[sceneManager] UnloadSceneAsync failed ", Assert.Single(TakeErrors()));
    }

    [Theory]
    [InlineData(MethodSigCS.SceneManager_UnloadSceneAsync)]
    [InlineData(MethodSigCS.Addressable_UnLoadSceneAsync)]
    public void A_scene_that_is_being_unloaded_is_not_unloaded_again(MethodSigCS unload)
    {
        LoadByKey("lane", LoadSceneMode.Additive);
        Scene lane = SceneManager.FindByName("lane");
        Assert.True(Call.To(unload).With(lane).With(0).Send().Read<bool>());
        var kept = new GameObject("kept"); // an unload that begins would end it, with all of the active scene
        Assert.False(Call.To(unload).With(lane).With(0).Send().Read<bool>());
        Assert.Contains("is being unloaded already", Assert.Single(TakeErrors()));
        Assert.True(kept != null);
        ContentFolder.RunUntil(() => TakeCalls().Contains($"SceneManagerAsyncUnloadInvoke {lane.Handle} 1"));
        Assert.Equal([_home.Name], SceneNames());
    }

    [Theory]
    [InlineData(MethodSigCS.SceneManager_LoadSceneAsync, MethodSigCS.Addressable_LoadSceneAsync, LoadSceneMode.Additive, "lane arena")]
    [InlineData(MethodSigCS.SceneManager_LoadSceneAsync, MethodSigCS.Addressable_LoadSceneAsync, LoadSceneMode.Single, "arena")]
    [InlineData(MethodSigCS.Addressable_LoadSceneAsync, MethodSigCS.Addressable_LoadSceneAsync, LoadSceneMode.Additive, "lane arena")]
    [InlineData(MethodSigCS.Addressable_LoadSceneAsync, MethodSigCS.SceneManager_LoadSceneAsync, LoadSceneMode.Single, "arena")]
    [InlineData(MethodSigCS.SceneManager_LoadSceneAsync, MethodSigCS.SceneManager_LoadScene, LoadSceneMode.Additive, "lane arena")]
    [InlineData(MethodSigCS.Addressable_LoadSceneAsync, MethodSigCS.SceneManager_LoadScene, LoadSceneMode.Single, "arena")]
    public void A_load_is_not_undone_by_one_that_was_asked_for_before_it(MethodSigCS first, MethodSigCS second, LoadSceneMode mode, string expected)
    {
        LoadByKey("arena", LoadSceneMode.Additive); // a single load by key has to unload it before it reads its own file
        Call.To(first).With("lane").With(LoadSceneMode.Single).With(LocalPhysicsMode.None).Send();
        Call.To(second).With("arena").With(mode).With(LocalPhysicsMode.None).Send();
        bool isAtOnce = second == MethodSigCS.SceneManager_LoadScene;
        // LoadScene returns with its scene loaded; after a background call the new scene is listed
        // last but not loaded yet.
        Assert.Equal(isAtOnce, SceneManager.SceneAt(SceneManager.Count - 1).IsLoaded);

        int ends = 0;
        // Only the background calls report an end, so one is expected when the second call is
        // LoadScene and two otherwise. Lane's end is told even where a single load replaces it.
        // The sum is kept over the frames, since each look empties the calls.
        ContentFolder.RunUntil(() => (ends += TakeCalls().Count(c => c.StartsWith("SceneManagerAsyncLoadInvoke") && c.EndsWith(" 1"))) == (isAtOnce ? 1 : 2));
        // Lane, loaded as single, removes _home and the first arena. An additive arena then joins
        // it, giving "lane arena"; a single one replaces it, giving "arena".
        Assert.Equal(expected, string.Join(' ', SceneNames()));
        Assert.NotNull(GameObject.Find("/ring"));
    }

    [Fact]
    public void A_scene_that_is_held_back_holds_back_those_behind_it_while_they_are_read()
    {
        SceneOperation first = SceneManager.LoadAsync("lane")!, second = SceneManager.LoadAsync("arena", LoadSceneMode.Additive)!;
        first.AllowActivation = false;
        // Both files are read by now, yet the second scene has to wait, since scenes become active
        // in the order they were asked for. Once the first is let go, one frame is enough for
        // both.
        ContentFolder.RunUntil(() => Math.Min(first.Progress, second.Progress) >= SceneOperation.ReadyProgress);
        MainLoop.RunFrame(0.01f);
        bool hasWaited = !second.IsDone;
        first.AllowActivation = true;
        MainLoop.RunFrame(0.01f);
        Assert.Equal((true, true, true), (hasWaited, first.Scene.IsLoaded, second.Scene.IsLoaded));
    }

    [Theory]
    [InlineData(MethodSigCS.SceneManager_UnloadSceneAsync, "none", false, false)]
    [InlineData(MethodSigCS.SceneManager_UnloadSceneAsync, "dead", false, false)]
    [InlineData(MethodSigCS.SceneManager_UnloadSceneAsync, "other", true, true)]
    [InlineData(MethodSigCS.SceneManager_UnloadSceneAsync, "last", false, true)]
    [InlineData(MethodSigCS.Addressable_UnLoadSceneAsync, "none", false, false)]
    [InlineData(MethodSigCS.Addressable_UnLoadSceneAsync, "other", false, false)]
    [InlineData(MethodSigCS.Addressable_UnLoadSceneAsync, "by key", true, true)]
    [InlineData(MethodSigCS.Addressable_UnLoadSceneAsync, "last", false, true)]
    public void An_unload_clears_the_active_scene_when_it_begins_or_is_meant_for_that_scene(MethodSigCS unload, string which, bool begins, bool clears)
    {
        if (which == "by key")
            LoadByKey("lane", LoadSceneMode.Additive);
        else if (which != "last")
            SceneManager.Create("lane");
        Scene scene = which switch { "none" => default, "last" => _home, _ => SceneManager.FindByName("lane") };
        // Merging moves lane into _home and ends it, so scene is no longer valid, though it isn't
        // the default value either.
        if (which == "dead")
            SceneManager.Merge(scene, _home);

        // This object stands in the active scene. It ends with an unload that begins, even that of
        // another scene, and also with a refused one that names the active scene itself; other
        // refusals leave it alone.
        var standing = new GameObject("standing");
        Assert.Equal(begins, Call.To(unload).With(scene).With(UnloadSceneOptions.None).Send().Read<bool>());
        Assert.Equal((clears, begins ? 0 : 1), (standing == null, TakeErrors().Length));
        ContentFolder.RunUntil(() => !begins || !scene.IsValid);
    }

    [Fact]
    public void An_unload_that_counted_on_a_load_which_fails_leaves_the_last_scene_and_says_so()
    {
        Call.To(MethodSigCS.SceneManager_LoadSceneAsync).With("broken").With(LoadSceneMode.Additive).With(LocalPhysicsMode.None).Send();
        // The load that is still running counts as a second scene, so the unload is taken on. Once
        // broken fails, _home is the last scene again: the unload is given up with an error, and
        // no success may follow in the later frames.
        Assert.True(Call.To(MethodSigCS.SceneManager_UnloadSceneAsync).With(_home).With(UnloadSceneOptions.None).Send().Read<bool>());
        ContentFolder.RunUntil(() => TakeErrors().Any(e => e.StartsWith("[sceneManager] UnloadSceneAsync failed")));
        MainLoop.RunFrame(0.3f);
        MainLoop.RunFrame(0.3f);
        Assert.True(_home.IsLoaded);
        Assert.DoesNotContain($"SceneManagerAsyncUnloadInvoke {_home.Handle} 1", TakeCalls());
    }

    [Fact]
    public void A_creation_clears_the_active_scene_unless_it_is_refused()
    {
        SceneManager.Create("taken");
        var standing = new GameObject("standing");
        Call.To(MethodSigCS.SceneManager_CreateScene).With("taken").Send();
        Call.To(MethodSigCS.SceneManager_CreateScene_1).With("").With(LocalPhysicsMode.None).Send();
        // The two refusals give one error each and spare the object; the creation that succeeds
        // below clears the active scene.
        Assert.Equal((true, 2), (standing != null, TakeErrors().Length));
        Call.To(MethodSigCS.SceneManager_CreateScene).With("free").Send();
        Assert.True(standing == null);
    }

    [Fact]
    public void A_load_that_outlives_the_script_is_given_up()
    {
        Call.To(MethodSigCS.SceneManager_LoadSceneAsync).With("lane").With(LoadSceneMode.Additive).With(LocalPhysicsMode.None).Send();
        Call.To(MethodSigCS.Addressable_LoadSceneAsync).With("arena").With(LoadSceneMode.Additive).With(LocalPhysicsMode.None).Send();
        // The script goes while two loads are running. Their scenes have to vanish, and the script
        // that is set up afterwards may hear only of its own start, not of loads asked for before
        // it.
        ManagedInvokeBridge.Release(skip_script_release: false);
        TakeCalls();
        ContentFolder.RunUntil(() => SceneManager.Count == 1);
        Assert.True(ManagedInvokeBridge.Setup());
        Assert.Equal(["ApplicationStart"], TakeReceived().Select(c => c.Id.ToString()));
    }

    [Fact]
    public void Objects_move_between_scenes()
    {
        Scene made = Call.To(MethodSigCS.SceneManager_CreateScene).With("made").Send().Read<Scene>();
        var first = new GameObject("first");
        var second = new GameObject("second");
        int handle = HandleOf(first);
        Call.To(MethodSigCS.SceneManager_MoveGameObjectToScene).With(handle).With(made).Send();
        Assert.Equal((1, 1), (made.RootCount, _home.RootCount));
        // Merging moves the roots of _home behind those of made, so second follows first, and made
        // becomes the active scene.
        Call.To(MethodSigCS.SceneManager_MergeScenes).With(_home).With(made).Send();
        Assert.False(_home.IsValid);
        Assert.Equal(made, SceneManager.ActiveScene);
        Assert.Equal([first, second], Roots(made));
    }

    private void LoadByKey(string key, LoadSceneMode mode)
    {
        // The key must name a scene that can be read, as the wait is met only by the report of 1.
        Assert.True(Call.To(MethodSigCS.Addressable_LoadSceneAsync).With(key).With(mode).With(LocalPhysicsMode.None).Send().Read<bool>());
        WaitForProgress(key);
    }

    /// <summary>What the script hears of a load, up to the end.</summary>
    private float[] WaitForProgress(string scene)
    {
        var reports = new List<float>();
        ContentFolder.RunUntil(() =>
        {
            foreach (ReceivedCall call in TakeReceived().Where(c => c.Id == MethodSigScript.SceneManagerAsyncLoadInvoke))
            {
                MessageReader arguments = call.Read();
                // A report of another load fails the test here, so no second load may report while
                // this waits.
                Assert.Equal(scene, arguments.ReadText());
                reports.Add(arguments.Read<float>());
            }
            return reports.Contains(1f);
        });
        return [.. reports];
    }

    private static IEnumerable<string> SceneNames() => Enumerable.Range(0, SceneManager.Count).Select(i => SceneManager.SceneAt(i).Name);

    private static List<GameObject> Roots(Scene scene)
    {
        var roots = new List<GameObject>();
        scene.GetRootObjects(roots);
        return roots;
    }

    [Fact]
    public void Of_the_last_two_scenes_only_one_can_go_in_a_frame_and_the_other_later()
    {
        Call.To(MethodSigCS.Addressable_LoadSceneAsync).With("lane").With(LoadSceneMode.Single).With(LocalPhysicsMode.None).Send();
        WaitForProgress("lane");
        // Load returns with arena loaded, so both scenes stand before the first unload. Lane came
        // by key, which the Addressable call requires.
        Scene lane = SceneManager.ActiveScene, arena = SceneManager.Load("arena", LoadSceneMode.Additive);
        bool Unload(MethodSigCS call, Scene scene) => Call.To(call).With(scene).With(UnloadSceneOptions.None).Send().Read<bool>();

        Assert.True(Unload(MethodSigCS.SceneManager_UnloadSceneAsync, arena));
        // Arena is already on its way out, so lane counts as the last scene. A third scene lifts
        // that, and lane may go as well.
        Assert.False(Unload(MethodSigCS.Addressable_UnLoadSceneAsync, lane));
        Assert.Contains("is the last one", Assert.Single(TakeErrors()));

        SceneManager.Create("third");
        Assert.True(Unload(MethodSigCS.Addressable_UnLoadSceneAsync, lane));
        ContentFolder.RunUntil(() => !lane.IsValid && !arena.IsValid);
    }
}
