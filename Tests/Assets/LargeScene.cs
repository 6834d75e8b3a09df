/*
 * Writes a whole content folder to disk: pictures, materials, glTF models, one scene that uses
 * them all, and the catalogue that maps keys to files. Write does the work and calls WritePicture
 * and MakeModel for each file. The contents are computed from index and size alone, so equal
 * arguments give equal files and measurements can be compared.
 */
using System.Runtime.InteropServices;
using System.Text;

namespace Tests.Assets;

/// <summary>Content to measure loads with: a scene of 500 objects that use 5 models and 20 materials with a picture each.</summary>
internal static class LargeScene
{
    /// <summary>
    /// Models divides Pictures, so a surface always meets the same model: there are 20 pairs, each
    /// used by 25 objects.
    /// </summary>
    internal const int Objects = 500;
    internal const int Pictures = 20;
    internal const int Models = 5;

    /// <param name="pictureSize">Width and height of each picture in pixels.</param>
    /// <param name="gridSize">Squares along each side of a model.</param>
    internal static void Write(string folder, int pictureSize, int gridSize)
    {
        // The materials name a shader, so the shaders must be found in this folder too. The folder
        // must exist and have no "Shaders" entry yet.
        Directory.CreateSymbolicLink(Path.Combine(folder, "Shaders"), Path.Combine(AppContext.BaseDirectory, "Assets", "Shaders"));
        var catalogue = new StringBuilder("large  large.scene\n");
        for (int i = 0; i < Pictures; i++)
        {
            WritePicture(Path.Combine(folder, $"picture{i}.png"), pictureSize, seed: i);
            File.WriteAllText(Path.Combine(folder, $"surface{i}.material"), $"{{ \"shader\": \"Drovan/Unlit\", \"values\": {{ \"_BaseMap\": \"picture{i}\" }} }}");
            catalogue.AppendLine($"picture{i}  picture{i}.png\nsurface{i}  surface{i}.material");
        }
        // The models are alike, but each has its own file and key, so each must be loaded by
        // itself.
        for (int i = 0; i < Models; i++)
        {
            File.WriteAllText(Path.Combine(folder, $"model{i}.gltf"), MakeModel(gridSize));
            catalogue.AppendLine($"model{i}  model{i}.gltf");
        }

        // Lays the objects out in rows of 25: object 27 stands at (2, 0, 1), turned by 27 degrees.
        // "#mesh/Grid" relies on the mesh name that MakeModel writes.
        var objects = Enumerable.Range(0, Objects).Select(i => $$"""
            { "name": "object {{i}}", "position": [{{i % 25}}, 0, {{i / 25}}], "rotation": [0, {{i}}, 0], "components": [
                { "class": "MeshFilter", "SharedMesh": "model{{i % Models}}#mesh/Grid" },
                { "class": "MeshRenderer", "SharedMaterial": "surface{{i % Pictures}}", "ReceiveShadows": false } ] }
            """);
        File.WriteAllText(Path.Combine(folder, "large.scene"), $"{{ \"objects\": [\n{string.Join(",\n", objects)}\n] }}");
        File.WriteAllText(Path.Combine(folder, "catalogue.txt"), catalogue.ToString());
    }

    private static void WritePicture(string path, int size, int seed)
    {
        var pixels = new byte[size * size * 4];
        // Red grows along the row, faster with a higher seed, green counts rows and blue is the
        // seed, so no two of the pictures are equal. The casts keep the low eight bits: column 200
        // with seed 1 gives 400, stored as 144.
        for (int i = 0; i < pixels.Length; i += 4)
            (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) = ((byte)(i / 4 % size * (seed + 1)), (byte)(i / 4 / size), (byte)seed, 255);
        using FileStream file = File.Create(path);
        new StbImageWriteSharp.ImageWriter().WritePng(pixels, size, size, StbImageWriteSharp.ColorComponents.RedGreenBlueAlpha, file);
    }

    private static string MakeModel(int squares)
    {
        // A row of squares has one more corner than squares.
        int side = squares + 1;
        // Corners run row by row over x and z from 0 to 1, as the min and max below state. With 2
        // squares, corner 5 lies at (1, 0, 0.5). At least one square is needed, as the divisor
        // would else be 0.
        float[] positions = [.. Enumerable.Range(0, side * side).SelectMany(i => new[] { i % side / (float)squares, 0f, i / side / (float)squares })];
        // The first Select finds each square's first corner, the second makes two triangles of it
        // that face up. With 2 squares, square 3 starts at corner 4 and gives 4, 7, 5 and 5, 7, 8.
        uint[] indices = [.. Enumerable.Range(0, squares * squares).Select(i => (uint)(i / squares * side + i % squares))
            .SelectMany(a => new[] { a, a + (uint)side, a + 1, a + 1, a + (uint)side, a + (uint)side + 1 })];
        // Positions come first, so the second bufferView starts at their byte length. With 2
        // squares that is 108 bytes, then 96 of indices.
        byte[] data = [.. MemoryMarshal.AsBytes<float>(positions), .. MemoryMarshal.AsBytes<uint>(indices)];
        return $$"""
            {
              "asset": { "version": "2.0" }, "scene": 0, "scenes": [ { "nodes": [0] } ], "nodes": [ { "mesh": 0 } ],
              "meshes": [ { "name": "Grid", "primitives": [ { "attributes": { "POSITION": 0 }, "indices": 1 } ] } ],
              "accessors": [
                { "bufferView": 0, "componentType": 5126, "count": {{positions.Length / 3}}, "type": "VEC3", "min": [0, 0, 0], "max": [1, 0, 1] },
                { "bufferView": 1, "componentType": 5125, "count": {{indices.Length}}, "type": "SCALAR" }
              ],
              "bufferViews": [
                { "buffer": 0, "byteOffset": 0, "byteLength": {{positions.Length * 4}} },
                { "buffer": 0, "byteOffset": {{positions.Length * 4}}, "byteLength": {{indices.Length * 4}} }
              ],
              "buffers": [ { "byteLength": {{data.Length}}, "uri": "data:application/octet-stream;base64,{{Convert.ToBase64String(data)}}" } ]
            }
            """;
    }
}
