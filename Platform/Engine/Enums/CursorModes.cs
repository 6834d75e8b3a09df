namespace Engine;

public enum CursorLockMode
{
    None = 0,

    /// <summary>Stays where it is, unseen; only its movements are told.</summary>
    Locked = 1,

    /// <summary>Cannot leave the window.</summary>
    Confined = 2,
}

public enum CursorMode
{
    Auto = 0,
    ForceSoftware = 1,
}
