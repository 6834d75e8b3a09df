using Engine.Rendering;
using SharpGLTF.Schema2;
using ModelMaterial = SharpGLTF.Schema2.Material;

namespace Engine;

/// <summary>
/// The materials of a glTF model. One whose name is a key of the catalogue is that material, so that models can share a
/// set; the others are made from what the model says.
/// </summary>
internal static class ModelMaterials
{
    private const string ShaderName = "Drovan/Lit";

    /// <summary>By name. Materials without a name share one.</summary>
    internal static async Task<Dictionary<string, Material>> Read(AssetFile file, ModelRoot model)
    {
        var found = new Dictionary<string, Material>();
        foreach (ModelMaterial source in model.LogicalMaterials)
        {
            string name = source.Name ?? "";
            if (found.ContainsKey(name))
                continue;
            if (AssetSystem.Catalogue.TryFind(name, out AssetCatalogue.Entry entry) && await file.Need(entry) is Material shared)
                found.Add(name, shared);
            else if (await Make(file, source) is { } own)
                found.Add(name, own);
        }
        return found;
    }

    private static async Task<Material?> Make(AssetFile file, ModelMaterial source)
    {
        Texture2D? picture = ReadPicture(file, source);
        await LoadSlices.Next();
        if (Shader.Find(ShaderName) is not { } shader)
            return null; // content without shaders: the model has its shape alone
        var material = new Material(shader) { Name = source.Name ?? "" };
        file.AddPart("material/" + material.Name, material);
        if (source.FindChannel("BaseColor") is { } color)
            material.Color = Color.FromVector4(color.Color).ToSrgb();
        if (source.FindChannel("MetallicRoughness") is { } surface)
        {
            material.SetFloat("_Metallic", surface.GetFactor("MetallicFactor"));
            material.SetFloat("_Smoothness", 1 - surface.GetFactor("RoughnessFactor"));
        }
        if (source.Alpha == AlphaMode.MASK)
        {
            material.SetFloat("_Cutoff", source.AlphaCutoff);
            material.EnableKeyword("_ALPHATEST_ON");
        }
        if (source.DoubleSided)
            material.SetFloat("_Cull", 0);
        if (picture != null)
            material.MainTexture = picture;
        return material;
    }

    private static Texture2D? ReadPicture(AssetFile file, ModelMaterial source)
    {
        if (source.FindChannel("BaseColor")?.Texture?.PrimaryImage is not { } image)
            return null;
        PixelMemory pixels = TextureFiles.Decode(image.Content.Content.ToArray(), mipmaps: true)
            ?? throw new AssetLoadException($"{file.Path}: the picture of the material '{source.Name}' cannot be read.");
        var texture = file.Own(TextureFiles.MakeColors(pixels));
        texture.Name = image.Name ?? "";
        return texture;
    }
}
