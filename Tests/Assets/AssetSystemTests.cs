/*
 * Checks AssetSystem from request to release: when a load completes, what a failure says, how a
 * file fills fields by name, and when an asset is destroyed. Each test writes its own
 * ContentFolder, asks by key and waits with RunUntil or uses LoadNow. Weapon and Fighter are the
 * classes that the files name, with fields for the kinds of value under test. An asset's life is
 * tested by comparing it with null, which is true for a destroyed object too.
 */
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Assets;

public sealed class AssetSystemTests
{
    /// <summary>
    /// Next and Parts can hold a weapon written in place, the key of another file, or "#" and an id
    /// from the same file.
    /// </summary>
    public sealed class Weapon : SettingsAsset
    {
        public int Damage;
        public Weapon? Next;
        public List<Weapon> Parts = [];
    }

    public sealed class Fighter : SceneComponent
    {
        public Weapon? Weapon;
        public Transform? Target;
        public LoadSceneMode Mode;
        public Vector3[] Places = [];
        /// <summary>
        /// The attribute lets a private field be stored; files name it "_hidden", underscore
        /// included.
        /// </summary>
        [Serialized] private int _hidden = 1;

        public int Hidden => _hidden;
    }

    [Fact]
    public void A_load_completes_once_in_a_later_frame_and_ends_with_the_last_handle()
    {
        using var content = new ContentFolder(("a.txt", "hello"));
        int completions = 0;
        AssetHandle<TextAsset> first = AssetSystem.Load<TextAsset>("a");
        // Asks for the same key by the base class; it must yield the very same object, not a
        // second one.
        AssetHandle<EngineObject> second = AssetSystem.Load<EngineObject>("a");
        first.OnCompleted(_ => completions++);
        Assert.False(first.IsDone);
        ContentFolder.RunUntil(() => first.IsDone && second.IsDone);

        TextAsset text = first.Result!;
        Assert.Equal((1, "hello", 1f), (completions, text.Text, first.Progress));
        Assert.Same(text, second.Result);
        AssetHandle<TextAsset> third = AssetSystem.Load<TextAsset>("a");
        Assert.False(third.IsDone); // also when the asset is there already

        // Released before it is done, which must neither disturb the others nor end the asset.
        third.Release();
        first.Release();
        // The second release of one handle must not count again, or the text would be gone while
        // the second handle still holds it.
        first.Release();
        Assert.True(text != null);
        second.Release();
        Assert.True(text == null);
        // A released handle is no longer valid but still counts as done, so a loop that waits for
        // IsDone ends.
        Assert.False(second.IsValid);
        Assert.True(second.IsDone);
    }

    /// <summary>
    /// A message names the file, the line and the path of the field: in value.asset the text "3"
    /// stands on the third line, inside Next, hence "value.asset(3): Next.Damage". A failure in a
    /// needed asset is appended to the place that needed it, as "broken" shows.
    /// </summary>
    [Theory]
    [InlineData("nothing", "No asset has the key 'nothing'.")]
    [InlineData("text", "The asset 'text' is a TextAsset, not a Weapon.")]
    [InlineData("syntax", "syntax.asset(3): ")]
    [InlineData("letters", "letters.asset(2): ")]
    [InlineData("field", "field.asset(2): Damge: Weapon has no stored field of this name; it has")]
    [InlineData("value", "value.asset(3): Next.Damage: a number is expected, here is a text.")]
    [InlineData("missing", "missing.asset(1): Next: no asset has the key 'sword'.")]
    [InlineData("kind", "kind.asset(1): Next: 'text' is no Weapon.")]
    [InlineData("broken", "broken.asset(1): Next: value.asset(3): Next.Damage: a number is expected")]
    [InlineData("circle", "circle.asset(1): Next: circle.asset needs circle.asset in turn.")]
    [InlineData("component", "component.template(2): components[0].Places[1]: 3 numbers are expected, here are 2.")]
    public void A_failed_load_says_what_is_wrong_and_where(string key, string message)
    {
        using var content = new ContentFolder(
            ("text.txt", ""),
            ("syntax.asset", "{\n\"class\": \"Weapon\",\n\"Damage\" 3 }"),
            ("letters.asset", "{ \"class\": \"Weapon\",\n\"\\ud800\": 3 }"), // half a letter
            ("field.asset", "{ \"class\": \"Weapon\",\n\"Damge\": 3 }"),
            ("value.asset", "{ \"class\": \"Weapon\",\n\"Next\": { \"class\": \"Weapon\",\n\"Damage\": \"3\" } }"),
            ("missing.asset", "{ \"class\": \"Weapon\", \"Next\": \"sword\" }"),
            ("kind.asset", "{ \"class\": \"Weapon\", \"Next\": \"text\" }"),
            ("broken.asset", "{ \"class\": \"Weapon\", \"Next\": \"value\" }"),
            ("circle.asset", "{ \"class\": \"Weapon\", \"Next\": \"circle\" }"),
            ("component.template", "{ \"components\": [ { \"class\": \"Fighter\",\n\"Places\": [[1, 2, 3], [1, 2]] } ] }"));
        // Asks for a Weapon even where the key is a template. The row "component" still expects
        // the error from within the file, so a fault in the content is told rather than the wrong
        // type.
        AssetHandle<Weapon> handle = AssetSystem.Load<Weapon>(key);
        ContentFolder.RunUntil(() => handle.IsDone);
        Assert.Equal(AssetStatus.Failed, handle.Status);
        Assert.StartsWith(message, handle.Error!.Message);
        handle.Release();
    }

