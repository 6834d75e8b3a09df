namespace Engine;

/// <summary>The shape that a sprite is drawn with.</summary>
public enum SpriteMeshType : byte
{
    FullRect = 0,

    /// <summary>Leaves out transparent edges of the picture.</summary>
    Tight = 1,
}

public enum SpritePackingMode
{
    Tight = 0,
    Rectangle = 1,
}

/// <summary>How a picture was turned when it was packed with others.</summary>
public enum SpritePackingRotation
{
    None = 0,
    FlipHorizontal = 1,
    FlipVertical = 2,
    Rotate180 = 3,
    Any = 15,
}
