/*
 * Plays the launch of the game from the request for the update list until the assets are ready,
 * and checks what a script sees of it: version, progress, log lines and the error view. A typical
 * test offers a list and bundles on Server, calls Launch to start a run, and lets the engine work
 * in RunUntil until a state is reached. Requests travel over a real connection, but the clock is
 * moved by hand, so a test decides when a probe or a timeout is due. A further Launch keeps the
 * data folder and so shows what the next start makes of it.
 */
using Engine;
using Engine.Rendering;
using Engine.UI;
using Tests.Harness;
using Tests.Rendering;
using Tests.RenderPipeline;
using Tests.UI;
using Tulk;
using Xunit;
using static Tests.Assets.ContentFolder;
using static Tests.Hotfix.ContentServer;
using Script = Game.Calls.Hotfix;

namespace Tests.Hotfix;

/// <summary>The launch step with the shipped views, as a script sees it.</summary>
public sealed class HotUpdateTests(GraphicsThread graphics) : ScriptTest
{
    private const string NoNetwork = "No network detected. Please enable your network and restart the game.";
    private const string Outdated = "Please update the game and download the latest version.";

    private readonly Installation _game = new();
    private readonly Scene _before = SceneManager.ActiveScene;
    /// <summary>
    /// The default until the first Launch. LeaveLaunchScene runs on it even then, so it relies on a
    /// default scene not counting as loaded.
    /// </summary>
    private Scene _launch;

    private ContentServer Server => _game.Server;

    private static string? ShownError => GameObject.Find("PreLuanchUILayer/View_Confirm/Text_Content")?.GetComponent<Engine.UI.Text>()!.Content;

    public override void Dispose()
    {
        LeaveLaunchScene();
        _game.Dispose();
        // Many tests provoke errors, so those left over have to be of a known kind: a tag with
        // some text after it, or a line about a bundle. The installation is disposed first, so
        // errors from its end are checked too.
        Assert.All(TakeErrors(), static line => Assert.Matches(@"^\[(hotfix|preLuanchUI)\] ?\S|^The bundle", line));
        base.Dispose();
    }

    [Fact]
    public void An_update_is_fetched_once_and_replaces_what_is_built_in()
    {
        Server.OfferList(App.Version, Server.OfferBundle("note", ZipOfText("Note", "updated"), Delivery.Stalled));
        Launch();
        // Read right after Setup, before the engine has run on and could take in an answer.
        Assert.Equal(("", false, 0f), (Script.AskForVersion(), Script.HasList, Script.Progress));
        RunUntil(() => Script.Progress > 0.4f && Logged("[hotfix] totalBundleCnt = 1") == 2);
        Assert.Equal(("7.1", true, "built in"), (Script.AskForVersion(), Script.HasList, Installation.TextOf("Note")));
        // The stalled server has sent half of the body, rounded down, so the progress rests at 0.5
        // or just below.
        Assert.InRange(Script.Progress, 0.49f, 0.5f);
        Assert.StartsWith("version;7.1\n", File.ReadAllText(BundleCache.Folder + "/update.list"));

        Server.GoOn();
        RunUntil(static () => Script.Progress == 1);
        Assert.Equal("updated", Installation.TextOf("Note"));
        Script.ReportAssetsReady();
        // Destroyed objects compare equal to null and are passed over. The "or" belongs to the
        // pattern, so neither name may be left.
        Assert.DoesNotContain(ObjectRegistry.All<GameObject>(), static left => left != null && left.Name is "PreLuanchUILayer" or "View_Confirm");

        Launch();
        RunUntil(static () => Script.HasList);
        // The bundle is cached from the first run, so the progress is 1 as soon as the list is
        // there, with still one request for a bundle.
        Assert.Equal((1f, "updated", 1), (Script.Progress, Installation.TextOf("Note"), Server.Count(".bundle")));
    }

    [Theory]
    [InlineData(Delivery.Cut)]
    [InlineData(Delivery.Damaged)]
    [InlineData(Delivery.Stalled)]
    [InlineData(Delivery.Missing)]
    public void A_download_that_fails_changes_nothing_and_the_next_start_succeeds(Delivery how)
    {
        Bundle old = Server.OfferBundle("note", ZipOfText("Note", "old"));
        Server.OfferList(App.Version, old);
        Launch();
        RunUntil(static () => Script.Progress == 1);
        string[] cached = _game.Files;

        byte[] zip = ZipOfText("Note", "new");
        Server.OfferList(App.Version, Server.OfferBundle("note", zip, how), old);
        Launch();
        if (how == Delivery.Stalled)
        {
            // Half of the bundle has to be there before the clock jumps; the jump then makes the
            // silence long enough for the request to fail.
            RunUntil(static () => Script.Progress > 0.4f);
            _game.Time.Advance(WebRequest.LongestSilence.TotalSeconds);
        }
        // Also stops at 1, so that a wrong success fails on the next line instead of waiting on.
        RunUntil(static () => Script.Progress == 1 || Script.HasList && WebRequestQueue.IsIdle);
        Assert.InRange(Script.Progress, 0, 0.99f);
        Assert.Equal(cached, _game.Files);
        // The list names the cached old bundle too. That Note is not "old" shows that a cached
        // bundle is not put to use while another of the list is lacking.
        Assert.Equal("built in", Installation.TextOf("Note"));

        // The same zip has the same hash and path, so this replaces the failing answer and the
        // list can stay as it is.
        Server.OfferBundle("note", zip);
        Launch();
        RunUntil(static () => Script.Progress == 1);
        Assert.Equal("new", Installation.TextOf("Note"));
    }

