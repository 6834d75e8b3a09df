/*
 * Plays the script's side of the asset binding: Call.To sends a request as the script would, and
 * TakeCalls gives what the engine has told the script in return. Assets go by handle, counted from
 * 1 as the script first hears of them, and show up as "t1" in the recorded calls. The private Load
 * sends a request, runs frames until the answer is there and returns all calls on the way. The
 * constructor opens the content folder before it initializes AssetManager.
 */
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Assets;

public sealed class AssetBindingTests : ScriptTest
{
    private readonly ContentFolder _content = new(
        ("hero.template", "{ \"name\": \"hero\" }"),
        ("note.txt", "twelve bytes"),
        ("empty.txt", ""),
        ("walk.asset", "{ \"class\": \"AnimationClip\" }"));

    public AssetBindingTests() => AssetManager.Initialization();

    public override void Dispose()
    {
        // The script side ends first, while the content folder that its assets came from is still
        // open.
        base.Dispose();
        _content.Dispose();
    }

    [Fact]
    public void A_template_is_loaded_by_key_copied_and_found()
    {
        // The first load announces the prefab under handle 1 and then calls back; the second finds
        // it known and only calls back.
        Assert.Equal(["AssetPrefabAlloc \"hero\" 1", "AssetOnLoadCallback t1"], Load("hero"));
        Assert.Equal(["AssetOnLoadCallback t1"], Load("hero"));
        Twin copy = Call.To(MethodSigCS.Asset_Prefab_Instantiate).With(1).Send().Read<Twin>();
        Assert.Equal(copy, Call.To(MethodSigCS.GO_Find).With("hero(Clone)").Send().Read<Twin>());
        Assert.Equal(1024u, Call.To(MethodSigCS.Asset_GetSize).With(1).Send().Read<uint>());

        // The script's wrapper and each copy keep the template.
        GameObject template = BindingObjectManager.Find<Prefab>(1)!.prefab!;
        // The copy alone holds the template now, so it lives on until the copy is destroyed. A
        // destroyed object compares equal to null although the variable still refers to it.
        Call.To(MethodSigCS.ObjectFreeWrapper).With(1).Send();
        Assert.True(template != null);
        Call.To(MethodSigCS.GO_Destroy).With(HandleOf(copy)).Send();
        Assert.True(template == null);

        Assert.Equal("t0", Call.To(MethodSigCS.Asset_Prefab_Instantiate).With(1).Send().Read<Twin>().ToString());
        Assert.Equal(["can not find prefab!"], TakeErrors());
    }

    [Theory]
    [InlineData("nothing", "AssetManager.Load can not load target id<nothing>")]
    [InlineData("walk", "AssetManager.Load can not load target type<Engine.AnimationClip>!")]
    public void A_failed_load_is_told_in_these_words(string key, string message) =>
        Assert.Equal([$"AssetOnLoadFailed \"{key}\" \"{message}\""], Load(key));

    [Fact]
    public void An_asset_that_the_script_knows_already_gets_its_key()
    {
        var note = _content.Load<TextAsset>("note");
        // Handing the object over by itself announces it with an empty key; the load by key
        // afterwards adds the key to the same handle.
        LongPtr twin = note.ToNativePointer();
        Assert.Equal(["AssetTextAlloc \"\" 1"], TakeCalls());
        Assert.Equal(["AssetUpgradeToFileAssets t1 \"note\"", "AssetOnLoadCallback t1"], Load("note"));
        Assert.Equal(["AssetOnLoadCallback t1"], Load("note"));
        Assert.Equal(12u, Call.To(MethodSigCS.Asset_GetSize).With(HandleOf(twin)).Send().Read<uint>());

        Load("empty");
        Assert.Equal(0u, Call.To(MethodSigCS.Asset_GetSize).With(2).Send().Read<uint>());
        Assert.Contains(EngineLog.Lines, line => line.Message == "size is zero! object :: TextAsset");
    }

    [Fact]
    public void A_load_that_ends_after_the_script_gives_its_asset_back()
    {
        // Taken before the request, so a return to this count shows that the load has let go of
        // its file.
        int files = AssetFile.SharedCount; // settings stay for the whole run
        Assert.True(Call.To(MethodSigCS.Asset_Load).With("hero").Send().Read<bool>());
        // No frame has run since the request, so its answer is still due when the script ends.
        // TakeCalls then drops what the new setup sent, and nothing may follow it.
        ManagedInvokeBridge.Release(skip_script_release: false);
        Assert.True(ManagedInvokeBridge.Setup());
        TakeCalls();
        ContentFolder.RunUntil(() => AssetFile.SharedCount == files);
        Assert.Empty(TakeCalls());
    }

    [Fact]
    public void Textures_of_all_kinds_are_known_by_their_exact_class()
    {
        Texture flat = new Texture2D(1, 1);
        // Four calls follow for three objects. The variable's type is a base class, or the cast
        // makes it one, yet the exact class is announced; the repeated texture brings no second
        // announcement.
        flat.ToNativePointer();
        ((Texture2D)flat).ToNativePointer();
        ((Motion)new AnimationClip()).ToNativePointer();
        ((AnimatorController)new AnimatorOverrideController()).ToNativePointer();
        Assert.Equal(["AssetTexture2DAlloc \"\" 1", "AssetAnimationClipAlloc \"\" 2", "AssetAnimatorOverrideControllerAlloc \"\" 3"], TakeCalls());
        Assert.True(((Texture?)null).ToNativePointer() == 0);
    }

    /// <summary>Loads a key as the script does and gives what it hears of it.</summary>
    private string[] Load(string key)
    {
        // Drops older calls, so the result holds those of this load alone.
        TakeCalls();
        Assert.True(Call.To(MethodSigCS.Asset_Load).With(key).Send().Read<bool>());
        var calls = new List<string>();
        ContentFolder.RunUntil(() =>
        {
            // Calls may arrive over several frames and are gathered until one begins with
            // "AssetOnLoad", which fits both success and failure.
            calls.AddRange(TakeCalls());
            return calls.Any(c => c.StartsWith("AssetOnLoad"));
        });
        return [.. calls];
    }
}
