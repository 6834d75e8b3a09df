/*
 * Tests how the bridge behaves when calls fail, nest or carry bad data. Requests and answers in
 * both directions pass through one shared native stack, so a failed or nested call could leave
 * bytes that pass for another call's answer. Call and Wire play the script that calls the system,
 * InvokerForScript calls the script, and Answer sets what the script replies. TakeErrors and
 * TakeCalls hand over what was logged and what the script was asked.
 */
using Engine;
using Engine.UI;
using Game.Client;
using Tests.Harness;
using Tulk;
using Tulk.Events;
using Xunit;

namespace Tests.Bridge;

public sealed class InvokeBridgeTests : ScriptTest
{
    /// <summary>
    /// Count gets the same message as a known id without a handler, while -5 and 99999 fail as
    /// indices. In each case the caller finds no answer, and the call after it must work: 7 comes
    /// back as 8.
    /// </summary>
    [Theory]
    [InlineData(MethodSigCS.Count, "Nobody serves the script's call")]
    [InlineData((MethodSigCS)(-5), "IndexOutOfRangeException")]
    [InlineData((MethodSigCS)99999, "IndexOutOfRangeException")]
    [InlineData(MethodSigCS.Physics_GetClothGravity, "Nobody serves the script's call Physics_GetClothGravity.")]
    public void A_call_that_nobody_serves_is_logged_and_the_next_one_works(MethodSigCS id, string expected)
    {
        var error = Assert.Throws<InvalidOperationException>(() => Call.To(id).With(1).Send().Read<int>());
        Assert.Contains("was not answered", error.Message);
        Assert.Contains(expected, Assert.Single(TakeErrors()));

        ManagedInvokeBridge.Bind(MethodSigCS.Time_GetScale, static store => SharedInvokeStack.Return(store.Read<int>() + 1));
        Assert.Equal(8, Call.To(MethodSigCS.Time_GetScale).With(7).Send().Read<int>());
    }

    [Fact]
    public void An_empty_message_is_logged()
    {
        // Without even an id in the message, the bridge fails at its first read.
        Wire.Begin();
        Wire.Send();
        Assert.Contains("IndexOutOfRangeException", Assert.Single(TakeErrors()));
        Assert.False(Wire.HasAnswer);
    }

    /// <summary>
    /// The second native pointer leads to the length of the message. It is overwritten after a
    /// proper id has been written, so the length alone is wrong: a negative one and one far too
    /// large are refused with different exceptions.
    /// </summary>
    [Theory]
    [InlineData(-1, "ArgumentOutOfRangeException")]
    [InlineData(int.MaxValue, "InvalidDataException")]
    public unsafe void A_length_that_cannot_be_is_logged(int length, string expected)
    {
        Wire.Begin();
        Wire.Write(MethodSigCS.Time_GetScale);
        **(int**)Tulk.Internal.Native.StackAlloc_GetPtrs()[1] = length;
        Wire.Send();
        Assert.Contains(expected, Assert.Single(TakeErrors()));
    }

