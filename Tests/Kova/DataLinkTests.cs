/*
 * Checks the native value tree, its ownership rules and the mapping between .NET objects, JSON and
 * that tree. Native values must be given back, either by Dispose or by the ScopedFrame in which
 * they were made. The constructor takes a dump of the living values and Dispose compares it with a
 * new one, so a test that leaks fails even if its own assertions hold. Most tests therefore run
 * their body through InFrame.
 */
using System.Collections;
using System.Text.Json;
using Engine.Json;
using Ferrow;
using Xunit;

namespace Tests.Kova;

public sealed class DataLinkTests : IDisposable
{
    /// <summary>
    /// Dump of the living values before the test, and the measure for Dispose.
    /// </summary>
    private readonly string? _living;

    /// <summary>What earlier tests left to the collector must not end during a test.</summary>
    static DataLinkTests()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
    }

    public DataLinkTests()
    {
        // Without this, the first test to use a shared value would appear to leak it.
        _ = (DataLinkNull.Null, DataLinkBoolean.True); // live from their first use on
        _living = DataLinkValue.Dump();
    }

    /// <summary>Every test gives back what it takes.</summary>
    public void Dispose() => Assert.Equal(_living, DataLinkValue.Dump());

    /// <summary>
    /// The 2 is no upper limit: another test makes 50 values in such a frame and they are released
    /// too.
    /// </summary>
    private static void InFrame(Action action) => ScopedFrame.Block(action, 2);

    [Fact]
    public void Values_have_their_text_and_keep_their_order() => InFrame(() =>
    {
        DataLinkDictionary dictionary = DataLinkValue.Object(0);
        dictionary.Set("z", DataLinkValue.Int64(long.MinValue));
        dictionary.Set("a", DataLinkValue.Double(0.5));
        dictionary.Set("t", DataLinkValue.String("\"é😀"));
        dictionary.Set("z", DataLinkValue.Null()); // keeps its place
        // A null key and a null value are both ignored by a dictionary, while Add(null) on an
        // array stores a null.
        dictionary.Set(null, DataLinkValue.Null());
        dictionary.Set("missing", null);
        DataLinkArray array = DataLinkValue.Array(0);
        array.Add(dictionary);
        array.Add(null);
        array.Add(DataLinkValue.Boolean(true));

        Assert.Equal("[{\"z\":null,\"a\":0.5,\"t\":\"\\\"é\\uD83D\\uDE00\"},null,true]", array.ToString());
        Assert.Equal(["z", "a", "t"], dictionary.GetEntries().Select(e => e.Key));
        // Asked directly, a string gives its bare characters; quotes and escapes appear only when
        // it is part of a tree.
        Assert.Equal("\"é😀", dictionary.Get("t")!.ToString());
        Assert.Null(dictionary.Get("b"));
        Assert.Null(array.Get(3));
        Assert.Equal(3, array.GetValues().Count);
        // True is one shared object, so disposing it here must not end it for the later uses.
        using (DataLinkBoolean shared = DataLinkValue.Boolean(true))
            Assert.Same(shared, DataLinkValue.Boolean(true));
        Assert.True(DataLinkValue.Boolean(true).Value);
        Assert.Null(DataLinkValue.FromNative(0, true));
        Assert.Null(DataLinkValue.FromJSONString("{"));
        // The string is parsed for its content, so "-1" is read as a number.
        Assert.Equal("-1", DataLinkValue.FromJSONString(DataLinkValue.String("-1"))!.ToString());
    });

    [Fact]
    public void A_reference_is_given_back_once_and_a_stale_handle_is_refused()
    {
        using var log = new LogCapture();
        var first = new DataLinkInt64(7);
        // The copy holds a reference of its own, so disposing the first, even twice, leaves it
        // readable.
        DataLinkValue second = first.ShallowCopy()!;
        nint handle = first.NativePtr;
        first.Dispose();
        first.Dispose();
        Assert.Equal("7", second.ToString());
        second.Dispose();
        Assert.Empty(log.Errors);

        // The old handle now points at a place in use again. It must still be told apart, or
        // releasing it would take the 8 from its owner.
        using var reused = new DataLinkInt64(8); // takes the same place
        Assert.Null(DataLinkValue.FromNative(handle, true));
        DataLinkNative.dlink_release(handle);
        Assert.Equal(8, reused.Value);
        Assert.NotEmpty(log.Errors);
    }

    [Fact]
    public void Frames_release_what_was_made_in_them()
    {
        DataLinkString? kept = null;
        DataLinkInt64? inner = null;
        InFrame(() =>
        {
            DataLinkInt64[] many = [.. Enumerable.Range(0, 50).Select(i => DataLinkValue.Int64(i))];
            // A Block with 0 does not collect what is made in it: the string outlives the outer
            // frame as well and has to be disposed by hand.
            ScopedFrame.Block(() => kept = DataLinkValue.String("kept"), 0);
            Assert.Throws<InvalidOperationException>(() => ScopedFrame.Block(() =>
            {
                inner = DataLinkValue.Int64(1);
                throw new InvalidOperationException();
            }, 32));
            // The exception closed the inner frame and reached the caller, while values of the
            // outer frame live on.
            Assert.Equal(0, inner!.NativePtr);
            Assert.NotEqual(0, many[0].NativePtr);
        });
        Assert.Equal("kept", kept!.Value);
        kept.Dispose();
        ScopedFrame.Pop(); // nothing to close
    }

    [Fact]
    public unsafe void A_hybrid_string_is_handed_over_once() => InFrame(() =>
    {
        fixed (char* text = "native text")
        {
            // Takes 6 characters from the pointer, which is valid only inside the fixed block. The
            // copy shares the taken state, so after one of them is handed over, the other gives
            // null too.
            HybridString native = HybridString.AsDataLinkFromSpan((nint)text, 6), copy = native;
            Assert.Equal("native", native.ToString());
            Assert.Equal("native", native.TakeDataLink()!.Value);
            Assert.True(native.Taken);
            Assert.Equal("null", native.ToString());
            Assert.Null(native.TakeDataLink());
            Assert.Null(copy.TakeDataLink());
        }

        HybridString plain = HybridString.AsString("{\"a\":1}");
        Assert.True(plain.TryGetString(out _));
        Assert.Equal("{\"a\":1}", DataLinkValue.FromJSONString(plain)!.ToString());
        HybridString empty = new(null);
        Assert.Null(empty.TakeDataLink());
        // Nothing was handed over, so an empty one does not count as taken.
        Assert.False(empty.Taken);
        Assert.Null(DataLinkValue.FromJSONString(empty));
    });

    public enum Colour : byte
    {
        Red = 2,
    }

    /// <summary>
    /// The members cover what the mappers distinguish: fields, a property, one without a setter and
    /// an indexer, which is left out of the output. The 1 in number shows whether a failed
    /// conversion left it alone.
    /// </summary>
    public sealed class Record
    {
        public int number = 1;
        public Colour? colour;
        public string? text;
        public List<float>? list;
        public int[]? array;
        public Dictionary<string, long>? map;
        public JsonValue? json;
        public Record? inner;

        public string Property { get; set; } = "p";

        public int ReadOnly => 5;

        public int this[int index] => index;
    }

    /// <summary>
    /// Each row holds for JSON text and native tree alike. An enum is written as its number, a date
    /// in the invariant format, and ulong.MaxValue as a double because it exceeds the range of a
    /// long.
    /// </summary>
    public static TheoryData<object?, string> Objects => new()
    {
        { null, "null" },
        { "text", "\"text\"" },
        { 1.5f, "1.5" },
        { Colour.Red, "2" },
        { (byte)200, "200" },
        { uint.MaxValue, "4294967295" },
        { ulong.MaxValue, "1.8446744073709552E+19" },
        { 1.25m, "1.25" },
        { 'c', "\"c\"" },
        { new DateTime(2024, 3, 7, 14, 5, 6), "\"03/07/2024 14:05:06\"" },
        { new Hashtable { [7] = true }, "{\"7\":true}" },
        { new HashSet<int> { 3 }, "[3]" },
        { new object?[] { 1, null }, "[1,null]" },
        { HybridString.AsString("h"), "\"h\"" },
        { new JsonValue(), "" },
        {
            new Record { list = [1, 2.5f], map = new() { ["k"] = 1 }, json = JsonValue.Parse("[{}]") },
            "{\"Property\":\"p\",\"ReadOnly\":5,\"number\":1,\"colour\":null,\"text\":null,\"list\":[1.0,2.5],\"array\":null,\"map\":{\"k\":1},\"json\":[{}],\"inner\":null}"
        },
    };

    [Theory]
    [MemberData(nameof(Objects), DisableDiscoveryEnumeration = true)]
    public void Objects_become_the_same_json_and_native_tree(object? value, string expected) => InFrame(() =>
    {
        Assert.Equal(expected, JsonMapper.ToJson(value));
        // A JsonValue never set has no text of its own, but in the native tree it becomes null.
        Assert.Equal(expected.Length == 0 ? "null" : expected, DataLinkMapper.ToDataLink(value)!.ToJSONString(false));
    });

    [Fact]
    public void A_cycle_ends_with_an_error()
    {
        var record = new Record();
        record.inner = record;
        Assert.Throws<JsonException>(() => JsonMapper.ToJson(record));
        // The frame releases the part of the tree built before the error, which Dispose would
        // otherwise report.
        InFrame(() => Assert.Throws<JsonException>(() => DataLinkMapper.ToDataLink(record)));
        var tree = new JsonValue();
        tree["self"] = tree;
        InFrame(() => Assert.Throws<JsonException>(() => DataLinkMapper.ToDataLink(tree)));
    }

    [Fact]
    public void A_member_without_a_fitting_value_stays_as_it_was() => InFrame(() =>
    {
        DataLinkValue tree = DataLinkValue.FromJSONString(
            "{\"number\":\"12\",\"colour\":2,\"text\":7,\"list\":[1,\"x\",2],\"array\":[1,\"x\",\"3\"],\"map\":{\"k\":5,\"n\":null},\"json\":[1],\"inner\":{\"number\":\"twelve\"},\"ReadOnly\":9,\"unknown\":1}")!;
        // Texts that hold numbers are converted and 7 becomes "7". An element that does not fit
        // turns into 0, so the others keep their index, while a null entry of the map is left out.
        // ReadOnly and unknown are passed over.
        Record record = DataLinkMapper.ToObject<Record>(tree)!;
        Assert.Equal((12, Colour.Red, "7"), (record.number, record.colour, record.text));
        Assert.Equal([1, 0, 2], record.list!);
        Assert.Equal([1, 0, 3], record.array!);
        Assert.Equal([new("k", 5)], record.map!);
        Assert.Equal("[1]", record.json!.ToJson());
        // "twelve" is no number, so the initial value remains.
        Assert.Equal(1, record.inner!.number);
    });
}
