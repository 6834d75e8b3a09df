/*
 * Reads the JSON of a glTF file, bare or inside a binary container, and refuses it with an
 * InvalidDataException before a model is built from it. Check runs its tests in turn: version,
 * required extensions, node tree, skins, value counts, mesh attributes, animation outputs. They
 * look things up through Field, Items, At and Number, which answer a missing entry with an
 * undefined element, an empty array, a default or null, so chained lookups do not throw.
 * BlankPadding and WithoutEmptyLists mend bytes and text; zeros at the end of the text would stop
 * the JSON parser, so padding must be blanked before Check.
 */
using System.Buffers.Binary;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Engine;

/// <summary>
/// A first look at the text of a glTF file, before anything is made of it: it finds counts and depths that would exhaust
/// memory or the stack, and faults that the parser would miss or could not explain.
/// </summary>
/// <param name="UnreadExtensions">Those that the file uses and can do without.</param>
/// <param name="HasEmptyLists">The format forbids them, but many programs write them.</param>
internal sealed record ModelOutline(string[] UnreadExtensions, bool HasEmptyLists)
{
    /// <summary>Objects are copied, moved and destroyed by recursion.</summary>
    private const int MostLevels = 4096;

    /// <summary>An accessor without data stands for zeros, as many as it says.</summary>
    private const int MostZeros = 1 << 21;

    /// <summary>
    /// The container opens with its mark, version and total length, 4 bytes each; a chunk opens
    /// with its length and its type.
    /// </summary>
    private const int BinaryHeaderSize = 12, ChunkHeaderSize = 8;

    /// <summary>
    /// A name that is not listed here refuses the file when it is required, and is only reported
    /// when it is used.
    /// </summary>
    private static readonly string[] ReadExtensions =
        ["EXT_mesh_gpu_instancing", "EXT_texture_webp", "KHR_materials_emissive_strength", "KHR_materials_unlit", "KHR_mesh_quantization", "KHR_texture_transform"];

    /// <exception cref="InvalidDataException">With the reason to refuse the file.</exception>
    internal static ModelOutline Check(Memory<byte> content)
    {
        using JsonDocument document = JsonDocument.Parse(content.Span.StartsWith("glTF"u8) ? TextOfBinary(content) : content);
        JsonElement root = document.RootElement;
        // A missing asset or version becomes an empty string, which fails the test below; "2.0"
        // passes because only the part before the point counts.
        string version = Field(Field(root, "asset"), "version").ToString();
        if (version.Split('.')[0] != "2")
            throw OtherVersion(version);
        if (OtherExtensions(root, "extensionsRequired") is [_, ..] required)
            throw new InvalidDataException($"it requires what is not read: {string.Join(", ", required)}.");
        JsonElement[] accessors = Items(root, "accessors");
        // FindTops also refuses circles and trees that are too deep, so it has to run even for a
        // file without skins.
        CheckSkins(Items(root, "skins"), FindTops(Items(root, "nodes")), accessors);
        CheckCounts(accessors, Items(root, "bufferViews"));
        foreach (JsonElement piece in Items(root, "meshes").SelectMany(static mesh => Items(mesh, "primitives")))
            CheckAttributes(Field(piece, "attributes"), accessors);
        foreach (JsonElement animation in Items(root, "animations"))
            CheckKeys(animation, accessors);
        // Only strings and a bool leave this method, since the elements die with the document.
        return new ModelOutline(OtherExtensions(root, "extensionsUsed"), HoldsEmptyList(root));
    }

    /// <summary>Some programs fill up the text of a binary file with zeros in place of blanks.</summary>
    internal static void BlankPadding(byte[] content)
    {
        if (!content.AsSpan().StartsWith("glTF"u8))
            return;
        // The slice shares memory with the array, so filling it changes the caller's bytes in
        // place.
        Span<byte> text = TextOfBinary(content).Span;
        text[text.TrimEnd((byte)0).Length..].Fill((byte)' ');
    }

