/*
 * Plays the script's side of object calls and checks both the engine's objects and the calls that
 * come back. An object is known to the script by an integer handle and to the engine by its
 * instance id, while its twin, written t1, t2 and so on in the order made, names it in the calls
 * back. GODoEvent reports 0 for enabled, 1 for disabled and 2 for destroyed, and
 * ObjectFreeNativePtr follows once the twin is given up. TakeCalls hands over the calls so far and
 * starts afresh, so tests use it to drop their preparations. Answer replaces the script's
 * reaction, which lets a test call back in the middle of an event.
 */
using System.Numerics;
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bindings;

public sealed class GameObjectCallTests : ScriptTest
{
    [Fact]
    public void The_script_makes_names_hides_and_destroys_an_object()
    {
        // The script brings the twin along here, so no GOAlloc comes back, only the event for
        // enabled.
        int handle = Call.To(MethodSigCS.GO_AllocWithName).With(NewTwin()).With("cube").Send().Read<int>();
        GameObject cube = GameObject.Find("cube")!;
        Assert.Equal(cube.InstanceId, Call.To(MethodSigCS.GO_GetInstanceID).With(handle).Send().Read<int>());
        Assert.Equal(["GODoEvent t1 0"], TakeCalls());

        // The last character lies outside the basic plane and takes two UTF-16 units, so a length
        // counted in characters instead of units would cut or overrun the text.
        Call.To(MethodSigCS.GO_SetName).With(handle).With("W\u00FCrfel \U0001F600").Send();
        Assert.Equal("W\u00FCrfel \U0001F600", cube.Name);
        Assert.Equal(cube.Name, Call.To(MethodSigCS.GO_GetName).With(handle).Send().ReadText());
        Call.To(MethodSigCS.GO_SetLayer).With(handle).WithCompact(5).Send();
        Assert.Equal(5, Call.To(MethodSigCS.GO_GetLayer).With(handle).Send().Read<int>());
        Call.To(MethodSigCS.GO_SetTag).With(handle).With("enemy").Send();
        Assert.Equal("enemy", Call.To(MethodSigCS.GO_GetTag).With(handle).Send().ReadText());
        Call.To(MethodSigCS.GO_SetStatic).With(handle).With(true).Send();
        Assert.True(Call.To(MethodSigCS.GO_GetStatic).With(handle).Send().Read<bool>());

        Call.To(MethodSigCS.GO_SetEnable).With(handle).With(false).Send();
        Assert.False(Call.To(MethodSigCS.GO_GetEnable).With(handle).Send().Read<bool>());
        Assert.Equal(["GODoEvent t1 1"], TakeCalls());

        // The cube is disabled already, so its end is reported without another event 1.
        Call.To(MethodSigCS.GO_Destroy).With(handle).Send();
        Assert.Equal(["GODoEvent t1 2", "ObjectFreeNativePtr t1"], TakeCalls());
        Assert.True(cube == null);
        // The handle is dead from here on, and asking it for an instance id gives 0 rather than an
        // error.
        Assert.Equal(0, Call.To(MethodSigCS.GO_GetInstanceID).With(handle).Send().Read<int>());
    }

