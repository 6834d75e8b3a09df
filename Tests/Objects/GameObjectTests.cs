/*
 * Checks the life of scene objects: when callbacks run, how trees wake and end, what copies take
 * over, and how poses, rotations and searches behave. Most tests hang objects below _root, give
 * them a Recorder and compare the list Calls with the expected order. A Recorder notes each
 * callback first and then runs the matching delegate, through which a test changes the tree in the
 * middle of an engine operation. Start, Update and postponed destruction need MainLoop.RunFrame.
 * Errors that the engine logs instead of throwing are gathered by a LogCapture, which has to exist
 * before the call that causes them.
 */
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Objects;

public sealed class GameObjectTests : IDisposable
{
    /// <summary>
    /// Static because a Recorder is made by AddComponent and knows nothing of the test instance.
    /// xUnit makes a new instance for each test case, so the constructor empties the list between
    /// cases.
    /// </summary>
    private static readonly List<string> Calls = [];
    private readonly GameObject _root = new("root");

    public GameObjectTests() => Calls.Clear();

    /// <summary>
    /// Takes along whatever still hangs below _root; objects elsewhere have to be destroyed by
    /// their test. Some tests have ended _root by then, so a second call must do no harm.
    /// </summary>
    public void Dispose() => EngineObject.DestroyImmediate(_root);

    /// <summary>
    /// Hides a component reference in an array inside a struct, to see whether copying finds
    /// references that deep.
    /// </summary>
    private record struct Link(int Number, Recorder?[] To);

    private sealed class Recorder : SceneComponent
    {
        public int Number;
        public Recorder? Friend;
        public Link Link;
        public List<int> List = [];
        public Action? OnEnabled;
        public Action? OnDisabled;
        public Action? OnDestroyed;

        protected override void Awake() => Calls.Add("awake " + Name);

        protected override void OnEnable()
        {
            Calls.Add("enable " + Name);
            OnEnabled?.Invoke();
        }

        protected override void Start() => Calls.Add("start " + Name);

        protected override void Update()
        {
            Calls.Add("update " + Name);
            // A negative Number makes the update fail, after it has been noted in Calls.
            if (Number < 0)
                throw new InvalidOperationException("broken update");
        }

        protected override void OnDisable()
        {
            Calls.Add("disable " + Name);
            OnDisabled?.Invoke();
        }

        protected override void OnDestroy()
        {
            Calls.Add("destroy " + Name);
            OnDestroyed?.Invoke();
        }
    }

    private GameObject Child(string name)
    {
        var child = new GameObject(name);
        child.Transform.SetParent(_root.Transform);
        return child;
    }

    [Fact]
    public void Callbacks_run_inside_the_call_that_causes_them()
    {
        GameObject child = Child("c");
        // Hidden before the component is added, so that not even Awake may run until the tree is
        // shown.
        _root.SetActive(false);
        child.AddComponent<Recorder>();
        Assert.Empty(Calls);

        _root.SetActive(true);
        Assert.Equal(["awake c", "enable c"], Calls);
        MainLoop.RunFrame(0.01f);
        MainLoop.RunFrame(0.01f);
        // Start comes once, before the first update, and belongs to the frame and not to
        // SetActive.
        Assert.Equal(["start c", "update c", "update c"], Calls[2..]);

        child.GetComponent<Recorder>()!.Enabled = false;
        EngineObject.DestroyImmediate(child);
        // The component was already disabled by hand, so destroying its object must not bring a
        // second "disable c".
        Assert.Equal(["disable c", "destroy c"], Calls[5..]);
    }

