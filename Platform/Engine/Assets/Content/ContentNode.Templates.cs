namespace Engine;

/// <summary>
/// Objects that begin as a copy of another file's text. Unlike a reference, which shares an asset, the copy makes
/// assets of its own. Each value keeps its own file and line for error messages.
/// </summary>
internal sealed partial class ContentNode
{
    private const string TemplateField = "$template";
    private const int DeepestTemplate = 16;

    /// <summary>Fills all objects from here down that name a template. Any thread.</summary>
    internal async Task ExpandTemplates(int depth = 0)
    {
        ContentNode? key = Find(TemplateField);
        if (key is not null)
            _items.Remove(key);
        foreach (ContentNode item in _items)
            await item.ExpandTemplates(depth);
        if (key is not null)
            LayOver(await ReadTemplate(key, depth));
    }

    /// <summary>A whole file, or behind a # one field of its root.</summary>
    private static async Task<ContentNode> ReadTemplate(ContentNode key, int depth)
    {
        if (!AssetSystem.Catalogue.TryFind(key.AsText(), out AssetCatalogue.Entry entry))
            throw key.Error($"no asset has the key '{key.AsText()}'");
        if (depth == DeepestTemplate)
            throw key.Error("the templates name one another in a circle");
        ContentNode root = Parse(entry.File, await File.ReadAllBytesAsync(entry.FullPath));
        ContentNode template = (entry.Part is null ? root : root.Get(entry.Part)).Expect(ContentKind.Object);
        await template.ExpandTemplates(depth + 1);
        return template;
    }

    /// <summary>Takes over what the template has and this value does not name, in the template's order.</summary>
    private void LayOver(ContentNode template)
    {
        bool joins = Kind == template.Kind && (Kind == ContentKind.Object || HasOneOfEachClass && template.HasOneOfEachClass);
        if (!joins)
            return;
        List<ContentNode> joined = [.. template._items];
        foreach (ContentNode own in _items)
        {
            int place = joined.FindIndex(other => Kind == ContentKind.Object ? other._label == own._label : other.ClassName == own.ClassName);
            if (place < 0)
            {
                joined.Add(own);
                continue;
            }
            if (own.ClassName is null || own.ClassName == joined[place].ClassName)
                own.LayOver(joined[place]);
            joined[place] = own;
        }
        _items.Clear();
        _items.AddRange(joined);
    }

    private string? ClassName => Find(ContentValues.ClassField)?._text;

    private bool HasOneOfEachClass => _items.Count > 0
        && _items.TrueForAll(static item => item.ClassName is not null)
        && _items.DistinctBy(static item => item.ClassName).Count() == _items.Count;
}