    [Fact]
    public void A_template_is_filled_by_name_and_keeps_its_assets_while_a_copy_lives()
    {
        // "#tip" refers to the part with that "$id", so both entries of Parts must be one object.
        using var content = new ContentFolder(
            ("sword.asset", "{ \"class\": \"Weapon\", \"Damage\": 7, \"Parts\": [ { \"class\": \"Weapon\", \"$id\": \"tip\" }, \"#tip\" ] }"),
            ("inner.template", "{ \"name\": \"inner\", \"components\": [ { \"class\": \"Fighter\", \"_hidden\": 3, \"Mode\": \"Additive\" } ] }"),
            ("hero.template", """
                {
                  "name": "Hero", "tag": "player", "layer": "UI", "rotation": [0, 90, 0],
                  "components": [ { "class": "Fighter", "Weapon": "sword", "Target": "#hand", "Places": [[1, 2, 3]] } ],
                  "children": [
                    // a template in a template, with one field of its component changed
                    { "template": "inner", "$id": "hand", "position": [1, 0, 0], "components": [ { "class": "Fighter", "Mode": "Single" } ] },
                  ],
                }
                """));
        AssetHandle<GameObject> handle = AssetSystem.LoadNow<GameObject>("hero");
        GameObject template = handle.Result!;
        GameObject copy = EngineObject.Instantiate(template);
        var fighter = copy.GetComponent<Fighter>()!;
        Weapon sword = fighter.Weapon!;
        var inner = fighter.Target!.GetComponent<Fighter>()!;
        Assert.Equal(("Hero(Clone)", "player", Layers.UI), (copy.Name, copy.Tag, copy.Layer));
        Assert.Equal("sword", sword.Name); // its file says none
        Assert.Equal((7, 2, new Vector3(1, 2, 3)), (sword.Damage, sword.Parts.Count, fighter.Places[0]));
        Assert.Same(sword.Parts[0], sword.Parts[1]);
        // The reference leads to the copy's own child, not to the one in the template.
        Assert.Same(copy.Transform.GetChild(0), fighter.Target);
        // Only Mode is named again in hero.template, so _hidden keeps the 3 from inner.template.
        Assert.Equal((3, LoadSceneMode.Single), (inner.Hidden, inner.Mode));
        // The child lies at x = 1 under a root turned by 90 degrees about y, which carries it to z
        // = -1.
        Assert.True(Vector3.Distance(new Vector3(0, 0, -1), fighter.Target.Position) < 1e-5f);

        // From here the copy alone keeps the template and its sword; destroying it ends both.
        handle.Release();
        Assert.True(sword != null);
        EngineObject.DestroyImmediate(copy);
        Assert.True(sword == null);
        Assert.True(template == null);
    }
}