    [Fact]
    public void A_scene_is_built_and_taken_down_by_calls_alone()
    {
        // The type takes t1, which is why the room is t2 and the lamp t3 in the calls below. Its
        // handle is then passed on to say which component to add.
        int light = Call.To(MethodSigCS.Component_TypeBind).With(NewTwin()).With(false).With("Light").With(true).Send().Read<int>();
        int room = Call.To(MethodSigCS.GO_AllocWithName).With(NewTwin()).With("room").Send().Read<int>();
        int lamp = Call.To(MethodSigCS.GO_AllocWithName).With(NewTwin()).With("lamp").Send().Read<int>();
        Assert.NotEqual(0, Call.To(MethodSigCS.Component_CreateAddWrap).With(NewTwin()).With(lamp).With(light).Send().Read<int>());
        Call.To(MethodSigCS.Transform_SetParent).With(lamp).With(room).With(true).Send();
        Assert.Equal("t3", Call.To(MethodSigCS.GO_Find).With("/room/lamp").Send().Read<Twin>().ToString());
        Assert.Equal(["GODoEvent t2 0", "GODoEvent t3 0"], TakeCalls());

        Call.To(MethodSigCS.GO_SetEnable).With(room).With(false).Send();
        // Only the room was switched off, yet the lamp reports too, since it is no longer active
        // in the hierarchy.
        Assert.Equal(["GODoEvent t2 1", "GODoEvent t3 1"], TakeCalls());
        // The lamp still exists, but Find passes over inactive objects.
        Assert.Equal(Twin.None, Call.To(MethodSigCS.GO_Find).With("lamp").Send().Read<Twin>());

        Call.To(MethodSigCS.GO_Destroy).With(room).Send();
        Assert.Equal(["GODoEvent t2 2", "ObjectFreeNativePtr t2", "GODoEvent t3 2", "ObjectFreeNativePtr t3"], TakeCalls());
    }

    [Fact]
    public void Without_a_twin_no_object_is_made()
    {
        Call.To(MethodSigCS.GO_AllocWithName).With(Twin.None).With("nobody").Send();
        Assert.Contains("NullReferenceException", Assert.Single(TakeErrors()));
        Assert.Null(GameObject.Find("nobody"));

        // From here the script answers a request for a twin with 0, so neither the found object
        // nor the new cube can be handed over, and both calls end in an error.
        Answer = _ => 0;
        var shy = new GameObject("shy");
        Call.To(MethodSigCS.GO_Find).With("shy").Send();
        Call.To(MethodSigCS.GO_CreatePrimitive).With(PrimitiveKind.Cube).Send();
        Assert.Equal(2, TakeErrors().Length);
        // The cube must not stay behind in the scene when its twin is refused.
        Assert.Null(GameObject.Find("Cube"));
        Answer = AnswerWithTwin;
        // Handle 1 is still free, so the failed attempts have kept no handle.
        Assert.Equal(1, HandleOf(shy));
    }

    [Fact]
    public void A_missing_object_has_no_name_but_can_be_destroyed()
    {
        foreach (MethodSigCS id in new[] { MethodSigCS.GO_GetName, MethodSigCS.GO_GetActualEnable, MethodSigCS.GO_GetLayer })
        {
            // A call that failed leaves no result, so reading one throws here, while the cause is
            // logged on the engine's side.
            Assert.Throws<InvalidOperationException>(() => Call.To(id).With(99).Send().Read<int>());
            Assert.Contains("NullReferenceException", Assert.Single(TakeErrors()));
        }
        // An unknown handle is no error for these calls, as a script may well let go of an object
        // that has already ended.
        Call.To(MethodSigCS.GO_Destroy).With(99).Send();
        Call.To(MethodSigCS.GO_DontDestroyOnLoad).With(99).Send();
        Call.To(MethodSigCS.GO_EventChanged).With(99).With(0).With(3).Send();
        Assert.False(Call.To(MethodSigCS.GO_DuplicatesValidation).With(99).With(99).Send().Read<bool>());
        Assert.Equal((LogLevel.Warning, "Missing reference!"), EngineLog.Lines[^1]);
    }

    [Fact]
    public void Finding_makes_all_twins_before_the_answer()
    {
        var first = new GameObject("a") { Tag = "wanted" };
        _ = new GameObject("b") { Tag = "wanted" };
        // Only the first object has its twin (t1) before the searches. The others get theirs while
        // a search is under way, which means a call to the script from inside a call, and the
        // answer has to survive that.
        HandleOf(first);
        Assert.Equal("t2", Call.To(MethodSigCS.GO_Find).With("/b").Send().Read<Twin>().ToString());
        _ = new GameObject("c") { Tag = "wanted" };
        Twin[] found = Call.To(MethodSigCS.GO_FindGameObjectsWithTag).With("wanted").Send().ReadArray<Twin>()!;
        Assert.Equal("t1 t2 t3", string.Join(' ', found));
        Assert.Equal("t1", Call.To(MethodSigCS.GO_FindGameObjectWithTag).With("wanted").Send().Read<Twin>().ToString());
        Assert.Equal(Twin.None, Call.To(MethodSigCS.GO_FindGameObjectWithTag).With("unknown").Send().Read<Twin>());
        // No match gives an empty array; null would fail here.
        Assert.Empty(Call.To(MethodSigCS.GO_FindGameObjectsWithTag).With("unknown").Send().ReadArray<Twin>()!);
    }

