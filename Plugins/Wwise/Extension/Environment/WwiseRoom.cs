using System.Numerics;
using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>
/// Walls for sound: a simplified mesh, placed where its object is when it is enabled, which has to be while the sound
/// engine runs. They count while spatial audio is on.
/// </summary>
public class WwiseRoom : SceneComponent
{
    public const int MaxSimpleMeshVertexCount = 1000;

    public Vector2[] m_uvArray = [];

    /// <summary>In the object's own space.</summary>
    public Vector3[] m_vertexArray = [];
    public int[] m_triangleArray = [];

    public Mesh? SimplifyMesh { get; private set; }

    /// <summary>Without all three arrays there are no walls.</summary>
    public bool IsPlaneSound => m_uvArray is { Length: > 0 } && m_vertexArray is { Length: > 0 } && m_triangleArray is { Length: > 0 };

    public int SimplifyMeshVertexCount => SimplifyMesh != null ? SimplifyMesh.VertexCount : 0;

    public Vector3[] VertexArray => m_vertexArray;

    public int VertexArrayCount => m_vertexArray.Length;

    /// <summary>The product of the scales up to the root, whatever the rotations between them.</summary>
    public static Vector3 GetWorldScale(Transform transform) =>
        transform.Parent != null ? transform.LocalScale * GetWorldScale(transform.Parent) : transform.LocalScale;

    public void CleanSimplifyMeshData()
    {
        ReplaceMesh(null);
        (m_uvArray, m_vertexArray, m_triangleArray) = ([], [], []);
    }

    protected override void OnEnable()
    {
        if (!WwiseAudioManager.Instance.IsWwiseRunning || !AkGameObjectManager.Instance.RegisterGameObject(GameObject, out ulong id))
            return;
        if (IsPlaneSound)
            ReplaceMesh(SimpleMesh.Build(m_vertexArray, m_triangleArray, m_uvArray));
        if (SimplifyMesh != null)
            SoundSystem.SetGeometry(id, SimplifyMesh.Vertices, SimplifyMesh.Indices,
                new GeometryOptions(Diffracts: true, DiffractsAtBoundaryEdges: true, Name: ""));
        SoundSystem.SetGeometryInstance(id, id, Transform.LocalToWorld, new GeometryInstanceOptions(ReflectsAndDiffracts: true, IsSolid: true));
    }

    protected override void OnDisable() => SoundSystem.RemoveGeometryInstance(SoundIds.Of(GameObject));

    protected override void OnDestroy()
    {
        ReplaceMesh(null);
        SoundSystem.RemoveGeometry(SoundIds.Of(GameObject));
    }

    private void ReplaceMesh(Mesh? mesh)
    {
        Destroy(SimplifyMesh);
        SimplifyMesh = mesh;
    }
}
