/*
 * Sends values from the script's side to handlers on the system's side and compares what comes
 * back with what went out. ManagedInvokeBridge.Bind ties a handler to an id, Call.To collects the
 * arguments, and Send runs the handler, which answers through SharedInvokeStack. Nothing in a
 * message names its values, so both sides must write and read them in the same order. A
 * MessageReader can be read only until another message takes its place.
 */
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bridge;

/// <summary>The game's client and the system's store code every value alike.</summary>
public sealed class EncodingTests : ScriptTest
{
    [Theory]
    [InlineData("")]
    [InlineData("plain")]
    [InlineData("caf\u00E9 \u4E2D\u6587")]
    [InlineData("beyond 16 bits: \U0001F600\U0001F680!")]
    public void Text_comes_back_whole_in_every_form(string text)
    {
        ManagedInvokeBridge.Bind(MethodSigCS.GO_Find, static store =>
        {
            string? inline = null;
            string byAddress = store.ReadStringByPointer();
            string pooled = store.ReadStringByPointer(use_string_pool: true);
            store.Read(ref inline);
            SharedInvokeStack.Return(byAddress + pooled + inline);
        });

        // The text goes into the pool first, since the next call refers to it there.
        Call.To(MethodSigCS.StringPool_Add).WithPooled(text).Send();
        Assert.Equal(text + text + text, Call.To(MethodSigCS.GO_Find).With(text).WithPooled(text).WithInline(text).Send().ReadText());
    }

    [Fact]
    public void Numbers_and_blocks_come_back()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.GO_Find, static store =>
        {
            int compact = store.ReadDynamicInt();
            bool flag = store.Read<bool>();
            // The caller writes the address before the length, and inv_read_order: true reads them
            // in that order.
            float[] block = store.ReadNativeArrayFromPointer<float>(inv_read_order: true);
            MemoryStore answer = SharedInvokeStack.BeforePush();
            answer.Write(compact, dyanmic_size: true);
            answer.Write(flag);
            answer.Write(block);
            // A missing array has to come back as null, not as an empty one.
            answer.Write((float[]?)null);
            SharedInvokeStack.Push();
        });

        // More than one block of the memory for calls.
        float[] block = [.. Enumerable.Range(0, 40_000).Select(i => i * 0.5f)];
        MessageReader answer = Call.To(MethodSigCS.GO_Find).WithCompact(int.MinValue).With(true).WithAddressOf<float>(block).With(block.Length).Send();
        Assert.Equal((int.MinValue, true), ((int)answer.ReadCompact(), answer.Read<bool>()));
        Assert.Equal(block, answer.ReadArray<float>());
        Assert.Null(answer.ReadArray<float>());
        Assert.True(answer.IsAtEnd);
    }

    [Fact]
    public void A_message_that_was_replaced_is_neither_read_nor_sent()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Time_GetScale, static _ => SharedInvokeStack.Return(1L));
        Assert.Throws<InvalidOperationException>(() =>
        {
            MessageReader first = Call.To(MethodSigCS.Time_GetScale).Send();
            Call.To(MethodSigCS.Time_GetScale).Send();
            first.Read<int>();
        });
        // The argument is evaluated after the outer call has begun, so the inner call replaces the
        // outer message and its Send throws.
        Assert.Throws<InvalidOperationException>(() =>
            Call.To(MethodSigCS.Time_GetScale).With(Call.To(MethodSigCS.Time_GetScale).Send().Read<int>()).Send());
    }
}
