/*
 * Checks bundles from their download to the assets they replace, against real files in a data
 * folder and an HTTP server on this machine. A test offers zips through Server.OfferBundle and
 * hands the bundles to Use, which waits until the web request queue is idle. It then looks at the
 * outcome: the asset that a key gives, the files left in the data folder, the requests that
 * reached the server or the errors in the log. xUnit makes a new instance for each test case, so
 * each has its own installation and log capture, which Dispose undoes.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using Engine;
using Tulk;
using Xunit;
using static Tests.Assets.ContentFolder;
using static Tests.Hotfix.ContentServer;

namespace Tests.Hotfix;

public sealed class BundleTests : IDisposable
{
    private readonly Installation _game = new();
    private readonly LogCapture _log = new();

    private ContentServer Server => _game.Server;

    public void Dispose()
    {
        _log.Dispose();
        _game.Dispose();
    }

    [Fact]
    public void More_bundles_than_run_at_once_all_come_and_the_first_has_the_say()
    {
        // Bundles 0 and 1 both claim the key Note, so "text 0" shows that the earlier one wins;
        // the others take Note2 to Note6. The names lead upwards, yet the files have to stay in
        // the cache folder.
        Bundle[] bundles = [.. Enumerable.Range(0, 7).Select(i => Server.OfferBundle($"../../b{i}", ZipOfText(i < 2 ? "Note" : $"Note{i}", $"text {i}")))];
        // Bundle 0 is listed twice, the second time with its hash in capitals, and the next line
        // hands all seven over again. The count of 7 requests shows that neither leads to a second
        // fetch.
        Bundles.Use([.. bundles, bundles[0] with { Hash = bundles[0].Hash.ToUpperInvariant() }]);
        Use(bundles);
        Assert.Equal(("text 0", "text 6"), (Installation.TextOf("Note"), Installation.TextOf("Note6")));
        Assert.Equal(7, Server.Count(".bundle"));
        Assert.All(_game.Files, file => Assert.StartsWith(BundleCache.Folder, file));
        // A bundle leaves three files: the two entries of its zip and one that the cache adds.
        Assert.Equal(7 * 3, _game.Files.Length);
    }

    [Fact]
    public void A_scene_of_a_bundle_takes_the_place_of_the_built_in_one_and_finds_assets_of_both()
    {
        // Taken while the built-in scene is still in place, so that the bundle's scene is seen to
        // keep its index.
        int index = SceneManager.BuildIndexOf("views.scene");
        Use(Server.OfferBundle("scene", Zip(
            ("catalogue.txt", "Views views.scene\nThing thing.template"),
            ("views.scene", """{ "objects": [ { "template": "Thing" } ] }"""),
            ("thing.template", """{ "name": "new thing", "components": [ { "class": "Image", "Sprite": "Ui/Panel" } ] }"""))));
        Scene scene = SceneManager.Load("views", LoadSceneMode.Additive);
        Assert.Equal(index, scene.BuildIndex);
        Assert.Contains(SceneManager.ActiveObjects(), made => made.Name.StartsWith("new thing"));
        SceneManager.UnloadAsync(scene);
        RunUntil(() => !scene.IsLoaded);
    }

    [Fact]
    public void A_text_that_is_copied_as_a_template_comes_from_the_bundle_too()
    {
        Use(Server.OfferBundle("settings", Zip(
            ("catalogue.txt", "ContentServer server.asset\nCopy copy.asset"), // the built-in content has a file of the first name too
            ("server.asset", """{ "class": "ContentServerSettings", "cdnUrl": "new" }"""),
            ("copy.asset", """{ "$template": "ContentServer" }"""))));
        // Copy takes its fields from the key ContentServer. The built-in asset of that key holds
        // the address of the test's server, so "new" has to come from the bundle.
        AssetHandle<ContentServerSettings> load = AssetSystem.LoadNow<ContentServerSettings>("Copy");
        Assert.Equal("new", load.Result!.cdnUrl);
        load.Release();
    }

    [Theory]
    [InlineData("../../../../escaped.txt", "Note a.txt", "leads out")]
    [InlineData(@"..\..\escaped.txt", "Note a.txt", "leads out")]
    [InlineData("/tmp/escaped.txt", "Note a.txt", "leads out")]
    [InlineData("b.txt", "Note ../bundle.zip", "leads out")]
    [InlineData("b.txt", "Note /etc/passwd", "leads out")]
    [InlineData("b.txt", "Note c.txt", "lacks its file")]
    [InlineData("b.txt", "Note", "a key and a file")]
    public void A_bundle_that_leads_outside_or_is_broken_is_refused(string entry, string catalogue, string reason)
    {
        // The entry a.txt is good in each case. That not even this file is left shows that a
        // bundle is refused as a whole and not entry by entry.
        Use(Server.OfferBundle("bad", Zip(("catalogue.txt", catalogue), ("a.txt", "a"), (entry, "b"))));
        Assert.Contains(reason, Assert.Single(_log.Errors));
        Assert.Empty(_game.Files);
        Assert.Equal("built in", Installation.TextOf("Note"));
    }

    [Theory]
    [InlineData(CompressionLevel.NoCompression, 10u, "does not have the 10 bytes")]
    [InlineData(CompressionLevel.Optimal, 10u, "wrong checksum")]
    [InlineData(CompressionLevel.Optimal, 0u, "wrong checksum")]
    [InlineData(CompressionLevel.Optimal, 2000u, "does not have the 2000 bytes")]
    [InlineData(CompressionLevel.Optimal, 3u << 30, "larger than 2048 MB")]
    public void A_zip_that_declares_a_wrong_or_huge_size_is_refused(CompressionLevel level, uint declared, string reason)
    {
        byte[] zip = Zip(level, ("catalogue.txt", "Note a.txt"), ("a.txt", new string('a', 1000)));
        // In a zip's central directory the uncompressed size stands 24 bytes into a record, and
        // the last record is that of a.txt, which was added last. Its data still has 1000 bytes:
        // with 10 declared the compressed entry fails on its checksum, with 2000 it runs short,
        // and 3u << 30 is 3072 MB, over the limit.
        BinaryPrimitives.WriteUInt32LittleEndian(zip.AsSpan(zip.AsSpan().LastIndexOf("PK\u0001\u0002"u8) + 24), declared);
        Use(Server.OfferBundle("lying", zip));
        Assert.Contains(reason, Assert.Single(_log.Errors));
        Assert.Empty(_game.Files);
    }

    [Fact]
    public void A_size_that_reads_as_negative_makes_no_room_for_other_files()
    {
        // The folder's name ends in 12 bytes that become its field for a size of 64 bits.
        byte[] zip = Zip(("catalogue.txt", "Note a.txt"), ("a.txt", "a"), ("d/123456789012", ""));
        Span<byte> record = zip.AsSpan(zip.AsSpan().LastIndexOf("PK\u0001\u0002"u8));
        // The size becomes the mark that sends a reader to the 64-bit field. The name shrinks from
        // 14 bytes to 2 and the extra field takes the other 12, so the record keeps its length.
        Convert.FromHexString("FFFFFFFF" + "0200" + "0C00").CopyTo(record[24..]);
        // The extra field starts at 48, after 46 fixed bytes and the name "d/". It holds the kind
        // 1, the length 8 and a value that a signed 64-bit number reads as -2^40. Added to a total
        // of sizes, that would make room for other files.
        Convert.FromHexString("0100" + "0800" + "0000000000FFFFFF").CopyTo(record[48..]);
        Use(Server.OfferBundle("lying", zip));
        Assert.Contains("larger than 2048 MB", Assert.Single(_log.Errors));
    }

    [Fact]
    public void A_whole_bundle_that_is_not_the_one_of_the_hash_is_refused()
    {
        Bundle listed = Server.OfferBundle("note", ZipOfText("Note", "listed"));
        // The address leads to a well-formed zip with another text, so its hash alone can give it
        // away.
        Use(listed with { Url = Server.OfferBundle("note", ZipOfText("Note", "other")).Url });
        Assert.Contains($"not {listed.Hash}", Assert.Single(_log.Errors));
        Assert.Empty(_game.Files);
    }

    /// <summary>
    /// keptBytes is the length that the file is cut to, and a negative one deletes it: 2 leaves
    /// "ne" of "new".
    /// </summary>
    [Theory]
    [InlineData("text.txt", 0)]
    [InlineData("text.txt", 2)]
    [InlineData("catalogue.txt", 0)]
    [InlineData("picture.png", 1)] // no key names it
    [InlineData("picture.png", -1)]
    [InlineData(".sizes.json", 0)]
    [InlineData(".sizes.json", -1)]
    public void The_next_start_fetches_a_bundle_again_of_which_a_file_was_cut_or_deleted(string name, int keptBytes)
    {
        Bundle bundle = Server.OfferBundle("note", Zip(
            ("catalogue.txt", "Note Texts/text.txt"), ("Texts/text.txt", "new"), ("picture.png", "pixels"), ("empty", ""), (".sizes.json", "foreign")));
        Use(bundle);
        // Read before the damage, so that the last line can compare the contents and not just the
        // names.
        string[] whole = [.. _game.Files.Select(File.ReadAllText)];
        string path = _game.Files.Single(file => file.EndsWith(name));
        if (keptBytes < 0)
            File.Delete(path);
        else
            File.WriteAllBytes(path, File.ReadAllBytes(path)[..keptBytes]);

        // The first start has to fetch the bundle again, which makes two requests. The second has
        // to find it whole, so the count stays at 2.
        for (int start = 0; start < 2; start++)
        {
            _game.Restart();
            Use(bundle);
            Assert.Equal(("new", 2), (Installation.TextOf("Note"), Server.Count(".bundle")));
        }
        Assert.Equal(whole, _game.Files.Select(File.ReadAllText));
    }

    /// <summary>
    /// The byteLength of 8 is the true size of note.txt, which holds "built in", so the length
    /// gives no other ground for an error than the path.
    /// </summary>
    [Theory]
    [InlineData("a.texture", """{ "picture": "../../../../content/Ui/panel.png" }""")]
    [InlineData("a.gltf", """{ "asset": { "version": "2.0" }, "buffers": [ { "uri": "../../../../content/note.txt", "byteLength": 8 } ] }""")]
    public void A_file_of_a_bundle_cannot_name_one_outside(string file, string text)
    {
        Use(Server.OfferBundle("prying", Zip(("catalogue.txt", $"Prying {file}"), (file, text))));
        AssetHandle<EngineObject> load = AssetSystem.LoadNow<EngineObject>("Prying");
        Assert.Contains("leads out", load.Error!.Message);
        load.Release();
    }

    /// <summary>
    /// The last text would lead far above the cache folder if it were taken for a folder's name.
    /// The download of such a bundle comes to its end without an error but leaves no file.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("0123")]
    [InlineData("../../../../../../../../../../..")]
    public void A_text_that_is_no_hash_is_never_cached(string hash)
    {
        Bundle bundle = Server.OfferBundle("odd", ZipOfText("Note", "new")) with { Hash = hash };
        Use(bundle);
        WebRequestOperation download = Bundles.Download(bundle);
        RunUntil(() => download.IsDone);
        Assert.False(bundle.IsCached);
        Assert.Empty(_game.Files);
        Assert.Empty(_log.Errors);
    }

    [Fact]
    public void The_next_start_mends_a_bundle_that_lost_a_file_and_removes_what_a_killed_process_left()
    {
        Bundle bundle = Server.OfferBundle("note", ZipOfText("Note", "new"));
        Use(bundle);
        string[] whole = _game.Files;
        File.Delete(whole.Single(file => file.EndsWith("text.txt")));
        // Two unfinished downloads lie in the incoming folder: one that nobody holds, and one
        // whose file stays open until the end of the test, as if another process were writing it.
        // The restart may remove just the first.
        string incoming = Path.Combine(BundleCache.Folder, "incoming");
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(incoming, "killed")).FullName, "bundle.zip"), "half");
        using FileStream running = File.Create(Path.Combine(Directory.CreateDirectory(Path.Combine(incoming, "running")).FullName, "bundle.zip"));

        _game.Restart();
        Use(bundle);
        Assert.Equal("new", Installation.TextOf("Note"));
        // Files is sorted, so this also relies on the incoming folder coming after that of the
        // bundle.
        Assert.Equal([.. whole, running.Name], _game.Files);
    }

    /// <summary>
    /// Waits for an idle queue and not for success, so it also returns when a bundle is refused.
    /// </summary>
    private static void Use(params Bundle[] bundles)
    {
        Bundles.Use(bundles);
        RunUntil(static () => WebRequestQueue.IsIdle);
    }
}
