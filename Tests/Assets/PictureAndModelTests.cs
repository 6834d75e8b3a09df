/*
 * Writes small pictures, settings, materials and glTF files into a ContentFolder, loads them by
 * key and checks the engine objects that result. A key is the file name without its extension, and
 * a part inside a file follows after a hash sign, as in "flat#end". Each test has its own folder
 * and fills it before the first Load that needs the files. Each also loads faulty files and checks
 * that the AssetLoadException names the file, and for settings and materials mostly the line and
 * field too.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Xunit;

namespace Tests.Assets;

public sealed class PictureAndModelTests
{
    private static readonly Color32 Red = new(255, 0, 0), Green = new(0, 255, 0), Blue = new(0, 0, 255), Half = new(255, 255, 255, 128);

    [Fact]
    public void A_picture_becomes_what_its_settings_say()
    {
        // Most of these settings share one strip of six pixels in a row, so each shape shows how
        // it cuts the same picture. The pictures they name are added just below, before anything
        // is loaded.
        using var content = new ContentFolder(
            ("flat.texture", "{ \"picture\": \"strip.png\", \"filter\": \"Point\", \"wrap\": \"Clamp\", \"readable\": true, \"sprites\": { \"end\": { \"rect\": [5, 0, 1, 1], \"pivot\": [0, 0] } } }"),
            ("cube.texture", "{ \"picture\": \"strip.png\", \"shape\": \"Cube\", \"readable\": true }"),
            ("volume.texture", "{ \"picture\": \"strip.png\", \"shape\": \"Texture3D\", \"slices\": 2, \"readable\": true }"),
            ("uneven.texture", "{ \"picture\": \"strip.png\", \"shape\": \"Texture3D\",\n\"slices\": 4 }"),
            ("outside.texture", "{ \"picture\": \"strip.png\", \"sprites\": { \"a\": { \"rect\": [5, 0, 2, 1] } } }"),
            ("upright.texture", "{ \"picture\": \"rows.png\", \"readable\": true }"),
            ("target.texture", "{ \"target\": { \"width\": 8, \"height\": 4, \"depthBits\": 24 } }"));
        // The number is the width, and the height follows from the count of pixels: this strip is
        // 6 x 1, while rows.png is 1 x 2 with red on top.
        content.AddPicture("strip.png", 6, Red, Green, Blue, Half, Red, Green);
        content.AddPicture("rows.png", 1, Red, Green);

        var flat = content.Load<Texture2D>("flat");
        // Half is white with an alpha of 128, so this also shows that transparency does not darken
        // the stored colour.
        Assert.Equal((Color)Half, flat.GetPixel(3, 0));
        // Three mip levels, because a width of 6 halves to 3 and then to 1.
        Assert.Equal((FilterMode.Point, TextureWrapMode.Clamp, 3), (flat.FilterMode, flat.WrapMode, flat.MipCount));
        var sprite = content.Load<Sprite>("flat#end");
        Assert.Same(flat, sprite.Texture);
        // The rectangle starts at pixel 5 of 6, and the first corner is its lower left.
        Assert.Equal(new Vector2(5f / 6, 0), sprite.Uv[0]);
        // Six pixels make six faces of 1 x 1 in the order +X, -X, +Y and so on, so the third
        // pixel, blue, is +Y.
        Assert.Equal(Blue, (Color32)content.Load<Cubemap>("cube").GetPixel(CubemapFace.PositiveY, 0, 0));
        // Two slices of a strip of 6 are 3 pixels wide each, so the second begins at pixel 3.
        Assert.Equal(Half, (Color32)content.Load<Texture3D>("volume").GetPixel(0, 0, 1));
        Assert.Equal((8, 4), (content.Load<RenderTexture>("target").Width, content.Load<RenderTexture>("target").Height));
        // "rows" is the picture itself, without a settings file, and so is not readable. "upright"
        // takes the same picture through settings that ask for it.
        Assert.False(content.Load<Texture2D>("rows").IsReadable);
        Assert.Equal(Green, (Color32)content.Load<Texture2D>("upright").GetPixel(0, 0)); // the lowest row first

        // Six pixels do not divide by 4. In the next case the rectangle from 5 with a width of 2
        // would end at 7, past the edge.
        Assert.Contains("cannot be cut into 4 parts", Assert.Throws<AssetLoadException>(() => content.Load<Texture3D>("uneven")).Message);
        Assert.StartsWith("outside.texture(1): sprites.a: ", Assert.Throws<AssetLoadException>(() => content.Load<Texture2D>("outside")).Message);
    }

    [Fact]
    public void A_material_gets_its_values_by_name()
    {
        using var content = new ContentFolder(
            ("stone.material", """
                { "shader": "Drovan/Lit", "queue": 2450, "keywords": [ "_ALPHATEST_ON" ],
                  "values": { "_BaseMap": "dots", "_BaseMap_ST": [2, 3], "_BaseColor": "#FF000080", "_Metallic": 0.5 } }
                """),
            ("slip.material", "{ \"shader\": \"Drovan/Lit\",\n\"values\": { \"_Metalic\": 1 } }"),
            ("none.material", "{ \"shader\": \"Moon\" }"));
        content.AddPicture("dots.png", 1, Red);
        var stone = content.Load<Material>("stone");
        // The name in the material leads to the same object as a direct Load, not to a second
        // copy.
        Assert.Same(content.Load<Texture2D>("dots"), stone.MainTexture);
        // _BaseMap_ST gives only two numbers here, and these are the scale. The last two digits of
        // the colour are its alpha, hexadecimal 80 = 128.
        Assert.Equal((new Vector2(2, 3), (Color)new Color32(255, 0, 0, 128), 0.5f), (stone.MainTextureScale, stone.Color, stone.GetFloat(Shader.PropertyToId("_Metallic"))));
        Assert.Equal((2450, true), (stone.RenderQueue, stone.IsKeywordEnabled("_ALPHATEST_ON")));
        Assert.StartsWith("slip.material(2): values._Metalic: ", Assert.Throws<AssetLoadException>(() => content.Load<Material>("slip")).Message);
        Assert.StartsWith("none.material(1): shader: there is no shader 'Moon'", Assert.Throws<AssetLoadException>(() => content.Load<Material>("none")).Message);
    }

    [Fact]
    public void A_model_keeps_its_shape_in_the_engines_space()
    {
        // A triangle that looks along z, with its corner at the upper left of the texture.
        float[] numbers = [0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 1];
        // The first nine floats are three positions and the other six are texture coordinates: 36
        // + 24 bytes, then 6 bytes for three ushort indices. The offsets and the length of 66 in
        // the JSON must change along with these arrays.
        string data = Convert.ToBase64String([.. MemoryMarshal.AsBytes<float>(numbers), .. MemoryMarshal.AsBytes<ushort>([0, 1, 2])]);
        using var content = new ContentFolder(("tri.gltf", $$"""
            {
              "asset": { "version": "2.0" },
              "scenes": [ { "nodes": [0] } ], "scene": 0,
              "nodes": [ { "name": "base", "translation": [1, 2, 3], "children": [1] }, { "name": "leaf", "mesh": 0 } ],
              "meshes": [ { "name": "Leaf", "primitives": [ { "attributes": { "POSITION": 0, "TEXCOORD_0": 1 }, "indices": 2 } ] } ],
              "accessors": [
                { "bufferView": 0, "componentType": 5126, "count": 3, "type": "VEC3", "min": [0, 0, 0], "max": [1, 1, 0] },
                { "bufferView": 1, "componentType": 5126, "count": 3, "type": "VEC2" },
                { "bufferView": 2, "componentType": 5123, "count": 3, "type": "SCALAR" }
              ],
              "bufferViews": [
                { "buffer": 0, "byteOffset": 0, "byteLength": 36 },
                { "buffer": 0, "byteOffset": 36, "byteLength": 24 },
                { "buffer": 0, "byteOffset": 60, "byteLength": 6 }
              ],
              "buffers": [ { "byteLength": 66, "uri": "data:application/octet-stream;base64,{{data}}" } ]
            }
            """), ("broken.gltf", "{ \"asset\": { \"version\": \"2.0\" }, \"nodes\": [ { \"mesh\": 3 } ] }"));

        var model = content.Load<GameObject>("tri");
        // The loaded object is a root above the nodes of the scene, so the path starts at "base".
        Transform leaf = model.Transform.Find("base/leaf")!;
        Mesh mesh = leaf.GetComponent<MeshFilter>()!.SharedMesh!;
        Assert.Same(mesh, content.Load<Mesh>("tri#mesh/Leaf"));
        // The leaf has no translation of its own and stands where its parent does. Loading negates
        // x, so 1 becomes -1 here and in the vertex below.
        Assert.Equal(new Vector3(-1, 2, 3), leaf.Position);
        Assert.Equal(new Vector3(-1, 0, 0), mesh.Vertices[1]);
        // The file has no normals, so this one comes from the triangle. It still points along +z
        // although x is mirrored, so the front stays the front.
        Assert.Equal(Vector3.UnitZ, mesh.Normals[0]);
        // glTF counts v from the top and the engine from the bottom, so (0, 0) becomes (0, 1).
        Assert.Equal(new Vector2(0, 1), mesh.GetTexCoords<Vector2>(0)[0]);
        // The node asks for mesh 3 in a file that has no meshes.
        Assert.StartsWith("broken.gltf: ", Assert.Throws<AssetLoadException>(() => content.Load<GameObject>("broken")).Message);
    }
}
