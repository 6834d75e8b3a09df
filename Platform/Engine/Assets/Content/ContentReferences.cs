namespace Engine;

/// <summary>
/// The objects that a content file refers to: other assets by key, objects of the same file by #name, and settings
/// assets written in place. First the file is read on a worker thread, which only notes the references; then the assets
/// are loaded; after that the references can be followed on the main thread.
/// </summary>
internal sealed class ContentReferences(AssetFile file) : IContentReferences
{
    private readonly Dictionary<string, ContentNode> _keys = new(StringComparer.Ordinal);
    private readonly Dictionary<string, EngineObject> _assets = new(StringComparer.Ordinal);
    private readonly Dictionary<string, Func<EngineObject>> _named = new(StringComparer.Ordinal);
    private readonly Dictionary<ContentNode, EngineObject> _written = [];
    private bool _loaded;

    /// <summary>Notes a key that stands outside the fields of components.</summary>
    internal void Note(ContentNode key) => _keys.TryAdd(key.AsText(), key);

    internal EngineObject Asset(string key) => _assets[key];

    /// <summary>Gives a name of the file to an object that is made when the name is first followed.</summary>
    internal void Name(ContentNode? id, Func<EngineObject> make)
    {
        if (id is not null && !_named.TryAdd("#" + id.AsText(), make))
            throw id.Error($"the name '{id.AsText()}' stands in this file already");
    }

    internal async Task Load()
    {
        await Task.WhenAll(_keys.Select(async pair =>
        {
            EngineObject asset = await LoadOne(pair.Value);
            lock (_assets)
                _assets.Add(pair.Key, asset);
        }));
        _loaded = true;
    }

    public EngineObject? Find(ContentNode node, Type type)
    {
        if (node.Kind == ContentKind.Object)
            return FindWritten(node, type);
        string reference = node.AsText();
        if (AssetReaders.FinderByName(type) is { } find)
            return _loaded ? find(reference) ?? throw node.Error($"there is no shader '{reference}'") : null;
        if (!_loaded)
        {
            if (!reference.StartsWith('#'))
                Note(node);
            return null;
        }

        EngineObject? found;
        if (!reference.StartsWith('#'))
            found = _assets[reference];
        else if (_named.TryGetValue(reference, out Func<EngineObject>? named))
            found = named();
        else
            throw node.Error($"nothing in this file has the name '{reference}'");

        if (found is GameObject holder && typeof(Component).IsAssignableFrom(type))
            found = holder.GetComponent(type);
        return type.IsInstanceOfType(found) ? found : throw node.Error($"'{reference}' is no {type.Name}");
    }

    private EngineObject? FindWritten(ContentNode node, Type type)
    {
        Type written = ContentValues.ReadClass(node, type);
        if (!typeof(SettingsAsset).IsAssignableFrom(written))
            throw node.Error($"a {written.Name} cannot be written in place");
        if (!_loaded)
        {
            Name(node.Find(ContentValues.IdField), () => FindWritten(node, type)!);
            ContentValues.Check(written, node, this);
            return null;
        }
        return _written.TryGetValue(node, out EngineObject? made) ? made : Make(node, written, written.Name);
    }

    /// <summary>Makes and fills a settings asset. It is known before it is filled, so two assets may name each other.</summary>
    /// <param name="name">For an asset that has no name in the file.</param>
    internal SettingsAsset Make(ContentNode node, Type type, string name)
    {
        var asset = file.Own((SettingsAsset)Activator.CreateInstance(type, nonPublic: true)!);
        ContentNode? id = node.Find(ContentValues.IdField);
        asset.Name = id?.AsText() ?? name;
        if (id is not null)
            file.AddPart(asset.Name, asset); // other files find it behind this file's key
        _written.Add(node, asset);
        ContentValues.Fill(asset, node, this);
        asset.CallOnLoaded();
        return asset;
    }

    private async Task<EngineObject> LoadOne(ContentNode key)
    {
        if (!AssetSystem.Catalogue.TryFind(key.AsText(), out AssetCatalogue.Entry entry))
            throw key.Error($"no asset has the key '{key.AsText()}'");
        try
        {
            return await file.Need(entry);
        }
        catch (AssetLoadException error)
        {
            throw key.Error(error.Message.TrimEnd('.'));
        }
    }
}