    [Fact]
    public void A_bundle_that_another_running_game_has_fetched_is_in_use_when_the_progress_says_1()
    {
        byte[] zip = ZipOfText("Note", "new");
        Bundle bundle = Server.OfferBundle("note", zip, Delivery.Missing);
        Server.OfferList(App.Version, bundle);
        Launch();
        RunUntil(static () => Script.HasList && WebRequestQueue.IsIdle);

        // Plays the other game: it writes the bundle into the same cache without a request of the
        // launch.
        using var other = new BundleDownload(bundle.Name, bundle.Hash);
        other.Write(zip);
        other.Finish();
        // The engine does not run between Finish and this line, and the progress is read before
        // the text. Once it gives 1, the text has to be the new one.
        Assert.Equal((1f, "new"), (Script.Progress, Installation.TextOf("Note")));
    }

    [Theory]
    [InlineData("", "[hotfix] 下载内容为空")]
    [InlineData("version;1\nServerData/a_b.bundle", "[hotfix] 保存文件失败: ")]
    [InlineData(null, "HTTP 404")]
    public void A_list_that_is_empty_broken_or_missing_counts_as_not_received(string? list, string reason)
    {
        if (list is not null)
            Server.Offer(ListPath, System.Text.Encoding.UTF8.GetBytes(list));
        Launch();
        string? failure = null;
        string path = Path.Combine(BundleCache.Folder, "other", "list");
        // A second request beside that of the launch, hence the count of 2 below; this one hands
        // its failure to the test. The last callback reads the saved list back, so that a line the
        // parser cannot take counts as a failure as well.
        HotfixManager.DownLoadLastBuildFromeServer(Server.Url + ListPath, path, text => failure = text, () => UpdateListParser.Parse(File.ReadAllLines(path), ""));
        RunUntil(() => failure is not null && Server.Count(ListPath) == 2);
        Assert.StartsWith(reason, failure);
        Assert.False(Script.HasList);

        Server.OfferList(App.Version);
        // Called for its effect: as no list was received, it asks the server again. The new list
        // has no bundles, which makes the progress 1.
        Script.AskForVersion();
        RunUntil(static () => Script.Progress == 1);
    }

    /// <summary>
    /// The second profile differs from the usual one in its capitals, so the comparison has to heed
    /// them.
    /// </summary>
    [Theory]
    [InlineData("Default")]
    [InlineData("hotfixbuild")]
    public void Other_profiles_send_nothing_and_show_nothing(string profile) => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(64, 36);
        Launch(profile);
        Assert.Equal((App.Version, true, 1f), (HotfixManager.GetBundlesVersion(), HotfixManager.IsComplted(), HotfixManager.GetAllProgress()));
        HotfixManager.OnAssetsReady();
        Assert.All(Draw(), static pixel => Assert.Equal((0, 0, 0), (pixel.R, pixel.G, pixel.B)));
        // Every text ends with the empty one, so this counts all requests.
        Assert.Equal(0, Server.Count(""));
        Assert.Empty(TakeErrors());

        Launch("HotfixBuild-Release");
        Assert.Equal(0x2F, Draw()[0].B); // the loading view
        RunUntil(() => Server.Count("GET /Release/Android/update_prev_in_server.list") == 1);