    internal static string WithoutEmptyLists(string text)
    {
        JsonNode root = JsonNode.Parse(text)!;
        Clean(root);
        return root.ToJsonString();

        static void Clean(JsonNode? node)
        {
            // Empty lists directly inside a list stay, since removing one would shift the places
            // of those behind it.
            foreach (JsonNode? item in node as JsonArray ?? [])
                Clean(item);
            // ToArray takes a copy of the fields, because removing one while enumerating the
            // object itself would throw.
            foreach ((string name, JsonNode? value) in (node as JsonObject)?.ToArray() ?? [])
            {
                if (value is JsonArray { Count: 0 })
                    node!.AsObject().Remove(name);
                Clean(value);
            }
        }
    }

    /// <summary>
    /// The recursion cannot run deep: the parser has already refused text nested beyond its own
    /// limit.
    /// </summary>
    private static bool HoldsEmptyList(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Array => value.GetArrayLength() == 0 || value.EnumerateArray().Any(HoldsEmptyList),
        JsonValueKind.Object => value.EnumerateObject().Any(static field => HoldsEmptyList(field.Value)),
        _ => false,
    };

    private static Memory<byte> TextOfBinary(Memory<byte> content)
    {
        // Places are long, so that a huge chunk length cannot overflow; the test comes before the
        // cast to int.
        uint NumberAt(long place) => place + sizeof(uint) <= content.Length
            ? BinaryPrimitives.ReadUInt32LittleEndian(content.Span[(int)place..])
            : throw new InvalidDataException("the file is cut off.");

        if (NumberAt(4) is not 2 and uint version)
            throw OtherVersion($"{version}");
        // Walks from chunk to chunk up to the total length at byte 8. With chunks of 100 and 50
        // bytes and a total of 178, the end goes from 12 to 120 to 178 and the walk stops. It ends
        // for any input, as a step adds at least 8 bytes.
        long end = BinaryHeaderSize;
        do
            end += ChunkHeaderSize + (long)NumberAt(end);
        while (end < NumberAt(8));
        return end <= content.Length
            ? content.Slice(BinaryHeaderSize + ChunkHeaderSize, (int)NumberAt(BinaryHeaderSize))
            : throw new InvalidDataException("the file is cut off.");
    }

    private static InvalidDataException OtherVersion(string version) =>
        new($"only version 2 of glTF is read, and this file {(version.Length > 0 ? "is of version " + version : "names no version")}.");

    /// <summary>
    /// Except also drops repeated names, so a message lists a name once.
    /// </summary>
    private static string[] OtherExtensions(JsonElement root, string list) =>
        [.. Items(root, list).Select(static name => name.ToString()).Except(ReadExtensions)];

    /// <summary>For each node the topmost one above it.</summary>
    private static int[] FindTops(JsonElement[] nodes)
    {
        // Null marks a node that no other names as its child.
        int?[] parents = new int?[nodes.Length];
        for (int node = 0; node < nodes.Length; node++)
        {
            foreach (JsonElement child in Items(nodes[node], "children"))
            {
                if (Number(child) is not { } index || index < 0 || index >= nodes.Length)
                    throw new InvalidDataException($"node {node} has the child {child}, which is no node.");
                // A second entry for the same child is refused, even from the same parent, so the
                // climb below has one way up.
                parents[(int)index] = parents[(int)index] is null ? node : throw new InvalidDataException($"node {child} has two parents.");
            }
        }
        int[] tops = [.. Enumerable.Range(0, nodes.Length)];
        for (int node = 0; node < nodes.Length; node++)
        {
            // Climbs from the node one parent at a time. Without a circle there are fewer steps
            // than nodes, so in a ring of three the fourth step proves it. With 4096 nodes or
            // more, the limit on levels stops the climb first.
            for (int levels = 1; parents[tops[node]] is { } parent; levels++)
            {
                tops[node] = parent;
                if (levels > nodes.Length)
                    throw new InvalidDataException($"the parents of node {node} go round in a circle.");
                if (levels >= MostLevels)
                    throw new InvalidDataException($"its nodes lie more than {MostLevels} levels deep.");
            }
        }
        return tops;
    }

