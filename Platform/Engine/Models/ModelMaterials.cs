using SharpGLTF.Schema2;

namespace Engine;

/// <summary>
/// The materials of a glTF model. One whose name is the catalogue's key of a material is that material, so that models can
/// share a set; the others are made from what the model says.
/// </summary>
/// <remarks>They stand in the order of the file, and behind them the one for pieces that name none.</remarks>
internal sealed class ModelMaterials(ModelSource source)
{
    private const string PartPrefix = "material/";

    private readonly ModelSurface?[] _surfaces = new ModelSurface?[source.Model.LogicalMaterials.Count + 1];
    private readonly Material?[] _materials = new Material?[source.Model.LogicalMaterials.Count + 1];

    /// <summary>Null where the catalogue has the material. Known after <see cref="Read"/>.</summary>
    internal ModelSurface? SurfaceOf(MeshPrimitive piece) => _surfaces[PlaceOf(piece)];

    /// <summary>Known after <see cref="Make"/>.</summary>
    internal Material? MaterialOf(MeshPrimitive piece) => _materials[PlaceOf(piece)];

    /// <summary>All that needs no main thread.</summary>
    internal async Task Read()
    {
        var own = new List<SharpGLTF.Schema2.Material>();
        foreach (SharpGLTF.Schema2.Material material in source.Model.LogicalMaterials)
        {
            if (AssetSystem.Catalogue.TryFind(material.Name ?? "", out AssetCatalogue.Entry entry) && IsOtherMaterial(entry))
                _materials[material.LogicalIndex] = (Material)await source.File.Need(entry);
            else
                own.Add(material);
        }
        var pictures = new ModelPictures(source, own.SelectMany(ModelSurface.PicturesOf));
        foreach (SharpGLTF.Schema2.Material material in own)
            _surfaces[material.LogicalIndex] = new ModelSurface(source, material, pictures);
        if (source.Model.LogicalMeshes.SelectMany(static mesh => mesh.Primitives).Any(static piece => piece.Material is null))
            _surfaces[^1] = new ModelSurface(source, null, pictures);
    }

    internal async Task Make()
    {
        string[] names = ModelSource.PartNames(source.Model.LogicalMaterials);
        for (int i = 0; i < _surfaces.Length; i++)
        {
            await LoadSlices.Next();
            if (_surfaces[i]?.MakeMaterial() is not { } made)
                continue;
            _materials[i] = source.File.Own(made);
            if (i < names.Length)
                source.File.AddPart(PartPrefix + names[i], made);
        }
    }

    /// <summary>A material is often named like its model, which then has that key.</summary>
    private bool IsOtherMaterial(AssetCatalogue.Entry entry) => entry.Part is { } part
        ? part.StartsWith(PartPrefix, StringComparison.Ordinal) && entry.FullPath != source.File.FullPath
        : entry.File.EndsWith(".material", StringComparison.OrdinalIgnoreCase);

    private int PlaceOf(MeshPrimitive piece) => piece.Material?.LogicalIndex ?? _surfaces.Length - 1;
}
