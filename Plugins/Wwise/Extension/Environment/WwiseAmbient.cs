using System.Numerics;
using Engine;
using SoundEngine;
using static Tulk.Audio.WwiseDefine;

namespace Tulk.Audio;

/// <summary>
/// A place that an ambient sound comes from: its object's collider, else its own simplified mesh, else a point. All
/// ambients of one event are one sound. It has to be enabled while the sound engine runs.
/// </summary>
public class WwiseAmbient : SceneComponent
{
    public const int MaxSimpleMeshVertexCount = 1000;

    /// <summary>A squared length that counts as none.</summary>
    private const float Nothing = 1e-10f;

    public SoundEventField m_soundEvent = new();

    /// <summary>In the object's own space.</summary>
    public Vector3[] m_vertexArray = [];
    public int[] m_triangleArray = [];

    /// <summary>Set by <see cref="SetEvent"/>; holds over the field.</summary>
    private string m_eventName = "";
    private Collider? m_collider;
    private VerticeTriangleList? m_verticeTriangleList;
    private KDTree? m_verticeKDTree;

    /// <summary>In the world, as it was found last.</summary>
    public Vector3 NearestPoint { get; private set; }

    public AmbientSoundType AmbientSoundType { get; private set; }

    public Mesh? SimplifyMesh { get; private set; }

    public bool IsPlaneSoundByMesh => m_vertexArray is { Length: > 0 } && m_triangleArray is { Length: > 0 };

    public int SimplifyMeshVertexCount => SimplifyMesh != null ? SimplifyMesh.VertexCount : 0;

    public int VertexArrayCount => m_vertexArray.Length;

    public Vector3[] VertexArray => m_vertexArray;

    public string EventName => m_eventName.Or(m_soundEvent?.Name ?? "");

    /// <summary>As they were when it was enabled, and as its search tree knows them; the fields may be replaced at any time.</summary>
    internal ReadOnlySpan<Vector3> EnabledVertices => SimplifyMesh != null ? SimplifyMesh.Vertices : [];

    public static Vector3 NearestPointOnTriangle(Vector3 point, Vector3 a, Vector3 b, Vector3 c)
    {
        Vector3 normal = Direction(Vector3.Cross(b - a, c - a));
        if (IsInside(a, b) && IsInside(b, c) && IsInside(c, a))
            return point - normal * Vector3.Dot(point - a, normal);

        Vector3 onAB = OnEdge(a, b), onAC = OnEdge(a, c), onBC = OnEdge(b, c);
        return Nearer(Nearer(onAB, onAC), onBC);

        bool IsInside(Vector3 from, Vector3 to) => Vector3.Dot(Vector3.Cross(to - from, point - from), normal) > 0;

        Vector3 Nearer(Vector3 first, Vector3 second) =>
            Vector3.DistanceSquared(first, point) < Vector3.DistanceSquared(second, point) ? first : second;

        Vector3 OnEdge(Vector3 from, Vector3 to)
        {
            Vector3 along = Direction(to - from);
            return from + along * MathF.Min(MathF.Max(Vector3.Dot(point - from, along), 0), Vector3.Distance(from, to));
        }
    }

    /// <summary>False for a name that is no event.</summary>
    public bool SetEvent(string? eventName)
    {
        if (!WwiseAudioManager.Instance.IsEventValid(eventName))
            return false;
        bool isRegistered = IsActiveAndEnabled;
        if (isRegistered)
            OnDisable();
        m_eventName = eventName;
        if (isRegistered)
            OnEnable();
        return true;
    }

    public bool NearestPointOnPoint(Vector3 point, out Vector3 nearest)
    {
        nearest = NearestPoint = Transform.Position;
        return true;
    }

    /// <summary>An answer of exactly the origin counts as a failure.</summary>
    public bool NearestPointOnCollider(Vector3 point, out Vector3 nearest)
    {
        nearest = m_collider != null ? m_collider.ClosestPoint(point) : Transform.Position;
        if (nearest.LengthSquared() < Nothing)
            return false;
        NearestPoint = nearest;
        return true;
    }

    /// <summary>Looks only at the triangles around the nearest vertex.</summary>
    public bool NearestPointOnMesh(Vector3 point, out Vector3 nearest)
    {
        nearest = default;
        Vector3 local = Transform.InverseTransformPoint(point);
        if (SimplifyMesh == null || m_verticeTriangleList is null || m_verticeKDTree?.FindNearest(local) is not (>= 0 and int vertex))
            return false;

        ReadOnlySpan<Vector3> vertices = EnabledVertices;
        Vector3 best = vertices[vertex];
        float shortest = float.PositiveInfinity;
        foreach (int triangle in m_verticeTriangleList[vertex])
        {
            ReadOnlySpan<int> corners = SimplifyMesh.Indices.Slice(3 * triangle, 3);
            Vector3 candidate = NearestPointOnTriangle(local, vertices[corners[0]], vertices[corners[1]], vertices[corners[2]]);
            if (Vector3.DistanceSquared(candidate, local) is var distance && distance < shortest)
                (best, shortest) = (candidate, distance);
        }
        nearest = NearestPoint = Transform.TransformPoint(best);
        return true;
    }

    protected override void OnEnable()
    {
        Init();
        WwiseEnvironmentManager.Instance.AddEvent(this, WwiseEnvironmentManager.MaxPositionPointArraySize);
    }

    protected override void OnDisable()
    {
        WwiseEnvironmentManager.Instance.RemoveEvent(this);
        Reset();
    }

    private static Vector3 Direction(Vector3 vector) => vector.Length() is var length && length > 1e-5f ? vector / length : Vector3.Zero;

    private void Init()
    {
        m_collider = GetComponent<Collider>();
        if (m_collider != null)
        {
            AmbientSoundType = AmbientSoundType.PlaneByCollider;
            if (m_collider is MeshCollider mesh)
                mesh.Convex = true; // only a convex shape has a closest point
            NearestPoint = m_collider.Bounds.Center;
        }
        else if (IsPlaneSoundByMesh)
        {
            AmbientSoundType = AmbientSoundType.PlaneByMesh;
            m_verticeTriangleList = new VerticeTriangleList(m_triangleArray, m_vertexArray.Length);
            m_verticeKDTree = KDTree.MakeFromPoints(m_vertexArray);
            SimplifyMesh = SimpleMesh.Build(m_vertexArray, m_triangleArray);
            NearestPoint = SimplifyMesh.Bounds.Center;
        }
        else
        {
            NearestPoint = Transform.Position;
        }
    }

    private void Reset()
    {
        NearestPoint = Transform.Position;
        Destroy(SimplifyMesh);
        (m_collider, SimplifyMesh, m_verticeTriangleList, m_verticeKDTree) = (null, null, null, null);
    }
}
