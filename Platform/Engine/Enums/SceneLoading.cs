namespace Engine;

public enum LoadSceneMode
{
    /// <summary>The new scene takes the place of all others.</summary>
    Single = 0,
    Additive = 1,
}

/// <summary>Whether a scene simulates its physics apart from the others.</summary>
[Flags]
public enum LocalPhysicsMode
{
    None = 0,
    Physics2D = 1,
    Physics3D = 2,
}

/// <summary>Only stored: a scene's assets always end with it when nothing else uses them.</summary>
[Flags]
public enum UnloadSceneOptions
{
    None = 0,
    UnloadEmbeddedObjects = 1,
}
