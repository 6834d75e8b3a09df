using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Navigation;

/// <summary>A way over the ground. Its corners stay what they were when it was found, also after the ground has gone.</summary>
public sealed class NavMeshPath
{
    private readonly List<Vector3> _corners = [];

    public NavMeshPathStatus Status { get; private set; } = NavMeshPathStatus.Invalid;

    /// <summary>The start first.</summary>
    public ReadOnlySpan<Vector3> Corners => CollectionsMarshal.AsSpan(_corners);

    internal Corridor Corridor { get; } = new();

    /// <summary>Answers how many were copied.</summary>
    public int GetCorners(Span<Vector3> results)
    {
        int count = Math.Min(results.Length, _corners.Count);
        Corners[..count].CopyTo(results);
        return count;
    }

    public void ClearCorners()
    {
        Status = NavMeshPathStatus.Invalid;
        Corridor.Polygons.Clear();
        _corners.Clear();
    }

    internal void Set(Vector3 start, List<Polygon> polygons, Vector3 target, NavMeshPathStatus status)
    {
        Status = status;
        Corridor.Set(polygons, target);
        _corners.Clear();
        _corners.Add(start);
        for (var corner = new PathCorner(start, 0); !Corridor.IsEnd(corner);)
        {
            corner = Corridor.After(corner);
            if (corner.Position != _corners[^1])
                _corners.Add(corner.Position);
        }
    }
}
