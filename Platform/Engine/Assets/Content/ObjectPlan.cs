/*
 * Builds one scene object and its descendants in three steps that must run in order. The
 * constructor checks the node and notes references without making any object. Make, after the
 * references are loaded, creates the object, its components and its children. Fill then writes the
 * component fields, when every object they may refer to exists. The steps share _components and
 * _made, which match by index.
 */
using System.Numerics;

namespace Engine;

/// <summary>What a content file says about a scene object, checked and ready to be built.</summary>
internal sealed class ObjectPlan
{
    private readonly ContentNode _node;
    private readonly string? _template;
    /// <summary>
    /// Null here and in the nullable fields below means that the file is silent, so the object
    /// keeps what its template or its creation gave it.
    /// </summary>
    private readonly string? _name;
    private readonly bool? _active;
    private readonly bool? _static;
    private readonly int? _layer;
    private readonly string? _tag;
    private readonly Vector3? _position;
    private readonly Quaternion? _rotation;
    /// <summary>
    /// The three angles as written, since the quaternion alone does not tell them. Zero when the
    /// rotation has four numbers or is missing.
    /// </summary>
    private readonly Vector3 _angles;
    private readonly Vector3? _scale;
    private readonly List<(ContentNode Node, Type Type)> _components = [];
    private readonly List<ObjectPlan> _children = [];
    /// <summary>
    /// Filled by Make in the order of _components: entry i is the component that node i describes.
    /// </summary>
    private readonly List<Component> _made = [];
    private GameObject? _object;

    /// <summary>Reads on any thread and notes all references.</summary>
    internal ObjectPlan(ContentNode node, ContentReferences references)
    {
        node.AllowOnly("name", "active", "static", "layer", "tag", "position", "rotation", "scale", "template",
            "components", "children", ContentValues.IdField);
        _node = node;
        _name = node.Find("name")?.AsText();
        _active = node.Find("active")?.AsBoolean();
        _static = node.Find("static")?.AsBoolean();
        _layer = node.Find("layer") is { } layer ? ReadLayer(layer) : null;
        _tag = node.Find("tag")?.AsText();
        _position = node.Find("position") is { } position ? ContentValues.ReadVector3(position) : null;
        _rotation = node.Find("rotation") is { } rotation ? ContentValues.ReadRotation(rotation) : null;
        // The pattern matches three numbers only: [0, 90, 0] gives these angles, while [0, 0, 0,
        // 1] gives the default.
        _angles = node.Find("rotation")?.AsFloats(3, 4) is [var x, var y, var z] ? new Vector3(x, y, z) : default;
        _scale = node.Find("scale") is { } scale ? ContentValues.ReadVector3(scale) : null;
        if (node.Find("template") is { } template)
        {
            // Noted so that the template is loaded before Make asks for it.
            references.Note(template);
            _template = template.AsText();
        }
        // A function rather than the object, because _object stays null until Make has run.
        references.Name(node.Find(ContentValues.IdField), () => _object!);

        foreach (ContentNode component in node.Find("components")?.Expect(ContentKind.List).Items ?? [])
        {
            Type type = ContentValues.ReadClass(component, typeof(Component));
            // The values read here are dropped; this finds errors and references before anything
            // is built, and Fill reads them again.
            ContentValues.Check(type, component, references);
            _components.Add((component, type));
            // Fixed in a local for the function below, which runs later, when the count may have
            // grown. The third component keeps place 2.
            int place = _components.Count - 1;
            references.Name(component.Find(ContentValues.IdField), () => _made[place]);
        }
        foreach (ContentNode child in node.Find("children")?.Expect(ContentKind.List).Items ?? [])
            _children.Add(new ObjectPlan(child, references));
    }

    /// <summary>
    /// Makes the object and those below it, outside the scenes, with components whose fields are still empty. Each is
    /// handed over at once, so that nothing is lost when a later one fails.
    /// </summary>
    internal async Task Make(ContentReferences references, Action<GameObject> handOver)
    {
        await LoadSlices.Next();
        // Without a template the object starts empty; with one it starts as a copy that already
        // has components and perhaps children.
        _object = _template is null
            ? GameObject.CreateTemplate("GameObject")
            : ObjectCopier.CopyAsleep(references.Asset(_template) as GameObject
                ?? throw _node.Get("template").Error($"'{_template}' is no template of scene objects"));
        handOver(_object);
        ApplyOwnSettings(_object);
        foreach ((ContentNode node, Type type) in _components)
        {
            // Takes an existing component before adding one. If the template brings one component
            // of a type and the file lists two, the first entry describes the existing one and the
            // second adds another.
            _made.Add(FindUnclaimed(type) ?? _object.AddComponent(type)
                ?? throw node.Error($"a {type.Name} cannot be added here"));
        }
        // A child joins its parent before its own settings are applied, so its position, rotation
        // and scale are set relative to that parent. Children from the file come in addition to
        // those of the template.
        foreach (ObjectPlan child in _children)
            await child.Make(references, made => made.Transform.JoinAsleep(_object.Transform));
    }

    /// <summary>Fills the components' fields, once all objects of the file are there.</summary>
    internal async Task Fill(ContentReferences references)
    {
        // Continues on the main thread, within the frame's share, for each object in turn.
        await LoadSlices.Next();
        for (int i = 0; i < _components.Count; i++)
            ContentValues.Fill(_made[i], _components[i].Node, references);
        foreach (ObjectPlan child in _children)
            await child.Fill(references);
    }

    /// <summary>A component that came with the template, or because another one requires it, and is not yet described.</summary>
    private Component? FindUnclaimed(Type type)
    {
        foreach (Component component in _object!.ComponentList)
        {
            // The type must be exactly the same, a derived class does not count. Leaving out those
            // in _made keeps two entries from sharing one component.
            if (component.GetType() == type && !_made.Contains(component))
                return component;
        }
        return null;
    }

    private void ApplyOwnSettings(GameObject target)
    {
        target.Name = _name ?? target.Name;
        target.Layer = _layer ?? target.Layer;
        target.Tag = _tag ?? target.Tag;
        target.IsStatic = _static ?? target.IsStatic;
        if (_active is { } active)
            target.SetActive(active);
        if (_position is { } position)
            target.Transform.LocalPosition = position;
        if (_rotation is { } rotation)
            (target.Transform.LocalRotation, target.Transform.WrittenAngles) = (rotation, _angles);
        if (_scale is { } scale)
            target.Transform.LocalScale = scale;
    }

    /// <summary>
    /// Takes a number from 0 to 31, so 31 passes and 32 is an error, or a layer's name, for which a
    /// negative result means unknown.
    /// </summary>
    private static int ReadLayer(ContentNode node)
    {
        if (node.Kind == ContentKind.Number)
            return node.AsNumber<int>() is >= 0 and < 32 and var number ? number : throw node.Error("a layer is a number from 0 to 31");
        int layer = Layers.FromName(node.AsText());
        return layer >= 0 ? layer : throw node.Error($"there is no layer '{node.AsText()}'");
    }
}