    /// <summary>Above b and its child c lies a, whose callback changes b before anything below has been told.</summary>
    [Theory]
    [InlineData("nothing", "+a +b +c")]
    [InlineData("b is hidden", "+a")]
    [InlineData("b is hidden and shown", "+a +b +c")]
    [InlineData("b goes to the root", "+a +b +c")]
    [InlineData("b goes below a hidden object", "+a")]
    [InlineData("b is destroyed", "+a")]
    [InlineData("a is hidden", "+a -a")]
    public void Objects_wake_as_a_whole_whatever_the_first_does_to_the_others(string change, string expected)
    {
        // With the root hidden, the Recorders can be added and the delegate set before the first
        // callback runs.
        _root.SetActive(false);
        (GameObject a, GameObject b, GameObject c, GameObject hidden) = (Child("a"), Child("b"), Child("c"), new("hidden"));
        hidden.SetActive(false);
        b.Transform.SetParent(a.Transform);
        c.Transform.SetParent(b.Transform);
        foreach (GameObject made in new[] { a, b, c })
            made.AddComponent<Recorder>();
        a.GetComponent<Recorder>()!.OnEnabled = () =>
        {
            // The whole tree counts as active before the first callback, although b and c have not
            // been told yet.
            Assert.True(c.ActiveInHierarchy);
            switch (change)
            {
                case "a is hidden":
                    // Only a has heard that it was enabled, so only a hears of the opposite; b and
                    // c stay silent.
                    a.SetActive(false);
                    break;
                case "b is hidden":
                    b.SetActive(false);
                    break;
                case "b is hidden and shown":
                    // b has not been told that it woke, so hiding and showing it here adds no "-b"
                    // and no second "+b".
                    b.SetActive(false);
                    b.SetActive(true);
                    break;
                case "b goes to the root":
                    // At the top level b is still active, so b and c have to wake although they
                    // have left the tree being walked.
                    b.Transform.SetParent(null);
                    break;
                case "b goes below a hidden object":
                    b.Transform.SetParent(hidden.Transform);
                    break;
                case "b is destroyed":
                    EngineObject.DestroyImmediate(b);
                    break;
            }
        };
        using var log = new LogCapture();
        _root.SetActive(true);
        Assert.Empty(log.Errors);
        // "able" picks out enable and disable and drops the awake calls. "enable a" becomes "+a"
        // and "disable a" becomes "-a".
        Assert.Equal(expected, string.Join(' ', Calls.Where(static call => call.Contains("able")).Select(static call => (call[0] == 'e' ? '+' : '-') + call[^1..])));
        // Neither object is sure to be below _root, so Dispose may not reach them. Where b has
        // already ended, the second call does nothing.
        EngineObject.DestroyImmediate(hidden);
        EngineObject.DestroyImmediate(b);
    }

    [Fact]
    public void A_destroyed_object_equals_null_and_cannot_be_used()
    {
        GameObject child = Child("c");
        var component = child.AddComponent<Recorder>()!;
        int id = component.InstanceId;
        Assert.Same(component, EngineObject.FindByInstanceId(id));

        EngineObject.Destroy(child);
        // Destroy only marks the object; it lives on until the frame runs.
        Assert.True(component != null);
        MainLoop.RunFrame(0.01f);

        // The variable still holds a reference; the engine's own comparison makes it equal null.
        // That is why reading Name below throws DestroyedObjectException and not
        // NullReferenceException.
        Assert.True(component == null);
        Assert.True(child == null);
        Assert.Null(EngineObject.FindByInstanceId(id));
        Assert.Equal(0, _root.Transform.ChildCount);
        Assert.Throws<DestroyedObjectException>(() => child!.Name);
    }

    [Fact]
    public void A_failing_callback_does_not_stop_the_others()
    {
        using var log = new LogCapture();
        // Number can be set after AddComponent because Update waits for the frame. a comes before
        // b, so b's update shows that the loop went on after the exception.
        Child("a").AddComponent<Recorder>()!.Number = -1;
        Child("b").AddComponent<Recorder>();
        MainLoop.RunFrame(0.01f);
        Assert.Contains("update b", Calls);
        Assert.Contains("broken update", Assert.Single(log.Errors));
    }

