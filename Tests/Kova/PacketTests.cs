/*
 * Pins the exact text of the packets that MsgUtils builds and the defaults it fills in when it
 * reads one. Packets supplies rows of parameters, builder and expected text, and one theory runs
 * them all. Message ids come from a shared counter, so "#" marks their place and is filled in
 * after building. The V3 builders and one form of ParseMsg work on DataLink trees, which the tests
 * create and read inside ScopedFrame.Block.
 */
using System.Runtime.Loader;
using Engine.Json;
using Ferrow;
using Xunit;

namespace Tests.Kova;

public sealed class PacketTests
{
    /// <summary>
    /// The packet being answered. Replies repeat its id 4, source 2 and callback id 6 instead of
    /// taking new ones, so their rows have no "#".
    /// </summary>
    private static readonly BridgeMsg Incoming = new() { Id = 4, Source = 2, Type = 0, Target = "t", CallbackId = 6 };

    /// <summary>
    /// Member order is part of the contract and differs between builders: PacketCallMsg puts source
    /// before type, PacketCallSyncMsg the reverse. A null parameter is left out by the first form,
    /// becomes "" in V2, where param is JSON inside a string, and null in V3. The 3000000000 is too
    /// large for a 32-bit int, so it must travel as a wider number.
    /// </summary>
    public static TheoryData<string, Func<JsonValue?, string>, string> Packets => new()
    {
        { "{}", p => MsgUtils.PacketCallMsg(0, "t", p, 9).ToJson(), "{\"unity_sdk_ver\":1,\"msg_id\":#,\"source\":1,\"type\":0,\"target\":\"t\",\"callback_id\":9,\"param\":{}}" },
        { "", p => MsgUtils.PacketCallMsg(1, "t", p, 0).ToJson(), "{\"unity_sdk_ver\":1,\"msg_id\":#,\"source\":1,\"type\":1,\"target\":\"t\"}" },
        { "[1]", p => MsgUtils.PacketCallSyncMsg(0, "t", p).ToJson(), "{\"unity_sdk_ver\":1,\"msg_id\":#,\"type\":0,\"source\":1,\"target\":\"t\",\"param\":[1]}" },
        { "1", p => MsgUtils.PacketEventMsg("t", p).ToJson(), "{\"unity_sdk_ver\":1,\"msg_id\":#,\"type\":3,\"target\":\"t\",\"data\":1,\"code\":0,\"failMsg\":null,\"source\":1}" },
        { "true", p => MsgUtils.PacketSuccessBackMsg(Incoming, p).ToJson(), "{\"unity_sdk_ver\":1,\"msg_id\":4,\"source\":2,\"type\":0,\"target\":\"t\",\"callback_id\":6,\"code\":0,\"failMsg\":null,\"data\":true}" },
        { "", _ => MsgUtils.PacketFailedMsg(Incoming, 3, "no").ToJson(), "{\"unity_sdk_ver\":1,\"msg_id\":4,\"source\":2,\"type\":0,\"target\":\"t\",\"callback_id\":6,\"code\":3,\"failMsg\":\"no\",\"data\":null}" },
        { "{\"a\":\"b\"}", p => MsgUtils.PacketCallMsgV2(0, "t", p, 9), "{\"unity_sdk_ver\":1,\"msg_id\":#,\"source\":1,\"type\":0,\"target\":\"t\",\"callback_id\":9,\"param\":\"{\\\"a\\\":\\\"b\\\"}\"}" },
        { "", p => MsgUtils.PacketCallSyncMsgV2(0, "t", p), "{\"unity_sdk_ver\":1,\"msg_id\":#,\"source\":1,\"type\":0,\"target\":\"t\",\"callback_id\":0,\"param\":\"\"}" },
        { "{\"a\":3000000000}", p => Tree(() => MsgUtils.PacketCallMsgV3(0, "t", p, 9)), "{\"unity_sdk_ver\":1,\"msg_id\":#,\"source\":1,\"type\":0,\"target\":\"t\",\"callback_id\":9,\"param\":{\"a\":3000000000}}" },
        { "", p => Tree(() => MsgUtils.PacketCallSyncMsgV3(0, "t", p)), "{\"unity_sdk_ver\":1,\"msg_id\":#,\"source\":1,\"type\":0,\"target\":\"t\",\"callback_id\":0,\"param\":null}" },
    };

