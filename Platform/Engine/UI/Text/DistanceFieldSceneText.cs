using System.Numerics;
using Engine.Rendering;

namespace Engine.UI;

/// <summary>A distance-field text in the scene, drawn by the mesh renderer of its object.</summary>
[RequireComponent(typeof(MeshRenderer))]
[RequireComponent(typeof(MeshFilter))]
public class DistanceFieldSceneText : DistanceFieldText
{
    private static readonly int MainTextureId = Shader.PropertyToId("_MainTex");
    private readonly MaterialPropertyBlock _properties = new();
    private readonly VertexHelper _vertices = new();
    private Mesh? _mesh;

    public override Mesh? Mesh => _mesh != null ? _mesh : null;

    protected override void UpdateGeometry()
    {
        _vertices.Clear();
        PopulateMesh(_vertices);
        if (_mesh == null)
            _mesh = new Mesh { Name = "Text", HideFlags = HideFlags.HideAndDontSave };
        ReadOnlySpan<UIVertex> source = _vertices.Vertices;
        var positions = new Vector3[source.Length];
        var colors = new Color32[source.Length];
        var texCoords = new Vector2[source.Length];
        for (int i = 0; i < source.Length; i++)
        {
            positions[i] = source[i].Position;
            colors[i] = source[i].Color;
            texCoords[i] = new Vector2(source[i].TexCoord0.X, source[i].TexCoord0.Y);
        }
        _mesh!.Clear();
        _mesh.SetVertices(positions);
        _mesh.SetColors(colors);
        _mesh.SetTexCoords(0, texCoords);
        _mesh.SetIndices(_vertices.Indices);
        _mesh.RecalculateBounds();
        GameObject.GetComponent<MeshFilter>()!.SharedMesh = _mesh;
        ShowTexture();
    }

    protected override void UpdateMaterial()
    {
        GameObject.GetComponent<MeshRenderer>()!.SharedMaterial = MaterialForRendering;
        ShowTexture();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        DestroyImmediate(_mesh);
    }

    private void ShowTexture()
    {
        _properties.Clear();
        _properties.SetTexture(MainTextureId, MainTexture);
        GameObject.GetComponent<MeshRenderer>()!.SetPropertyBlock(_properties);
    }
}
