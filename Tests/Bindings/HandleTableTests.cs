/*
 * Checks how wrappers get, keep and give back the integer handles by which the script names them,
 * and how a wrapper ends. BindingObjectManager finds a wrapper by its handle or by the object
 * bound to it, and a small Wrapper class records its last steps. The handles start at 1, and 0
 * stands for none. The table and the bridge are shared state, so a wrapper from before a restart
 * can meet a table that has given its handle to another.
 */
using Engine;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bindings;

public sealed class HandleTableTests : ScriptTest
{
    private sealed class Wrapper : BindingObject
    {
        internal Wrapper(object? binder = null)
            : base(binder)
        {
        }

        /// <summary>
        /// Binds first and takes the twin second, so a refused twin comes when the wrapper may
        /// already be entered and has to be taken back.
        /// </summary>
        internal Wrapper(object? binder, LongPtr twin)
            : base(binder) => SetupNewTwin(twin);

        internal Exception? Failure { get; init; }

        internal List<string> Steps { get; } = [];

        /// <summary>
        /// The steps note whether the handle is still set: before the end it is, afterwards it is
        /// not.
        /// </summary>
        protected override void OnWillDestroy() => Steps.Add($"will {managed_token != 0}");

        protected override void OnDestroy()
        {
            Steps.Add($"did {managed_token != 0}");
            if (Failure != null)
                throw Failure;
        }
    }

    [Fact]
    public void The_handle_released_last_is_given_out_first()
    {
        Wrapper[] wrappers = [.. Enumerable.Range(0, 300).Select(_ => new Wrapper())];
        Assert.Equal(Enumerable.Range(1, 300), wrappers.Select(w => w.managed_token));
        Assert.All(wrappers, w => Assert.Same(w, BindingObjectManager.Find(w.managed_token)));

        // Index 4 holds handle 5 and index 8 holds handle 9. Released in that order, they come
        // back as 9, then 5, and only then does the table go on to 301.
        wrappers[4].Destroy();
        wrappers[8].Destroy();
        Assert.Null(BindingObjectManager.Find(9));
        Assert.Equal([9, 5, 301], new[] { new Wrapper(), new Wrapper(), new Wrapper() }.Select(w => w.managed_token));

        BindingObjectManager.Reset();
        Assert.Equal(1, new Wrapper().managed_token);
        Assert.Null(BindingObjectManager.Find(300));
    }

    [Fact]
    public void Only_handles_of_the_asked_kind_are_found()
    {
        var go = new GameObject("a");
        int handle = HandleOf(go);
        Assert.NotNull(BindingObjectManager.Find<GameObjectWrapper>(handle));
        Assert.NotNull(BindingObjectManager.Find<BindingObject>(handle));
        Assert.Null(BindingObjectManager.Find<ComponentWrapper>(handle));
        Assert.Null(BindingObjectManager.Find<BindingObject>(0));
        // A handle beyond the table finds nothing, whereas a negative one throws.
        Assert.Null(BindingObjectManager.Find<BindingObject>(int.MaxValue));
        Assert.Throws<IndexOutOfRangeException>(() => BindingObjectManager.Find<BindingObject>(-1));
        Assert.Equal(handle, BindingObjectManager.FindToken(go));
    }

    [Fact]
    public void A_refused_wrapper_takes_nothing()
    {
        var bound = new object();
        var first = new Wrapper(bound);
        // The first refusal is for an object bound already, the second for a twin of 0. Neither
        // may use up a handle or disturb the first binding, as the next two checks show.
        Assert.Throws<ArgumentException>(() => new Wrapper(bound));
        Assert.Throws<NullReferenceException>(() => new Wrapper(new object(), 0));
        Assert.Same(first, BindingObjectManager.FindWrapper(bound));
        Assert.Equal(first.managed_token + 1, new Wrapper().managed_token);
    }

    [Fact]
    public void A_wrapper_ends_once_and_equals_null_then()
    {
        var bound = new object();
        var wrapper = new Wrapper(bound, NewTwin());
        Assert.True(wrapper != null);
        Assert.False(wrapper!.Equals(null));

        wrapper.Destroy();
        wrapper.Destroy();
        // An ended wrapper compares equal to null though the reference is still there, so Steps
        // can be read below. It does not equal a living wrapper.
        Assert.True(wrapper == null);
        Assert.False(wrapper ? true : false);
        Assert.False(wrapper == new Wrapper());
        Assert.Null(BindingObjectManager.FindWrapper(bound));
        Assert.Equal(["will True", "did False"], wrapper!.Steps);
        Assert.Equal(["ObjectFreeNativePtr t1"], TakeCalls());

        // An exception in OnDestroy is logged and does not reach the caller of Destroy.
        new Wrapper { Failure = new InvalidOperationException("broken end") }.Destroy();
        Assert.Contains("broken end", Assert.Single(TakeErrors()));
    }

    [Fact]
    public void A_second_twin_takes_the_place_of_the_first()
    {
        var wrapper = new Wrapper(null, NewTwin());
        // The first twin is lost by this and reported as a leak. With auto_free off, the second is
        // left to whoever made it, so Destroy frees neither.
        wrapper.SetupNativeToken(NewTwin(), auto_free: false);
        Assert.Equal(["leak error!"], TakeErrors());
        wrapper.Destroy();
        Assert.Empty(TakeCalls()); // not the wrapper's own
    }

    [Fact]
    public void What_outlives_the_bridge_is_silent()
    {
        var go = new GameObject("survivor");
        BindingObject wrapper = BindingObjectManager.Find<GameObjectWrapper>(HandleOf(go))!;
        go.SetActive(false);
        GameObject asleep = EngineObject.Instantiate(go); // with a listener that has yet to find its wrapper
        TakeCalls();
        // The wrapper ends with the bridge, the engine's object does not. No free is sent for the
        // twin, only the stop.
        ManagedInvokeBridge.Release(skip_script_release: false);
        Assert.Equal(["ApplicationStop"], TakeCalls());
        Assert.True(wrapper == null);
        Assert.True(go != null);
        asleep.SetActive(true);
        go!.SetActive(true);

        // The new table gives the handle of the old wrapper to another.
        Assert.True(ManagedInvokeBridge.Setup());
        TakeCalls();
        int handle = HandleOf(new GameObject("other"));
        // The old wrapper once had handle 1, which now belongs to the other object. Ending it, or
        // the objects from before, must neither report anything nor release that handle.
        wrapper!.Destroy();
        EngineObject.DestroyImmediate(go);
        EngineObject.DestroyImmediate(asleep);
        Assert.Equal(["GOAlloc 1", "GODoEvent t2 0"], TakeCalls());
        Assert.NotNull(BindingObjectManager.Find(handle));
    }
}