    [Fact]
    public void A_handler_may_call_the_script_before_it_answers()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Time_GetScale, static store => SharedInvokeStack.Return(store.Read<int>() * 2));
        ManagedInvokeBridge.Bind(MethodSigCS.GO_Find, static store =>
        {
            string name = store.ReadStringByPointer();
            // ToNativePointer calls the script in the middle of this handler and so uses the
            // shared stack. The name has to be read before it and the answer written after it.
            LongPtr twin = new GameObject(name).ToNativePointer();
            SharedInvokeStack.Return(twin);
        });
        // The script in turn calls the system while it is being asked for a twin, which makes
        // three calls deep. The inner answer, 21 * 2 = 42, must not disturb the outer ones.
        Answer = call =>
        {
            Assert.Equal(42, Call.To(MethodSigCS.Time_GetScale).With(21).Send().Read<int>());
            return AnswerWithTwin(call);
        };

        Assert.Equal("t1", Call.To(MethodSigCS.GO_Find).With("found").Send().Read<Twin>().ToString());
        Assert.Equal(["GOAlloc 1", "GODoEvent t1 0"], TakeCalls());
    }

    [Fact]
    public void A_handler_that_fails_after_a_call_to_the_script_has_not_answered()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.GO_Find, static _ =>
        {
            // This call leaves the script's answer on the shared stack. When the handler then
            // throws, that answer must not reach the caller as the one to GO_Find.
            InvokerForScript.GOAlloc(5);
            throw new InvalidOperationException("after all");
        });

        var error = Assert.Throws<InvalidOperationException>(() => Call.To(MethodSigCS.GO_Find).Send().Read<int>());
        Assert.Equal("GO_Find was not answered.", error.Message);
        Assert.Contains("after all", Assert.Single(TakeErrors()));
    }

    [Fact]
    public void A_script_without_an_answer_does_not_give_the_system_its_own_request()
    {
        // With no reply, the 7 of the request would still be there to read. The bridge must find
        // an empty answer instead and throw.
        Answer = _ => null;
        Assert.Throws<IndexOutOfRangeException>(() => InvokerForScript.GOAlloc(7));
    }

    /// <summary>
    /// A null handle sends the call without any argument. The cause in the log is a hint chosen by
    /// the kind of exception and the call, so each case pairs an exception with the part of the
    /// hint that fits it.
    /// </summary>
    [Theory]
    [InlineData(MethodSigCS.GO_GetLayer, null, "IndexOutOfRangeException", "a value is missing")]
    [InlineData(MethodSigCS.GO_GetLayer, -3, "IndexOutOfRangeException", "a handle is negative")]
    [InlineData((MethodSigCS)99999, null, "IndexOutOfRangeException", "no call of that number")]
    [InlineData(MethodSigCS.Component_GetIsEnable, 77, "NullReferenceException", "a handle is 0, freed")]
    [InlineData(MethodSigCS.BaseEventData_Use, null, "NullReferenceException", "outside of a GODoUIEvent")]
    public void The_first_line_of_a_failed_call_tells_the_likely_cause(MethodSigCS id, int? handle, string kind, string cause)
    {
        (handle is { } given ? Call.To(id).With(given) : Call.To(id)).Send();
        Assert.Matches($"^The script's call {id} failed. System.{kind}: .* Likely cause: .*{cause}", Assert.Single(TakeErrors()));
    }

    [Theory]
    [InlineData(null, "IndexOutOfRangeException")]
    [InlineData(0L, "NullReferenceException")]
    public void A_request_that_gets_no_twin_is_named_wherever_it_is_logged(long? twin, string kind)
    {
        // No answer at all ends in an index error, and an answer of 0 in a null reference. The
        // twin is then asked for in three ways, within a script's call, directly and by a UI
        // event, and each must log one error that names GOAlloc.
        Answer = _ => twin;
        var stranger = new GameObject("stranger");
        Call.To(MethodSigCS.GO_Find).With("stranger").Send();
        Log.Exception(Record.Exception(() => stranger.ToNativePointer())!);
        UIEH.P(stranger, new BaseEventData(null!), 0);
        EngineObject.DestroyImmediate(stranger);
        Assert.Collection(TakeErrors(), NamesTheRequest, NamesTheRequest, NamesTheRequest);

        void NamesTheRequest(string error) => Assert.Matches($"^.*{kind}: .* Likely cause: .*GOAlloc", error);
    }

    [Fact]
    public unsafe void The_native_stack_grows_only_when_a_message_does_not_fit()
    {
        // The third native pointer leads to the capacity. It is read through the cell each time,
        // because growing changes the value there.
        int** capacityCell = (int**)Tulk.Internal.Native.StackAlloc_GetPtrs()[2];
        int before = **capacityCell;
        ManagedInvokeBridge.Bind(MethodSigCS.Time_GetScale, static store => ReturnBytes(store.Read<int>()));

        // An answer of exactly the capacity still fits and leaves it alone, while one byte more
        // makes it grow.
        Assert.Equal(before, Call.To(MethodSigCS.Time_GetScale).With(before).Send().ReadRest().Length);
        Assert.Equal(before, **capacityCell);
        Assert.Equal(before + 1, Call.To(MethodSigCS.Time_GetScale).With(before + 1).Send().ReadRest().Length);
        Assert.InRange(**capacityCell, before + 1, int.MaxValue);
    }

    [Fact]
    public void A_message_begun_within_another_is_reported()
    {
        // BeforePush begins a message that is never pushed. The tick reports it and still reaches
        // the script.
        SharedInvokeStack.BeforePush().Write(1);
        InvokerForScript.OnEngineTick();
        Assert.Contains("half written", Assert.Single(TakeErrors()));
        Assert.Equal(["OnEngineTick"], TakeCalls());
    }

    [Fact]
    public void Freeing_ends_a_wrapper_once_and_ignores_what_is_none()
    {
        var cube = new GameObject("cube");
        // Asking for the handle gives the cube its twin, and the calls which that takes are
        // dropped by TakeCalls, so only those of the freeing are counted.
        int handle = HandleOf(cube);
        TakeCalls();

        // The null handle, the one after the last given out and one far beyond the table: none may
        // reach the script or log an error.
        foreach (int none in new[] { 0, handle + 1, 100_000 })
            Call.To(MethodSigCS.ObjectFreeWrapper).With(none).Send();
        Assert.Empty(TakeCalls());

        // The second call finds the handle already freed, so the script hears of the end once.
        Call.To(MethodSigCS.ObjectFreeWrapper).With(handle).Send();
        Call.To(MethodSigCS.ObjectFreeWrapper).With(handle).Send();
        Assert.Equal(["GODoEvent t1 1", "ObjectFreeNativePtr t1"], TakeCalls());
        Assert.True(cube.IsDestroyed);
    }

    private static void ReturnBytes(int count) => SharedInvokeStack.Return(new byte[count], 0, count);
}
