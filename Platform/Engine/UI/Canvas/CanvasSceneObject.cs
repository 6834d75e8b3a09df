using Engine.Rendering;

namespace Engine.UI;

/// <summary>
/// Makes a layer of a canvas that stands in the world, or before a camera, a renderer of the scene: cameras then draw
/// it with everything else of its object's layer.
/// </summary>
internal sealed class CanvasSceneObject
{
    private readonly GameObject _holder;
    private readonly MeshFilter _filter;
    private readonly MeshRenderer _renderer;
    private readonly MaterialPropertyBlock _properties = new();
    private Material?[] _materials = [];
    private uint _shownVersion;

    internal CanvasSceneObject()
    {
        _holder = new GameObject("Canvas layer", typeof(MeshFilter), typeof(MeshRenderer)) { HideFlags = HideFlags.HideAndDontSave };
        EngineObject.DontDestroyOnLoad(_holder);
        _filter = _holder.GetComponent<MeshFilter>()!;
        _renderer = _holder.GetComponent<MeshRenderer>()!;
        _renderer.ShadowCastingMode = ShadowCastingMode.Off;
    }

    internal void Show(CanvasLayer layer)
    {
        Transform canvas = layer.Root.Transform, own = _holder.Transform;
        own.SetPose(canvas.Position, canvas.Rotation);
        own.LocalScale = canvas.LossyScale;
        _holder.Layer = layer.Canvas.GameObject.Layer;
        _renderer.SortingLayerId = layer.SortingLayer;
        _renderer.SortingOrder = layer.SortingOrder;
        if (_shownVersion != layer.Version)
        {
            _shownVersion = layer.Version;
            TakeDraws(layer);
        }
        RefreshMaterials(layer);
    }

    internal void Release()
    {
        FreeMaterials();
        EngineObject.DestroyImmediate(_holder);
    }

    private void TakeDraws(CanvasLayer layer)
    {
        FreeMaterials();
        _filter.SharedMesh = layer.Mesh;
        _materials = [.. layer.Draws.Select(d => Source(d) is { } source ? new Material(source) { HideFlags = HideFlags.HideAndDontSave } : null)];
        _renderer.SharedMaterials = _materials;
    }

    /// <summary>A renderer has one set of properties for all of its parts, so each part has a material of its own.</summary>
    private void RefreshMaterials(CanvasLayer layer)
    {
        for (int i = 0; i < _materials.Length; i++)
        {
            if (_materials[i] is not { } material || Source(layer.Draws[i]) is not { } source)
                continue;
            material.CopyPropertiesFrom(source);
            layer.Draws[i].Describe(_properties);
            material.SetProperties(_properties);
        }
    }

    private void FreeMaterials()
    {
        foreach (Material? material in _materials)
            EngineObject.DestroyImmediate(material);
    }

    private static Material? Source(CanvasDraw draw) => draw.Look.Material != null ? draw.Look.Material : Graphic.DefaultMaterial;
}
