using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine;
using SkiaSharp;

namespace Tests.Assets;

/// <summary>
/// A small glTF file for tests to change: a square from 0 to 1 that looks along z, with a picture that is red and green at
/// its top and blue and yellow below.
/// </summary>
internal sealed class ModelSketch
{
    /// <summary>Makes the square a skin of five bones, of which the fourth moves it most.</summary>
    internal const string Skinned = """
        nodes=[{'name':'Top','children':[1,6]},{'name':'Root','children':[2,3,4,5]},{},{},{'name':'Hips'},{},{'name':'Body','mesh':0,'skin':0}];
        skins=[{'joints':[1,2,3,4,5]}]; piece/attributes/JOINTS_0=@joints; piece/attributes/WEIGHTS_0=@weights;
        """;

    private readonly JsonNode _root = Parse("""
        { 'asset': { 'version': '2.0' }, 'scenes': [{ 'nodes': [0] }], 'nodes': [{ 'name': 'Square', 'mesh': 0 }], 'meshes': [{ 'primitives': [{}] }],
          'materials': [{ 'pbrMetallicRoughness': { 'baseColorTexture': { 'index': 0 }, 'metallicFactor': 0 } }],
          'textures': [], 'images': [], 'accessors': [], 'bufferViews': [], 'buffers': [] }
        """);
    private readonly Dictionary<string, int> _numbers = [];

    internal ModelSketch()
    {
        AddPicture("four", 2, SKColors.Red, SKColors.Lime, SKColors.Blue, SKColors.Yellow);
        AddData("square", "VEC3", [0f, 0, 0, 1, 0, 0, 1, 1, 0, 0, 1, 0]);
        AddData("forward", "VEC3", ForEachCorner(0f, 0, 1));
        AddData("once", "VEC2", [0f, 1, 1, 1, 1, 0, 0, 0]);
        AddData("twice", "VEC2", [0f, 2, 2, 2, 2, 0, 0, 0]);
        AddData<byte>("corners", "SCALAR", [0, 1, 2, 0, 2, 3]);
        AddData("joints", "VEC4", ForEachCorner<byte>(0, 1, 2, 3));
        AddData("weights", "VEC4", ForEachCorner(0.125f, 0.25f, 0.125f, 0.5f));
        AddData("times", "SCALAR", [0f, 1]);
        AddData("ends", "VEC3", [0f, 0, 0, 8, 0, 0]);
        Change("""
            piece={'attributes':{'POSITION':@square,'NORMAL':@forward,'TEXCOORD_0':@once},'indices':@corners,'material':0};
            samplers=[{'magFilter':9728}]; textures/0/sampler=0
            """);
    }

    internal static T[] ForEachCorner<T>(params T[] value) => [.. value, .. value, .. value, .. value];

    /// <summary>An accessor of floats or bytes.</summary>
    internal ModelSketch AddData<T>(string name, string type, T[] values) where T : unmanaged
    {
        byte[] bytes = MemoryMarshal.AsBytes<T>(values).ToArray();
        int buffer = Append("buffers", $"{{'byteLength':{bytes.Length},'uri':'data:application/octet-stream;base64,{Convert.ToBase64String(bytes)}'}}");
        int view = Append("bufferViews", $"{{'buffer':{buffer},'byteLength':{bytes.Length}}}");
        int count = values.Length / type switch { "SCALAR" => 1, "MAT4" => 16, _ => type[^1] - '0' };
        _numbers[name] = Append("accessors", $"{{'bufferView':{view},'componentType':{(values is float[] ? 5126 : 5121)},'type':'{type}','count':{count}}}");
        return this;
    }

    /// <summary>A texture with an image of its own. One colour fills a square of the width.</summary>
    internal ModelSketch AddPicture(string name, int width, params SKColor[] pixels)
    {
        using var picture = new SKBitmap(width, width, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        picture.Pixels = pixels.Length > 1 ? pixels : [.. Enumerable.Repeat(pixels[0], width * width)];
        using SKData file = picture.Encode(SKEncodedImageFormat.Png, 100);
        _numbers[name] = Append("textures", $"{{'source':{Append("images", $"{{'uri':'data:image/png;base64,{Convert.ToBase64String(file.Span)}'}}")}}}");
        return this;
    }

    /// <param name="changes">
    /// Such as <c>nodes/0/name='A'; scenes=</c>: a path and a value, or none to take the field away. <c>@name</c> is the number
    /// of some data or a texture; <c>piece</c> is the first piece and <c>pbr</c> the first material's values.
    /// </param>
    internal ModelSketch Change(string changes)
    {
        changes = Regex.Replace(changes, @"@(\w+)", name => $"{_numbers[name.Groups[1].Value]}");
        foreach (string change in changes.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            string[] sides = change.Split('=');
            string[] path = sides[0].Replace("piece", "meshes/0/primitives/0").Replace("pbr", "materials/0/pbrMetallicRoughness").Split('/');
            JsonNode owner = path[..^1].Aggregate(_root, static (node, step) => node is JsonArray list ? list[int.Parse(step)]! : node[step] ??= new JsonObject());
            if (sides[1].Length == 0)
                owner.AsObject().Remove(path[^1]);
            else if (owner is not JsonArray list)
                owner[path[^1]] = Parse(sides[1]);
            else if (int.Parse(path[^1]) is var place && place < list.Count)
                list[place] = Parse(sides[1]);
            else
                list.Add(Parse(sides[1]));
        }
        return this;
    }

    /// <summary>Under the key "sketch".</summary>
    internal GameObject Load(ContentFolder content)
    {
        content.AddFile("sketch.gltf", Encoding.UTF8.GetBytes(_root.ToJsonString()));
        return content.Load<GameObject>("sketch");
    }

    private static JsonNode Parse(string text) => JsonNode.Parse(text.Replace('\'', '"'))!;

    private int Append(string list, string item)
    {
        _root[list]!.AsArray().Add(Parse(item));
        return _root[list]!.AsArray().Count - 1;
    }
}
