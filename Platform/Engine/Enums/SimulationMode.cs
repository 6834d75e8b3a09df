namespace Engine;

/// <summary>Who runs the physics steps.</summary>
public enum SimulationMode
{
    /// <summary>The main loop, at fixed intervals of scaled time.</summary>
    FixedUpdate = 0,

    /// <summary>The main loop, once a frame.</summary>
    Update = 1,

    /// <summary>Nobody: steps run on request only.</summary>
    Script = 2,
}
