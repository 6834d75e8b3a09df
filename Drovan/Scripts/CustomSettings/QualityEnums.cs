namespace Drovan;

/// <summary>The platforms for which there are quality levels.</summary>
public enum DevicePlatform
{
    PC = 0,
    iOS = 1,
    Android = 2,
}

public enum AssetQualityLevel
{
    Low = 0,
    High = 1,
    None = 2,
}

/// <summary>Whose character it is.</summary>
public enum CharacterType
{
    None = 0,
    Local = 1,
    Remote = 2,
    NPC = 3,
}

public enum ShadowRenderingMethod
{
    None = 0,
    BlobShadow = 1,
    InsetShadow = 2,
    ShadowMap = 3,
}

public enum TargetFramerate
{
    _30 = 0,
    _60 = 1,
}

public enum SceneType
{
    Lobby = 0,
    Battle = 1,
}