    [Fact]
    public void What_cannot_be_destroyed_does_not_hold_up_the_frame()
    {
        using var log = new LogCapture();
        GameObject child = Child("c");
        // This request is refused and stands ahead of the valid one for the same object. The
        // second frame shows that it is dropped and not tried again, as just one error is logged.
        EngineObject.Destroy(child.Transform);
        EngineObject.Destroy(child);
        MainLoop.RunFrame(0.01f);
        MainLoop.RunFrame(0.01f);
        Assert.True(child == null);
        Assert.Contains("A transform ends with its scene object.", Assert.Single(log.Errors));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_callback_may_destroy_its_own_tree(bool isBeingDestroyed)
    {
        GameObject child = Child("c"), inner = Child("d");
        // The callback ends the root while the engine is still busy with c, either hiding or
        // destroying it. c and d must then hear of their end exactly once, not once for each of
        // the two walks.
        child.AddComponent<Recorder>()!.OnDisabled = () => EngineObject.DestroyImmediate(_root);
        inner.AddComponent<Recorder>();
        inner.Transform.SetParent(child.Transform);
        if (isBeingDestroyed)
            EngineObject.DestroyImmediate(child);
        else
            child.SetActive(false);
        Assert.True(_root == null);
        Assert.Single(Calls, "destroy c");
        Assert.Single(Calls, "destroy d");
    }

    [Fact]
    public void What_a_callback_takes_out_of_an_ending_tree_or_hangs_below_it_ends_too()
    {
        (GameObject upper, GameObject lower, GameObject late) = (Child("u"), Child("l"), new GameObject("n"));
        lower.Transform.SetParent(upper.Transform);
        foreach (GameObject made in new[] { upper, lower, late })
            made.AddComponent<Recorder>();
        // Runs while upper is ending: one child tries to leave the tree and a new one joins it.
        // One of the two moves is logged as refused, yet all three objects have to end, in the
        // order u, l, n.
        upper.GetComponent<Recorder>()!.OnDisabled = () =>
        {
            lower.Transform.SetParent(null);
            late.Transform.SetParent(upper.Transform);
        };
        using var log = new LogCapture();
        EngineObject.DestroyImmediate(upper);
        Assert.Contains("it is being destroyed", Assert.Single(log.Errors));
        Assert.True(lower == null && late == null);
        Assert.Equal(["destroy u", "destroy l", "destroy n"], Calls.Where(static call => call.StartsWith("destroy")));
    }

    /// <summary>Each that ends hangs another into the tree: below the root, or below itself.</summary>
    [Theory]
    [InlineData(5, false)]
    [InlineData(5, true)]
    [InlineData(int.MaxValue, false)]
    [InlineData(int.MaxValue, true)]
    public void What_is_hung_into_an_ending_tree_by_others_like_it_hears_of_its_end_unless_they_never_stop(int count, bool isBelowItself)
    {
        // Shared by all the delegates made in Hang. With 5 the objects are named 5 down to 1, and
        // the last finds left at 0 and hangs nothing more; with int.MaxValue the supply does not
        // run out, so the engine has to give up by itself.
        int left = count;
        Hang(_root);
        using var log = new LogCapture();
        EngineObject.DestroyImmediate(_root);
        Assert.True(_root == null);
        // Stops the delegates, so that an object ending later does not start the chain again.
        left = 0;
        string[] ends = [.. Calls.Where(static call => call.StartsWith("destroy"))];
        // A chain that ends by itself leaves no log line at all, and each of its objects hears of
        // its end. The endless one is reported in a single line.
        if (count == 5)
            Assert.Equal((0, "destroy 5 destroy 4 destroy 3 destroy 2 destroy 1"), (log.Lines.Count, string.Join(' ', ends)));
        else
            Assert.Contains("each object that ends below it brings another", Assert.Single(log.Lines).Message);

        void Hang(GameObject parent)
        {
            var next = new GameObject($"{left--}");
            next.Transform.SetParent(parent.Transform);
            next.AddComponent<Recorder>()!.OnDestroyed = () =>
            {
                // Either the parent is the object whose OnDestroy is just running, or the root
                // further up. Both are already ending when they get the new child.
                if (left > 0)
                    Hang(isBelowItself ? next : _root);
            };
        }
    }

    [Fact]
    public void Copies_lead_to_copies_inside_the_tree_and_start_with_empty_runtime_state()
    {
        GameObject template = GameObject.CreateTemplate("t");
        GameObject inner = GameObject.CreateTemplate("inner");
        inner.Transform.SetParent(template.Transform, false);
        var first = template.AddComponent<Recorder>()!;
        var second = inner.AddComponent<Recorder>()!;
        second.Number = 7;
        second.List = [1, 2];
        // Would betray itself below: hiding the copy runs OnDisable, which would call this
        // delegate if Instantiate had copied it.
        second.OnDisabled = () => Calls.Add("runtime state was copied");
        first.Friend = second;
        first.Link = new Link(3, [second]);
        inner.Transform.LocalPosition = new Vector3(1, 2, 3);
        // Templates stay outside the scene: adding components ran no callback, and Find does not
        // see them.
        Assert.Empty(Calls);
        Assert.Null(GameObject.Find("t"));

        GameObject copy = EngineObject.Instantiate(template, _root.Transform);
        var friend = copy.GetComponent<Recorder>()!.Friend!;
        Assert.Equal("t(Clone)", copy.Name);
        // Friend pointed from the template to its own child, so in the copy it has to point to the
        // copied child and not back into the template.
        Assert.Same(copy.Transform.GetChild(0).GameObject, friend.GameObject);
        Assert.Equal(new Vector3(1, 2, 3), friend.Transform.LocalPosition);
        Assert.Equal(7, friend.Number);
        Link link = copy.GetComponent<Recorder>()!.Link;
        Assert.Equal(3, link.Number);
        Assert.Same(friend, Assert.Single(link.To));
        // The list is a new one with equal contents, so a change to the copy does not reach the
        // template.
        Assert.NotSame(second.List, friend.List);
        Assert.Equal(second.List, friend.List);
        copy.SetActive(false);
        Assert.DoesNotContain("runtime state was copied", Calls);
    }

    [Fact]
    public void World_pose_follows_the_tree_and_survives_a_new_parent()
    {
        _root.Transform.Position = new Vector3(10, 0, 0);
        _root.Transform.EulerAngles = new Vector3(0, 90, 0);
        _root.Transform.LocalScale = new Vector3(2);
        GameObject child = Child("c");
        child.Transform.SetParent(null);
        child.Transform.Position = new Vector3(0, 1, 3);
        child.Transform.SetParent(_root.Transform, worldPositionStays: true);
        AssertNear(new Vector3(0, 1, 3), child.Transform.Position);
        // The parent is scaled by 2 and the child keeps its world size of 1, so its local scale
        // becomes 0.5.
        AssertNear(new Vector3(0.5f), child.Transform.LocalScale);

        child.Transform.LocalPosition = new Vector3(0, 0, 1);
        // The scale makes (0, 0, 1) into (0, 0, 2), the quarter turn about y takes that to (2, 0,
        // 0), and the parent's position adds 10.
        AssertNear(new Vector3(12, 0, 0), child.Transform.Position);
        _root.Transform.Position = Vector3.Zero;
        AssertNear(new Vector3(2, 0, 0), child.Transform.Position);

        using var log = new LogCapture();
        // The root would hang below its own child. Such a loop is refused with one logged error,
        // and the parent stays null.
        _root.Transform.SetParent(child.Transform);
        Assert.Null(_root.Transform.Parent);
        Assert.Single(log.Errors);
    }

    [Fact]
    public void A_rotation_that_is_read_and_written_back_stays_the_same_to_the_last_bit()
    {
        // The fixed seed makes a failing round repeatable.
        var random = new Random(1);
        Transform child = Child("c").Transform;
        for (int i = 0; i < 1000; i++)
        {
            (_root.Transform.Rotation, child.LocalRotation) = (Any() * 2, Any());
            (Quaternion local, Quaternion world) = (child.LocalRotation, child.Rotation);
            // The right side is read in full before anything is written, so each round writes back
            // exactly what was read. The comparison has no tolerance: a setter that normalised an
            // already stored value again could drift by a bit.
            for (int round = 0; round < 3; round++)
                (child.LocalRotation, child.Rotation, _root.Transform.Rotation) = (child.LocalRotation, child.Rotation, _root.Transform.Rotation);
            Assert.Equal((local, world), (child.LocalRotation, child.Rotation));
        }

        Quaternion Any() => new Quaternion(random.NextSingle(), random.NextSingle() - 0.5f, random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 1.01f;
    }

    [Fact]
    public void A_rotation_keeps_its_unit_length_however_often_it_is_turned_on()
    {
        Transform transform = _root.Transform;
        // Slightly too long on purpose. Multiplied 100,000 times without correction, the length
        // would grow by about one percent.
        Quaternion turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.01f) * 1.0000001f;
        for (int i = 0; i < 100_000; i++)
            transform.LocalRotation *= turn;
        Assert.Equal(1, transform.LocalRotation.Length(), 1e-6f);
        transform.LocalRotation = new Quaternion(0, 0, 0, 1.00001f);
        // Even an error of 0.00001 is brought back to exact unit length.
        Assert.Equal(Quaternion.Identity, transform.LocalRotation);
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(30, 120, 75)]
    [InlineData(350, 10, 200)]
    [InlineData(90, 45, 0)]
    public void Euler_angles_come_back(float x, float y, float z)
    {
        // Angles are expected from 0 up to 360, so 350 comes back as 350 and not as -10. At x = 90
        // the other two turn about the same axis; the whole turn is expected in y, with z = 0.
        AssertNear(new Vector3(x, y, z), Rotation.ToEuler(Rotation.FromEuler(new Vector3(x, y, z))), 0.05f);
        // z is left out because a roll does not move the forward direction. The row with x = 90
        // gives a forward parallel to the up vector, where their cross product vanishes and
        // LookAlong needs another way.
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, Rotation.FromEuler(new Vector3(x, y, 0)));
        AssertNear(forward, Vector3.Transform(Vector3.UnitZ, Rotation.LookAlong(forward, Vector3.UnitY)));
    }

