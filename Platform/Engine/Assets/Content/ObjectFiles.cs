/*
 * Turns parsed content files into scenes, templates and settings assets. Each reader first makes
 * plans or checks from the nodes, which collects the references in one ContentReferences, then
 * awaits their loading, and only then makes objects. Scenes and templates share Build, which makes
 * the whole set of objects before filling any fields. SceneContent holds the finished roots and
 * the lighting until the scene is activated.
 */
namespace Engine;

/// <summary>Reads the JSON files of scenes, templates and settings assets.</summary>
internal static class ObjectFiles
{
    internal static async Task<EngineObject> ReadScene(AssetFile file)
    {
        ContentNode root = await Parse(file);
        root.AllowOnly("lighting", "objects");
        var references = new ContentReferences(file);
        // ToList runs the plans' constructors here, so their references are noted before Build
        // awaits the loading.
        var plans = root.Get("objects").Expect(ContentKind.List).Items.Select(item => new ObjectPlan(item, references)).ToList();
        LightingPlan? lighting = root.Find("lighting") is { } node ? new LightingPlan(node, references) : null;
        var content = file.Own(new SceneContent { Lighting = lighting });
        await Build(file, plans, references, content.Roots.Add);
        // Lighting values may refer to objects of the file, so they are read again only after
        // Build has made these.
        lighting?.Fill(references);
        return content;
    }

    internal static async Task<EngineObject> ReadTemplate(AssetFile file)
    {
        var references = new ContentReferences(file);
        ContentNode root = await Parse(file);
        var plan = new ObjectPlan(root, references);
        GameObject? template = null;
        // Make calls this before it applies the plan's own settings, so the file's name replaces
        // one copied from another template, while a written "name" still wins.
        await Build(file, [plan], references, made =>
        {
            template = file.Own(made);
            template.Name = file.Name; // unless the file gives it another
        });
        return template!;
    }

    internal static async Task<EngineObject> ReadSettings(AssetFile file)
    {
        ContentNode root = await Parse(file);
        await root.ExpandTemplates();
        Type type = ContentValues.ReadClass(root, typeof(SettingsAsset));
        var references = new ContentReferences(file);
        ContentValues.Check(type, root, references);
        await references.Load();
        // Goes over to the main thread before the asset is made; the checks above need no object.
        await LoadSlices.Next();
        return references.Make(root, type, file.Name);
    }

    /// <summary>
    /// Two passes, because a field may refer to an object of a later plan, which exists only once
    /// every Make has run.
    /// </summary>
    private static async Task Build(AssetFile file, List<ObjectPlan> plans, ContentReferences references, Action<GameObject> handOver)
    {
        file.OwnProgress = 0.3f;
        await references.Load();
        foreach (ObjectPlan plan in plans)
            await plan.Make(references, handOver);
        file.OwnProgress = 0.6f;
        foreach (ObjectPlan plan in plans)
            await plan.Fill(references);
    }

    internal static async Task<ContentNode> Parse(AssetFile file) => ContentNode.Parse(file.Path, await File.ReadAllBytesAsync(file.FullPath));
}

/// <summary>The objects of a scene that has been read, until the scene is activated.</summary>
internal sealed class SceneContent : EngineObject
{
    internal List<GameObject> Roots { get; } = [];

    /// <summary>Null when the file says nothing about it.</summary>
    internal LightingPlan? Lighting { get; init; }

    protected override void OnAssetDestroyed()
    {
        foreach (GameObject root in Roots)
            DestroyImmediate(root);
        Roots.Clear();
    }
}
