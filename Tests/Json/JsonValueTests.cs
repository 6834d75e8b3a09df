/*
 * Parses JSON text into JsonValue and writes it back, checking kinds, order, errors and limits.
 * Most expectations compare the written text, so parser and writer are tested together. The last
 * test builds values in code instead, to reach states that no text can produce.
 */
using System.Text.Json;
using Engine.Json;
using Xunit;

namespace Tests.Json;

public sealed class JsonValueTests
{
    /// <summary>
    /// A whole number takes the smallest kind that holds it: 2147483647 is Int32, one more is
    /// Int64, and past the range of Int64 it becomes a Double. A fraction or exponent makes a
    /// Double, written with ".0" if whole. A repeated key takes the last value but keeps its first
    /// place.
    /// </summary>
    [Theory]
    [InlineData("2147483647", JsonKind.Int32)]
    [InlineData("2147483648", JsonKind.Int64)]
    [InlineData("-9223372036854775808", JsonKind.Int64)]
    [InlineData("9223372036854775808", JsonKind.Double, "9.223372036854776E+18")]
    [InlineData("3.0", JsonKind.Double)]
    [InlineData("0.1", JsonKind.Double)]
    [InlineData("1e2", JsonKind.Double, "100.0")]
    [InlineData("true", JsonKind.Boolean)]
    [InlineData("\"\"", JsonKind.String)]
    [InlineData("\"\\u00e9\\n\\ud83d\\ude00\"", JsonKind.String, "\"é\\n\\uD83D\\uDE00\"")]
    [InlineData("{\"b\":1,\"a\":[null,{}],\"b\":\"last\"}", JsonKind.Object, "{\"b\":\"last\",\"a\":[null,{}]}")]
    public void Text_comes_back_with_kinds_and_order_kept(string text, JsonKind kind, string? written = null)
    {
        JsonValue value = JsonValue.Parse(text)!;
        Assert.Equal(kind, value.Kind);
        Assert.Equal(written ?? text, value.ToJson());
        // The written form must be stable, also where it differs from the text that was read.
        Assert.Equal(value.ToJson(), JsonValue.Parse(value.ToJson())!.ToJson());
    }

    [Theory]
    [InlineData("")]
    [InlineData("{} 1")]
    [InlineData("[1,]")]
    [InlineData("{\"a\":1")]
    [InlineData("nul")]
    [InlineData("{\"\\ud800\":1}")]
    public void What_is_not_one_value_is_an_error(string text) =>
        Assert.ThrowsAny<JsonException>(() => JsonValue.Parse(text));

    [Fact]
    public void Depth_ends_in_an_error_in_both_directions()
    {
        // Nested(2) gives "[[]]". The deepest allowed text must pass both reading and writing, and
        // one level more must fail.
        string Nested(int depth) => new string('[', depth) + new string(']', depth);
        Assert.Equal(Nested(JsonText.MaximumDepth), JsonValue.Parse(Nested(JsonText.MaximumDepth))!.ToJson());
        Assert.ThrowsAny<JsonException>(() => JsonValue.Parse(Nested(JsonText.MaximumDepth + 1)));

        var cycle = new JsonValue();
        cycle["self"] = cycle;
        Assert.Throws<InvalidOperationException>(() => cycle.ToJson());
        Assert.Equal("[1]", JsonValue.Parse("[1]")!.ToJson()); // the writer is usable afterwards
    }

    [Fact]
    public void What_json_cannot_express_is_written_as_something_it_can()
    {
        var value = new JsonValue { ["nan"] = double.NaN, ["half"] = "a\ud800b", ["unset"] = new JsonValue(), ["none"] = null };
        // A lone half of a surrogate pair becomes the replacement character, and a value never set
        // is null inside an object.
        Assert.Equal("{\"nan\":null,\"half\":\"a\\uFFFDb\",\"unset\":null,\"none\":null}", value.ToJson());
        // At the root a value never set gives empty text instead of null.
        Assert.Equal("", new JsonValue().ToJson());
    }
}
