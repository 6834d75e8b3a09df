namespace Engine;

/// <summary>What the vector of a push means.</summary>
public enum ForceMode
{
    /// <summary>Newtons, over the next step.</summary>
    Force = 0,

    /// <summary>Newton seconds, at the start of the next step.</summary>
    Impulse = 1,

    /// <summary>Metres per second, at the start of the next step, whatever the mass.</summary>
    VelocityChange = 2,

    /// <summary>Metres per second squared, over the next step, whatever the mass.</summary>
    Acceleration = 3,
}