        static Color32[] Draw()
        {
            Canvas.UpdateAll();
            return PipelineHarness.Draw();
        }
    });

    [Fact]
    public void Another_base_version_shows_a_view_that_outlasts_the_scene_and_quits()
    {
        Server.OfferList("2.0", Server.OfferBundle("note", ZipOfText("Note", "for another build")));
        Launch();
        RunUntil(static () => Script.HasList);
        Assert.Equal((App.Version, 0f), (Script.AskForVersion(), Script.Progress));
        Script.ReportAssetsReady();
        LeaveLaunchScene();

        using var game = new WidgetStage();
        // Another canvas with a huge image covers the screen. The click below reaches Btn_Confirm
        // only if the error view lies above the order 30000.
        game.Canvas.GetComponent<Canvas>()!.SortingOrder = 30000;
        game.Add<Image>(new Rect(0, 0, 10000, 10000));
        game.Run();
        Assert.Equal((Outdated, 0), (ShownError, Server.Count(".bundle")));
        // The launch scene is unloaded by now, and the view's font must not have gone with it.
        Assert.True(GameObject.Find("Text_Content")!.GetComponent<Engine.UI.Text>()!.Font != null);
        Assert.True(GameObject.Find("Btn_Cancel") == null);
        game.Click(GameObject.Find("Btn_Confirm")!.Transform);
        Assert.True(App.IsQuitting);
    }

    [Theory]
    [InlineData(Delivery.Missing)]
    [InlineData(Delivery.Stalled)]
    public void One_failed_probe_shows_the_view_for_good(Delivery how)
    {
        Launch();
        RunUntil(() => Logged("[network-monitor] network ok: True") == 2);
        Assert.Null(ShownError);

        Server.Offer("/", [], how);
        // The third probe has to be at the server before the clock moves on, or the 3 seconds
        // would pass with no request to time out.
        AfterNextWait(() => Server.Count("HEAD /") == 3);
        if (how == Delivery.Stalled)
            _game.Time.Advance(3);
        RunUntil(static () => ShownError == NoNetwork);

        // Neither a probe that succeeds again nor the report that the assets are ready takes the
        // view away.
        Server.Offer("/", []);
        AfterNextWait(() => Logged("[network-monitor] network ok: True") == 3);
        Script.ReportAssetsReady();
        Assert.Equal(NoNetwork, ShownError);
    }

    [Fact]
    public void A_server_that_goes_after_the_launch_disturbs_nothing()
    {
        Server.OfferList(App.Version, Server.OfferBundle("note", ZipOfText("Note", "updated")));
        Launch();
        RunUntil(() => Script.Progress == 1 && Logged("[network-monitor] network ok: True") == 2);
        Server.Offer("/", [], Delivery.Stalled);
        AfterNextWait(() => Server.Count("HEAD /") == 3);
        // The third probe is still stalled when the launch ends, so its failure comes afterwards.
        // It is logged as not valid now and shows no view.
        Script.ReportAssetsReady();
        _game.Time.Advance(3);
        Server.Offer("/", [], Delivery.Missing);
        RunUntil(() => Logged("[preLuanchUI] not valid now") == 1);
        Server.Dispose();
        Assert.Equal((null, "7.1", 1f, "updated"), (ShownError, Script.AskForVersion(), Script.Progress, Installation.TextOf("Note")));
    }

    [Fact]
    public void Without_its_views_the_launch_says_so_and_goes_on()
    {
        Server.OfferList("2.0");
        // Setup is called without Launch, so the scene with the views is not loaded. The list's
        // foreign base version then calls for a view that is not there.
        LuanchBridge.Setup();
        RunUntil(static () => Script.HasList);
        Assert.Equal(1, Logged("[preLuanchUI] View_Confirm in CreateViewComfirmUI not found"));
        Assert.Equal(1, Logged("[preLuanchUI] View_JumpLoading not found"));
        Assert.NotEqual(0, Logged("[preLuanchUI] View_Confirm not loaded yet"));
    }

    [Fact]
    public void A_single_bundle_can_be_fetched_by_hand()
    {
        Bundle bundle = Server.OfferBundle("note", ZipOfText("Note", "new"));
        // The server looks paths up undecoded, so the download succeeds only if %2F is turned back
        // into a slash before the request.
        HotfixManager.DownloadBundles(bundle.Name, bundle.Hash, bundle.Url.Replace("/Android", "%2FAndroid"));
        RunUntil(() => Logged("[hotfix] 下载完成: note, bundleCnt = 1") == 1);
        // The cached bundle raises the count to 2 without another request.
        HotfixManager.DownloadBundles(bundle.Name, bundle.Hash, bundle.Url);
        Assert.Equal((1, 1), (Logged("[hotfix] note has cached! bundleCnt = 2"), Server.Count(".bundle")));
    }

    private int Logged(string line) => EngineLog.Lines.Count(logged => logged.Message == line);

    /// <summary>
    /// The network monitor waits on the manual clock: one second ends its wait, and RunUntil then
    /// gives the connection time to answer.
    /// </summary>
    private void AfterNextWait(Func<bool> happened)
    {
        _game.Time.Advance(1);
        RunUntil(happened);
    }

    /// <summary>
    /// The scene has to be loaded before Setup, which otherwise finds no views. The default profile
    /// ends in a line break, so the launch has to recognise the name in spite of it.
    /// </summary>
    private void Launch(string profile = "HotfixBuild\n")
    {
        _game.Restart(profile);
        LeaveLaunchScene();
        _launch = SceneManager.Load("views", LoadSceneMode.Additive);
        SceneManager.SetActive(_launch);
        LuanchBridge.Setup();
    }

    private void LeaveLaunchScene()
    {
        // Comes first, so that the scene to be unloaded is no longer the active one.
        SceneManager.SetActive(_before);
        SceneManager.UnloadAsync(_launch);
        RunUntil(() => !_launch.IsLoaded);
    }
}
