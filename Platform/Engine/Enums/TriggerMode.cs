namespace Engine;

/// <summary>Whether a physics query finds triggers.</summary>
public enum TriggerMode
{
    /// <summary>As the global physics setting says.</summary>
    Global = 0,
    Ignore = 1,
    Hit = 2,
}