    [Fact]
    public void The_engine_makes_its_own_shapes()
    {
        Twin cube = Call.To(MethodSigCS.GO_CreatePrimitive).With(PrimitiveKind.Cube).Send().Read<Twin>();
        // Goes from twin to handle to wrapper to reach the engine's object behind the answer.
        var made = BindingObjectManager.Find<GameObjectWrapper>(HandleOf(cube))!.gameObject!;
        Assert.Equal(Vector3.One, made.GetComponent<BoxCollider>()!.Size);
        Assert.NotNull(made.GetComponent<MeshFilter>()!.SharedMesh);
        Assert.NotNull(made.GetComponent<MeshRenderer>()!.SharedMaterial);

        // Counts engine objects before the bad kind is asked for, so that a half-made shape left
        // in the registry would show.
        int before = ObjectRegistry.Count;
        Call.To(MethodSigCS.GO_CreatePrimitive).With(77).Send();
        Assert.Single(TakeErrors());
        Assert.Equal(before, ObjectRegistry.Count);
    }

    [Fact]
    public void A_tree_is_reported_object_by_object_and_only_once()
    {
        GameObject root = MakeTree();
        int handle = HandleOf(root);
        // The children came first in MakeTree, so they are t1 and t2 and the root is t3. What was
        // reported while building is dropped.
        TakeCalls();

        Call.To(MethodSigCS.GO_Destroy).With(handle).Send();
        Assert.Equal(
            [
                "GODoEvent t3 2", "GODoEvent t1 1", "GODoEvent t2 1", "ObjectFreeNativePtr t3", // the root hides the others
                "GODoEvent t1 2", "ObjectFreeNativePtr t1",
                "GODoEvent t2 2", "ObjectFreeNativePtr t2",
            ],
            TakeCalls());
        Assert.True(root == null);
    }

    [Fact]
    public void A_tree_falls_whatever_the_script_does_meanwhile()
    {
        GameObject root = MakeTree();
        int handle = HandleOf(root);
        GameObject first = root.Transform.GetChild(0).GameObject;
        GameObject other = MakeTree();
        int firstHandle = HandleOf(first);
        int otherHandle = HandleOf(other);
        TakeCalls();
        // While the root's end is being reported, the script destroys another tree, a child of the
        // falling one and the root once more. The other tree (t6 with t4 and t5) falls completely
        // inside that event, and no end may be reported twice.
        Answer = call =>
        {
            if (call.ToString() == "GODoEvent t3 2")
            {
                Call.To(MethodSigCS.GO_Destroy).With(otherHandle).Send();
                Call.To(MethodSigCS.GO_Destroy).With(firstHandle).Send();
                Call.To(MethodSigCS.GO_Destroy).With(handle).Send();
            }
            return null;
        };

        Call.To(MethodSigCS.GO_Destroy).With(handle).Send();
        string[] ends = [.. TakeCalls().Where(call => call.EndsWith(" 2"))];
        Assert.Equal(["GODoEvent t3 2", "GODoEvent t6 2", "GODoEvent t4 2", "GODoEvent t5 2", "GODoEvent t1 2", "GODoEvent t2 2"], ends);
        Assert.True(root == null && other == null);
        Assert.Null(BindingObjectManager.Find(firstHandle));
    }