    /// <summary>
    /// The rows hold delegates, which xUnit cannot serialize, so they are enumerated when the test
    /// runs rather than at discovery.
    /// </summary>
    [Theory]
    [MemberData(nameof(Packets), DisableDiscoveryEnumeration = true)]
    public void Packets_have_their_members_in_order(string parameters, Func<JsonValue?, string> build, string expected)
    {
        string packet = build(parameters.Length == 0 ? null : JsonValue.Parse(parameters));
        // Drawing the next id reveals the packet's own, one lower. This holds only if no other id
        // is taken in between.
        Assert.Equal(expected.Replace("#", (MsgUtils.GenerateId() - 1).ToString()), packet);
    }

    [Theory]
    [InlineData("{\"target\":null,\"code\":null,\"callback_id\":null,\"data\":null}")]
    [InlineData("{}")]
    public void A_null_member_reads_as_an_absent_one(string packet)
    {
        BridgeMsg? tree = null;
        // The tree is read inside the block, but the resulting BridgeMsg is used after it and so
        // must not depend on the frame.
        ScopedFrame.Block(() => tree = MsgUtils.ParseMsg((DataLinkDictionary)DataLinkValue.FromJSONString(packet)!), 32);
        foreach (BridgeMsg msg in new[] { MsgUtils.ParseMsg(packet), tree! })
            Assert.Equal(("", "", 0, 0L, null, 1), (msg.Target, msg.FailMsg, msg.Code, msg.CallbackId, msg.Data, msg.UnitySdkVer));
    }

    [Fact]
    public void Half_a_surrogate_pair_becomes_the_replacement_character()
    {
        // The lone high surrogate is replaced, while the complete pair of the emoji is left
        // untouched.
        Assert.Equal("a\uFFFDb😀", "a\ud83db😀".UnicodeToUtf8());
        var parameters = new JsonValue { ["\udc00"] = "\ud800" };
        string packet = MsgUtils.PacketCallMsgV2(0, "t", parameters, 0).UnicodeToUtf8();
        // Parsed twice because V2 carries param as a JSON string. The Replace makes the check
        // independent of whether ToJson escapes the replacement character.
        Assert.Equal("{\"\uFFFD\":\"\uFFFD\"}", JsonValue.Parse(JsonValue.Parse(packet)!["param"]!.AsString())!.ToJson().Replace("\\uFFFD", "\uFFFD"));
    }

    [Fact]
    public void The_first_id_of_a_run_is_1()
    {
        var freshRun = new AssemblyLoadContext("fresh run", isCollectible: true); // its static state has not been used yet
        // Types in another load context are distinct from those compiled against here, so the
        // methods have to be reached by reflection.
        Type utils = freshRun.LoadFromAssemblyPath(typeof(MsgUtils).Assembly.Location).GetType(typeof(MsgUtils).FullName!)!;
        // Callback ids and message ids share one counter: the first call takes 1, and the other
        // kind then gets 2.
        Assert.Equal([1L, 2L], [utils.GetMethod("GetCallBackId")!.Invoke(null, null), utils.GetMethod("GetMsgId")!.Invoke(null, null)]);
        freshRun.Unload();
    }

    /// <summary>
    /// Turns a tree into text while its frame is still open, so that only the string leaves the
    /// block.
    /// </summary>
    private static string Tree(Func<DataLinkDictionary> build)
    {
        string text = "";
        ScopedFrame.Block(() => text = build().ToString(), 32);
        return text;
    }
}
