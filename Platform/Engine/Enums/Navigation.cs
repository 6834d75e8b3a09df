namespace Engine.Navigation;

public enum NavMeshPathStatus
{
    Complete = 0,

    /// <summary>It ends as near to the target as could be found.</summary>
    Partial = 1,
    Invalid = 2,
}

/// <summary>How many neighbours an agent looks ahead for.</summary>
public enum ObstacleAvoidanceType
{
    /// <summary>It walks through the others, and they through it.</summary>
    None = 0,
    Low = 1,
    Medium = 2,
    Good = 3,
    High = 4,
}
