/*
 * Builds the letters into a mesh of its own and hands it to the object's mesh filter, while the
 * material and the font's texture go to the mesh renderer. An update of either geometry or
 * material sets the texture again.
 */
using Engine.Rendering;

namespace Engine.UI;

/// <summary>A distance-field text in the scene, drawn by the mesh renderer of its object as long as that has one.</summary>
[RequireComponent(typeof(MeshRenderer))]
[RequireComponent(typeof(MeshFilter))]
public class DistanceFieldSceneText : DistanceFieldText
{
    /// <summary>
    /// Scratch space shared by all scene texts. It is cleared before each fill, because
    /// PopulateMesh leaves it untouched when there is no font.
    /// </summary>
    private static readonly VertexHelper Corners = new();
    private static readonly int MainTextureId = Shader.PropertyToId("_MainTex");
    private readonly MaterialPropertyBlock _properties = new();
    private Mesh? _mesh;

    public override Mesh? Mesh => _mesh != null ? _mesh : null;

    protected override void UpdateGeometry()
    {
        Corners.Clear();
        PopulateMesh(Corners);
        _mesh = Engine.Mesh.Writable(_mesh, "Text");
        Corners.WriteTo(_mesh);
        if (GameObject.GetComponent<MeshFilter>() is { } filter)
            filter.SharedMesh = _mesh;
        ShowTexture();
    }

    protected override void UpdateMaterial()
    {
        if (GameObject.GetComponent<MeshRenderer>() is { } renderer)
            renderer.SharedMaterial = MaterialForRendering;
        ShowTexture();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // The renderer then has no mesh to draw, while _mesh is kept for the next update.
        if (!IsDestroyed && GameObject.GetComponent<MeshFilter>() is { } filter)
            filter.SharedMesh = null;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        DestroyImmediate(_mesh);
    }

    /// <summary>
    /// The property block gives this renderer its texture without changing the shared material.
    /// </summary>
    private void ShowTexture()
    {
        _properties.Clear();
        _properties.SetTexture(MainTextureId, MainTexture);
        GameObject.GetComponent<MeshRenderer>().Alive()?.SetPropertyBlock(_properties);
    }
}
