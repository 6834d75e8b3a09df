namespace Engine.Navigation;

/// <summary>Which ground a query may use, and at which cost. Copies share the table of costs.</summary>
public struct NavMeshQueryFilter(int areaMask, int agentTypeId = NavMeshQueryFilter.AnyAgent)
{
    public const int AnyAgent = -1;

    /// <summary>Bit n allows area n.</summary>
    public int AreaMask = areaMask;
    public int AgentTypeId = agentTypeId;

    private float[]? _costs;

    /// <summary>The configured ones, until one is set here.</summary>
    internal readonly ReadOnlySpan<float> Costs => _costs ?? NavMesh.AreaCosts;

    /// <summary>The first call makes a table in which all others are 1.</summary>
    public void SetAreaCost(int area, float cost) =>
        (_costs ??= [.. Enumerable.Repeat(1f, NavMesh.AreaCount)])[RangeChecks.Index(area, NavMesh.AreaCount, "areas")] = cost;

    internal readonly bool Allows(Polygon polygon) =>
        (AreaMask >> polygon.Area & 1) != 0 && (AgentTypeId == AnyAgent || AgentTypeId == polygon.AgentType);
}
