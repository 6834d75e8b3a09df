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
    private Part[] _parts = [];
    private uint _shownVersion;

    /// <summary>A draw's own copy of its material, and the state of the original that it was brought up to.</summary>
    private record struct Part(Material? Copy, Material? Source, uint State, uint Values, uint Keywords);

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
        Free(_parts);
        EngineObject.DestroyImmediate(_holder);
    }

    /// <summary>A renderer has one set of properties for all of its parts, so each part has a material of its own.</summary>
    private void TakeDraws(CanvasLayer layer)
    {
        Part[] old = _parts;
        _parts = new Part[layer.Draws.Count];
        var materials = new Material?[_parts.Length];
        for (int i = 0; i < _parts.Length; i++)
        {
            Material? source = Source(layer.Draws[i]);
            if (i < old.Length && old[i].Copy is { } kept && ReferenceEquals(kept.Shader, source.Alive()?.Shader))
            {
                materials[i] = kept;
                old[i].Copy = null;
            }
            else if (source != null)
            {
                materials[i] = new Material(source) { HideFlags = HideFlags.HideAndDontSave };
            }
            _parts[i].Copy = materials[i];
        }
        _filter.SharedMesh = layer.Mesh;
        _renderer.SharedMaterials = materials;
        Free(old);
    }

    private void RefreshMaterials(CanvasLayer layer)
    {
        for (int i = 0; i < _parts.Length; i++)
        {
            if (_parts[i].Copy is not { } copy || Source(layer.Draws[i]) is not { } source)
                continue;
            var current = new Part(copy, source, source.StateVersion, source.Values.Version, source.Keywords.Version);
            if (_parts[i] == current)
                continue;
            _parts[i] = current;
            copy.CopyPropertiesFrom(source);
            layer.Draws[i].Describe(_properties);
            copy.SetProperties(_properties);
        }
    }

    private static void Free(Part[] parts)
    {
        foreach (Part part in parts)
            EngineObject.DestroyImmediate(part.Copy);
    }

    private static Material? Source(CanvasDraw draw) => draw.Look.Material != null ? draw.Look.Material : Graphic.DefaultMaterial;
}
