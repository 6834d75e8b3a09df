using System.Numerics;
using Engine;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>
/// A mesh, by its instance id. Set the vertices first: everything else must have one value for each of them. What does not
/// fit is an error and leaves the mesh as it was. Front faces are clockwise.
/// </summary>
internal readonly record struct Mesh(int Id)
{
    public int VertexCount => Get<int>(MethodSigCS.Asset_Mesh_getVertexCount);

    /// <summary>Parts that are drawn with a material each.</summary>
    public int PartCount
    {
        get => Get<int>(MethodSigCS.Asset_Mesh_getSubMeshCount);
        set => Call.To(MethodSigCS.Asset_Mesh_setSubMeshCount).With(Id).With(value).Send();
    }

    /// <summary>Cameras that do not see this box do not draw the mesh.</summary>
    public Bounds Bounds
    {
        get => Get<Bounds>(MethodSigCS.Asset_Mesh_getBounds);
        set => Call.To(MethodSigCS.Asset_Mesh_setBounds).With(Id).With(value).Send();
    }

    public Vector3[] GetVertices() => GetArray<Vector3>(MethodSigCS.Asset_Mesh_GetVertices);

    /// <summary>Another number of them than before takes all other attributes away.</summary>
    public void SetVertices(ReadOnlySpan<Vector3> positions) => SetArray(MethodSigCS.Asset_Mesh_SetVertices, positions);

    public Vector3[] GetNormals() => GetArray<Vector3>(MethodSigCS.Asset_Mesh_GetNormals);

    public void SetColors(ReadOnlySpan<Color32> colors) => SetArray(MethodSigCS.Asset_Mesh_SetColors, colors);

    /// <summary>Channel 0 to 3.</summary>
    public void SetTexCoords(int channel, ReadOnlySpan<Vector2> values) =>
        Call.To(MethodSigCS.Asset_Mesh_SetUVs).With(Id).With(channel).With(2).WithAddressOf(values).With(values.Length * 2).Send();

    public int[] GetTriangles(int part = 0) => Call.To(MethodSigCS.Asset_Mesh_GetTriangles).With(Id).With(part).Send().ReadArray<int>()!;

    /// <summary>Three indices each. Parts that do not exist yet are made; the bounds follow.</summary>
    public void SetTriangles(ReadOnlySpan<int> indices, int part = 0, int baseVertex = 0) =>
        Call.To(MethodSigCS.Asset_Mesh_SetTriangles).With(Id).WithBlock(indices).With(part).With(baseVertex).Send();

    public void RecalculateNormals() => Call.To(MethodSigCS.Asset_Mesh_RecalculateNormals).With(Id).Send();

    private T Get<T>(MethodSigCS id) where T : unmanaged => Call.To(id).With(Id).Send().Read<T>();

    private T[] GetArray<T>(MethodSigCS id) where T : unmanaged => Call.To(id).With(Id).Send().ReadArray<T>()!;

    private void SetArray<T>(MethodSigCS id, ReadOnlySpan<T> values) where T : unmanaged => Call.To(id).With(Id).WithBlock(values).Send();
}
