/*
 * Pins how TamberJsonMapper turns objects into JSON and back, and that it writes enums differently
 * from JsonMapper. Records are written, read and written again, and the two texts are compared,
 * since Record defines no equality of its own. Exporters and importers are registered through
 * static methods, so the test that adds them must remove them again. Further tests cover error
 * messages, the depth limit and the node factory.
 */
using System.Text.Json;
using Engine.Json;
using Ferrow;
using Xunit;

namespace Tests.Kova;

public sealed class JsonMapperTests
{
    private enum Colour
    {
        /// <summary>
        /// Not zero, so a colour that was lost on the way would read back as a different value.
        /// </summary>
        Red = 2,
    }

    private sealed class Record
    {
        /// <summary>
        /// Static fields are written as well, and come after the instance fields in the expected
        /// text.
        /// </summary>
        public static int Shared = 4;
        public byte small;
        public float ratio;
        public double large;
        public decimal exact;
        public char letter;
        public Colour colour;
        public List<string>? names;
        public Dictionary<string, int>? counts;
        /// <summary>
        /// Starts at 1 so that null has to be assigned when reading. If the reader skipped nulls,
        /// the second text would say "maybe":1.
        /// </summary>
        public int? maybe = 1;
        public Version? version;
    }

    [Fact]
    public void What_is_written_can_be_read()
    {
        var record = new Record
        {
            small = 200, ratio = 1.5f, large = 3e9, exact = 0.1m, letter = 'x', colour = Colour.Red,
            names = ["a"], counts = new() { ["Count"] = 1 }, maybe = null,
        };
        string text = TamberJsonMapper.ToJson(record);
        // Members follow their declaration order. A whole double keeps a fraction, so 3e9 becomes
        // 3000000000.0, and an enum is written as number and name, "2(Red)".
        Assert.Equal(
            "{\"small\":200,\"ratio\":1.5,\"large\":3000000000.0,\"exact\":0.1,\"letter\":\"x\",\"colour\":\"2(Red)\",\"names\":[\"a\"],\"counts\":{\"Count\":1},\"maybe\":null,\"version\":null,\"Shared\":4}",
            text);
        Assert.Equal(text, TamberJsonMapper.ToJson(TamberJsonMapper.ToObject<Record>(text)));

        string plain = JsonMapper.ToJson(record);
        // JsonMapper writes the bare number of the enum, and must be able to read that form back
        // too.
        Assert.Contains("\"colour\":2,", plain);
        Assert.Equal(plain, JsonMapper.ToJson(JsonMapper.ToObject<Record>(plain)));
    }

    /// <summary>
    /// The value 300 shows the range check: it parses as an Int32 but a byte ends at 255, so the
    /// message names both types.
    /// </summary>
    [Theory]
    [InlineData("{\"small\":null}", "Can't assign null to an instance of type System.Byte")]
    [InlineData("{\"small\":300}", "Can't assign value '300' (type System.Int32) to type System.Byte")]
    [InlineData("{\"small\":\"1\"}", "Can't assign value '1' (type System.String) to type System.Byte")]
    [InlineData("{\"colour\":\"Red\"}", "Can't assign value 'Red' (type System.String)")]
    [InlineData("{\"small\":[]}", "Type System.Byte can't act as an array")]
    [InlineData("{\"names\":[{}]}", "Can't assign value '{}' (type Engine.Json.JsonValue) to type System.String")]
    [InlineData("{\"other\":1}", "doesn't have the property 'other'")]
    [InlineData("{", "")]
    public void A_misfit_is_an_error_that_names_it(string json, string message)
    {
        // SkipNonMembers has to be off for the case with "other", where an unknown member is
        // expected to be an error.
        var reader = new JsonReader(new StringReader(json)) { SkipNonMembers = false };
        Assert.Contains(message, Assert.ThrowsAny<JsonException>(() => TamberJsonMapper.ToObject<Record>(reader)).Message);
    }

    [Fact]
    public void Callers_bring_their_own_types()
    {
        try
        {
            // The exporter writes 1.2 as a string and the importer parses that string, so the pair
            // has to agree on the format.
            TamberJsonMapper.RegisterExporter<Version>((version, writer) => writer.WriteStringValue(version.ToString()));
            TamberJsonMapper.RegisterImporter<string, Version>(Version.Parse);
            string text = TamberJsonMapper.ToJson(new Record { version = new Version(1, 2) });
            Assert.Equal(new Version(1, 2), TamberJsonMapper.ToObject<Record>(text)!.version);
        }
        finally
        {
            // Left in place, these would change how the version field is handled by later users of
            // the mapper.
            TamberJsonMapper.UnregisterExporters();
            TamberJsonMapper.UnregisterImporters();
        }
    }

    private sealed class Nested(object? inner)
    {
        public object? inner = inner;
    }

    [Fact]
    public void Depth_ends_at_100_levels()
    {
        object? value = null;
        // Wraps null 100 times, giving exactly 100 nested objects. That is still accepted, and the
        // one more wrapped around it below makes 101 and fails.
        for (int i = 0; i < 100; i++)
            value = new Nested(value);
        TamberJsonMapper.ToJson(value);
        Assert.Contains("Max allowed object depth reached", Assert.Throws<JsonException>(() => TamberJsonMapper.ToJson(new Nested(value))).Message);
    }

    private sealed class MarkedNode : JsonValue;

    [Fact]
    public void A_factory_makes_every_node()
    {
        JsonValue value = TamberJsonMapper.ToWrapper(() => new MarkedNode(), "{\"a\":[1]}")!;
        // Looks at the innermost node, the 1 inside the array inside the object, because a factory
        // used just for the root would pass a shallower check.
        Assert.IsType<MarkedNode>(value["a"]![0]);
    }
}