    /// <summary>As scripts do that use their objects again.</summary>
    [Theory]
    [InlineData(MethodSigCS.GO_Destroy, "GODoEvent t3 2")]
    [InlineData(MethodSigCS.GO_Destroy, "GODoEvent t1 1")]
    [InlineData(MethodSigCS.ObjectFreeWrapper, "GODoEvent t1 1")]
    public void What_the_script_takes_out_of_a_falling_tree_stays(MethodSigCS end, string when)
    {
        GameObject root = MakeTree();
        int handle = HandleOf(root);
        GameObject first = root.Transform.GetChild(0).GameObject;
        int saved = HandleOf(first);
        TakeCalls();
        // The child is moved out at the moment named by the case, either when the root reports its
        // end or when the child itself is hidden. Parent 0 means no parent. The walk through the
        // tree must therefore not rely on the children it saw at the start.
        Answer = call =>
        {
            if (call.ToString() == when)
                Call.To(MethodSigCS.Transform_SetParent).With(saved).With(0).With(true).Send();
            return null;
        };
        Call.To(end).With(handle).Send();
        // The child was hidden along with the root, or about to be, and has to be active again
        // once it stands alone.
        Assert.True(root == null && first != null && first.ActiveInHierarchy);
        Assert.Equal(first.InstanceId, Call.To(MethodSigCS.GO_GetInstanceID).With(saved).Send().Read<int>());
        Assert.DoesNotContain("GODoEvent t1 2", TakeCalls());
    }

    [Fact]
    public void The_engine_ending_an_object_ends_its_twin()
    {
        var go = new GameObject("a");
        int handle = HandleOf(go);
        TakeCalls();
        EngineObject.DestroyImmediate(go);
        // An active object ended by the engine reports disabled before destroyed. Compare
        // GO_Destroy, where an active root reports 2 without a 1.
        Assert.Equal(["GODoEvent t1 1", "GODoEvent t1 2", "ObjectFreeNativePtr t1"], TakeCalls());
        Assert.Null(BindingObjectManager.Find(handle));
    }

    [Fact]
    public void Nothing_that_ends_gets_a_new_twin()
    {
        GameObject root = MakeTree();
        int handle = HandleOf(root);
        int child = HandleOf(root.Transform.GetChild(0).GameObject);
        TakeCalls();
        // A number no twin here has, so the test fails if the event that asks for the parent does
        // not come.
        var parent = Twin.Number(99);
        Answer = call =>
        {
            // At this moment the child is ending and its parent, the root, is going down with it.
            // The script must get no twin for the root, since nobody would free it later.
            if (call.ToString() == "GODoEvent t1 2")
                parent = Call.To(MethodSigCS.Transform_GetParent).With(child).Send().Read<Twin>();
            return AnswerWithTwin(call);
        };
        EngineObject.DestroyImmediate(root);
        Assert.Equal(Twin.None, parent);
        Assert.DoesNotContain(TakeCalls(), call => call.StartsWith("GOAlloc"));
        Assert.Null(BindingObjectManager.Find(handle));
    }

    /// <summary>The second object is the first one's child, with a component.</summary>
    [Theory]
    [InlineData(MethodSigScript.ObjectFreeNativePtr, 3)] // asks for the twin of what has just lost its own
    [InlineData(MethodSigScript.GOAlloc, 2)] // destroys what it is asked to make a twin for
    public void Each_twin_that_is_made_as_its_object_ends_is_freed(MethodSigScript when, int twins)
    {
        var root = new GameObject("root");
        var lamp = new GameObject("lamp", typeof(Light));
        lamp.Transform.SetParent(root.Transform);
        int handle = HandleOf(root);
        int type = HandleOf(typeof(Light));
        // When the request for a twin is the moment under test, the lamp must not have one yet, so
        // its handle is not asked for.
        int child = when == MethodSigScript.GOAlloc ? 0 : HandleOf(lamp);
        Answer = call =>
        {
            if (call.Id != when)
                return AnswerWithTwin(call);
            // Put back before the call below, because that call can itself lead to a request of
            // the same kind and would otherwise come in here again.
            Answer = AnswerWithTwin;
            if (when == MethodSigScript.GOAlloc)
                Call.To(MethodSigCS.GO_Destroy).With(handle).Send();
            else
                Call.To(MethodSigCS.Transform_GetParent).With(child).Send();
            return AnswerWithTwin(call);
        };
        if (when == MethodSigScript.GOAlloc)
            Assert.True(lamp.GetComponent<Light>().ToNativePointer() == 0);
        else
            Call.To(MethodSigCS.GO_Destroy).With(handle).Send();

        ReceivedCall[] calls = TakeReceived();
        // Root and lamp make two twins. In the first case the root gets a third one, asked for
        // just after its own was freed. Frees must match in number, or a twin would leak.
        Assert.Equal(twins, calls.Count(call => call.Id == MethodSigScript.GOAlloc));
        Assert.Equal(twins, calls.Count(call => call.Id == MethodSigScript.ObjectFreeNativePtr));
        Assert.DoesNotContain(calls, call => call.Id == MethodSigScript.ComAlloc);
        // Of the first twenty handles only that of the Light type is still in use, so objects and
        // component have given theirs back.
        Assert.Equal([type], Enumerable.Range(1, 20).Where(token => BindingObjectManager.Find(token) is not null));
    }

