/*
 * Builds a Material from a parsed content file. Read first notes every value that may name another
 * asset and waits for those to load, then finds the shader, creates the material and lets SetValue
 * convert each value by the type its shader property declares. Keywords, queue and instancing are
 * optional and come last.
 */
using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>Reads <c>.material</c> files: a shader by name, values by the names of its properties, and switches.</summary>
internal static class MaterialFiles
{
    internal static async Task<EngineObject> Read(AssetFile file)
    {
        ContentNode root = await ObjectFiles.Parse(file);
        root.AllowOnly("shader", "queue", "keywords", "instancing", "values");
        IReadOnlyList<ContentNode> values = root.Find("values")?.Expect(ContentKind.Object).Items ?? [];
        var references = new ContentReferences(file);
        foreach (ContentNode value in values)
        {
            // Property types are unknown until the shader is found, so the text alone decides:
            // anything without a leading # counts as a reference.
            if (value.Kind == ContentKind.Text && !value.AsText().StartsWith('#')) // a colour or a texture's key
                references.Note(value);
        }
        // SetValue looks textures up in these references, so loading has to finish before the
        // values are set.
        await references.Load();
        await LoadSlices.Next();

        ContentNode name = root.Get("shader");
        Shader shader = Shader.Find(name.AsText()) ?? throw name.Error($"there is no shader '{name.AsText()}'");
        var material = file.Own(new Material(shader));
        foreach (ContentNode value in values)
            SetValue(material, value, references);
        foreach (ContentNode keyword in root.Find("keywords")?.Expect(ContentKind.List).Items ?? [])
            material.EnableKeyword(keyword.AsText());
        // Only a queue given in the file is assigned; otherwise the new material keeps the one it
        // has.
        if (root.Find("queue") is { } queue)
            material.RenderQueue = queue.AsNumber<int>();
        if (root.Find("instancing") is { } instancing)
            material.EnableInstancing = instancing.AsBoolean();
        return material;
    }

    private static void SetValue(Material material, ContentNode node, ContentReferences references)
    {
        // A name ending in _ST passes without a declared property and is treated as a vector; any
        // other unknown name stops the reading with an error at its node.
        ShaderProperty? property = material.Shader.Definition.Properties.Find(p => p.Name == node.Name);
        if (property is null && !node.Name.EndsWith("_ST", StringComparison.Ordinal)) // how a texture is repeated and moved
            throw node.Error($"the shader '{material.Shader.Name}' has no such property");
        switch (property?.Type ?? ShaderPropertyType.Vector)
        {
            case ShaderPropertyType.Float:
                material.SetFloat(property!.Id, node.AsFloat());
                break;
            case ShaderPropertyType.Integer:
                material.SetInteger(property!.Id, node.AsNumber<int>());
                break;
            case ShaderPropertyType.Color:
                material.SetColor(property!.Id, ContentValues.ReadColor(node));
                break;
            case ShaderPropertyType.Texture:
                material.SetTexture(property!.Id, (Texture?)references.Find(node, typeof(Texture)));
                break;
            default:
                // Two to four numbers are accepted and missing ones become 0, so 2, 3 gives (2, 3,
                // 0, 0). The name is used instead of an id because the property may be null here.
                float[] parts = node.AsFloats(2, 3, 4);
                material.SetVector(node.Name, new Vector4(parts[0], parts[1], parts.ElementAtOrDefault(2), parts.ElementAtOrDefault(3)));
                break;
        }
    }
}
