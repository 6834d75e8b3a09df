using Engine.Navigation;

namespace Tulk;

/// <summary>The filter of all queries that bring their own costs. It keeps each cost until another is given for that area.</summary>
public sealed class SharedNavMeshQueryFilter
{
    public NavMeshQueryFilter filter;
}

public static partial class SharedBuffer
{
    [ThreadStatic] private static SharedNavMeshQueryFilter? _navmesh_query_filter;
    [ThreadStatic] private static UnmanagedBuffer<NavMeshPathQueryResult.Corner>? _corners;

    public static SharedNavMeshQueryFilter navmesh_query_filter => _navmesh_query_filter ??= new();

    public static UnmanagedBuffer<NavMeshPathQueryResult.Corner> corners => _corners ??= new(InitialCapacity);
}