    [Fact]
    public void The_copy_of_a_known_object_gets_a_twin_of_its_own()
    {
        var go = new GameObject("a");
        HandleOf(go);
        TakeCalls();
        EngineObject.Instantiate(go);
        // The number after GOAlloc is the handle. An active copy gets its twin at once, without
        // being asked for.
        Assert.Equal(["GOAlloc 2", "GODoEvent t2 0"], TakeCalls());

        go.SetActive(false);
        GameObject asleep = EngineObject.Instantiate(go);
        // The one call comes from switching off the first object. An inactive copy stays unknown
        // to the script until its handle is needed, and then reports no event 0.
        Assert.Equal(["GODoEvent t1 1"], TakeCalls());
        HandleOf(asleep);
        Call.To(MethodSigCS.GO_Destroy).With(HandleOf(asleep)).Send();
        Assert.Equal(["GOAlloc 3", "GODoEvent t3 2", "ObjectFreeNativePtr t3"], TakeCalls());
    }

    [Fact]
    public void Ten_thousand_objects_leave_no_memory_behind()
    {
        // The first round lets tables and buffers grow to the size they need, so that the
        // difference shows only what another round leaves behind.
        MakeMoveAndDestroyMany();
        long first = GC.GetTotalMemory(forceFullCollection: true);
        MakeMoveAndDestroyMany();
        long second = GC.GetTotalMemory(forceFullCollection: true);
        Assert.InRange(second, 0, first + 250_000); // 25 bytes an object
    }

    /// <summary>
    /// A method of its own, so that its arrays are out of reach when the caller measures memory.
    /// </summary>
    private void MakeMoveAndDestroyMany()
    {
        const int count = 10_000;
        var handles = new int[count];
        var transforms = new Game.Calls.Transform[count];
        for (int i = 0; i < count; i++)
        {
            handles[i] = Call.To(MethodSigCS.GO_AllocWithName).With(NewTwin()).With("many").Send().Read<int>();
            // Game.Calls.Transform works with the instance id, not with the handle.
            transforms[i] = new(Call.To(MethodSigCS.GO_GetInstanceID).With(handles[i]).Send().Read<int>());
        }
        for (int frame = 0; frame < 3; frame++)
        {
            for (int i = 0; i < count; i++)
                transforms[i].Position = new Vector3(i, frame, 0);
            MainLoop.RunFrame(0.01f);
        }
        foreach (int handle in handles)
            Call.To(MethodSigCS.GO_Destroy).With(handle).Send();
        // Taking the calls also empties the record, which would otherwise count as memory left
        // behind and spoil the number in the second round.
        Assert.Equal(3 * count, TakeReceived().Length); // enabled, destroyed, twin freed
    }

    /// <summary>Two known children (t1 and t2 for the first tree) under a root.</summary>
    private GameObject MakeTree()
    {
        var root = new GameObject("root");
        foreach (string name in new[] { "first", "second" })
        {
            var child = new GameObject(name);
            child.Transform.SetParent(root.Transform);
            // Asking for the handle is what makes the child known. The root is left without a
            // twin, so a caller that asks for its handle next gets the number after the
            // children's.
            HandleOf(child);
        }
        return root;
    }
}