    private static void CheckSkins(JsonElement[] skins, int[] tops, JsonElement[] accessors)
    {
        for (int i = 0; i < skins.Length; i++)
        {
            // Joints whose topmost nodes are 0, 0 and 5 lie in two trees, so nothing stands above
            // them all. A skin without joints passes.
            if (Items(skins[i], "joints").Select(joint => At(tops, joint)).Distinct().Count() > 1)
                throw new InvalidDataException($"the joints of skin {i} have no node above them all.");
            if (Has(At(accessors, Field(skins[i], "inverseBindMatrices")), "sparse"))
                throw new InvalidDataException($"the matrices of skin {i} are sparse, which is not read.");
        }
    }

    private static void CheckAttributes(JsonElement attributes, JsonElement[] accessors)
    {
        if (attributes.ValueKind != JsonValueKind.Object)
            return;
        foreach (JsonProperty attribute in attributes.EnumerateObject())
        {
            JsonElement accessor = At(accessors, attribute.Value);
            // An attribute needs an accessor with a type, and a bad index fails here too. These
            // three also need stored values, from a view or sparse, since zeros alone would be
            // useless as positions or directions.
            if (!Has(accessor, "type") || attribute.Name is "POSITION" or "NORMAL" or "TANGENT" && !Has(accessor, "bufferView") && !Has(accessor, "sparse"))
                throw new InvalidDataException($"a mesh has no data for its {attribute.Name}.");
            if (attribute.Name.StartsWith("TEXCOORD_", StringComparison.Ordinal) && Field(accessor, "type").ToString() != "VEC2")
                throw new InvalidDataException($"a mesh has no values of the type VEC2 for its {attribute.Name}.");
        }
    }

    private static void CheckKeys(JsonElement animation, JsonElement[] accessors)
    {
        JsonElement[] samplers = Items(animation, "samplers");
        foreach (JsonElement channel in Items(animation, "channels"))
        {
            string moved = Field(Field(channel, "target"), "path").ToString();
            if (moved.Length == 0)
                throw new InvalidDataException("an animation does not say what it moves.");
            // Other paths, such as "weights", have no fixed type here and pass unchecked.
            string? wanted = moved switch { "rotation" => "VEC4", "translation" or "scale" => "VEC3", _ => null };
            // Follows channel, sampler, output and accessor to the type. A broken link anywhere
            // gives an empty string and so the same refusal.
            if (wanted is not null && Field(At(accessors, Field(At(samplers, Field(channel, "sampler")), "output")), "type").ToString() != wanted)
                throw new InvalidDataException($"an animation has no values of the type {wanted} for a {moved}.");
        }
    }

    /// <summary>Roughly: the parser holds them against the bytes that are there, but not before it has walked through some.</summary>
    private static void CheckCounts(JsonElement[] accessors, JsonElement[] views)
    {
        for (int i = 0; i < accessors.Length; i++)
        {
            // A value takes at least one byte, so a view of 1200 bytes lets a count of 1200 pass
            // and refuses 1201. Without a view the limit is MostZeros, and a missing count passes,
            // as comparing null gives false.
            JsonElement count = Field(accessors[i], "count");
            if (Number(count) > (Number(Field(At(views, Field(accessors[i], "bufferView")), "byteLength")) ?? MostZeros))
                throw new InvalidDataException($"accessor {i} counts {count} values and has no data for them.");
        }
    }

    /// <summary>
    /// Gives the default for an index that is missing, negative, not a number or past the end: an
    /// undefined element, or 0 in a list of int.
    /// </summary>
    private static T? At<T>(T[] list, JsonElement index) => Number(index) is >= 0 and var place && place < list.Length ? list[(int)place] : default;

    private static JsonElement Field(JsonElement owner, string name) =>
        owner.ValueKind == JsonValueKind.Object && owner.TryGetProperty(name, out JsonElement value) ? value : default;

    /// <summary>
    /// A field that holds a JSON null counts as present.
    /// </summary>
    private static bool Has(JsonElement owner, string name) => Field(owner, name).ValueKind != JsonValueKind.Undefined;

    private static JsonElement[] Items(JsonElement owner, string name) =>
        Field(owner, name) is { ValueKind: JsonValueKind.Array } list ? [.. list.EnumerateArray()] : [];

    /// <summary>
    /// A double takes numbers such as 1e3 or 5000000000, on which GetInt32 would throw.
    /// </summary>
    private static double? Number(JsonElement value) => value.ValueKind == JsonValueKind.Number ? value.GetDouble() : null;
}