    [Fact]
    public void Finds_active_objects_by_name_path_and_tag()
    {
        GameObject a = Child("a");
        GameObject b = new("b") { Tag = "enemy" };
        b.Transform.SetParent(a.Transform);
        Assert.Same(b, GameObject.Find("b"));
        Assert.Same(b, GameObject.Find("/root/a/b"));
        Assert.Same(b, GameObject.Find("a/b"));
        // A leading slash starts at the top level, where there is only root; without it the path
        // may begin anywhere.
        Assert.Null(GameObject.Find("/a/b"));
        GameObject sleeper = new("b");
        sleeper.Transform.SetParent(a.Transform);
        // Puts the hidden namesake first, so a search that stopped at the first b by name would
        // miss the active one.
        sleeper.Transform.SiblingIndex = 0;
        sleeper.SetActive(false);
        Assert.Same(b, GameObject.Find("a/b"));
        EngineObject.DestroyImmediate(sleeper);
        Assert.Same(b, GameObject.FindWithTag("enemy"));
        a.SetActive(false);
        Assert.Null(GameObject.Find("b"));
        Assert.Empty(GameObject.FindGameObjectsWithTag("enemy"));
        // Transform.Find goes down from its own transform and also finds what is hidden, unlike
        // the searches of GameObject.
        Assert.Same(b.Transform, _root.Transform.Find("a/b"));
    }

    private static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 1e-4f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"expected {expected}, got {actual}");
}
