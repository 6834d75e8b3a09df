using System.Numerics;

namespace Engine.Navigation;

/// <summary>A model of walkable ground. Its rim is where the middle of an agent can go: nothing is taken off for a radius.</summary>
[Serializable]
public sealed class NavMeshGround
{
    public Mesh? Mesh;

    /// <summary>0 to 31.</summary>
    public int Area;
}

/// <summary>Gives an area its name and its cost for each metre.</summary>
[Serializable]
public sealed class NavMeshArea
{
    public int Area;
    public string Name = "";
    public float Cost = 1;
}

/// <summary>
/// The walkable ground of one type of agent. Its models count as they are, and where its object stands, when it is enabled.
/// Only the models of one surface are welded; links lead from one surface to another.
/// </summary>
public sealed class NavMeshSurface : SceneComponent
{
    public List<NavMeshGround> Grounds = [];
    public List<NavMeshArea> Areas = [];
    public int AgentTypeId;

    private PolygonGrid? _grid;

    protected override void OnEnable()
    {
        foreach (NavMeshArea area in Areas)
        {
            NavMesh.SetAreaCost(area.Area, area.Cost);
            NavMesh.NameArea(area.Area, area.Name);
        }

        var builder = new PolygonBuilder();
        foreach (NavMeshGround ground in Grounds)
        {
            if (ground.Mesh != null && ground.Mesh.IsReadable && (uint)ground.Area < NavMesh.AreaCount)
                AddTriangles(builder, ground.Mesh, ground.Area);
            else
                Log.Error($"A ground of {Name} is left out: it needs a mesh that can be read, and an area from 0 to 31.", this);
        }
        if (builder.Overlaps is [var first, ..])
        {
            Log.Warning($"The ground of {Name} has holes: {builder.Overlaps.Count} triangles are left out, the first at {first}. "
                + "An edge can have one triangle on each side, so no floor may go on below the foot of a ramp.", this);
        }
        NavWorld.Add(_grid = new PolygonGrid(builder.Build(AgentTypeId)));
    }

    protected override void OnDisable()
    {
        if (_grid is not null)
            NavWorld.Remove(_grid);
        _grid = null;
    }

    private void AddTriangles(PolygonBuilder builder, Mesh mesh, int area)
    {
        Matrix4x4 pose = Transform.LocalToWorld;
        Vector3[] points = [.. mesh.Vertices.ToArray().Select(vertex => Vector3.Transform(vertex, pose))];
        int[] indices = PhysicsCore.CollisionMeshes.TriangleIndices(mesh);
        for (int i = 0; i + 2 < indices.Length; i += 3)
            builder.Add(points[indices[i]], points[indices[i + 1]], points[indices[i + 2]], area);
    }
}
